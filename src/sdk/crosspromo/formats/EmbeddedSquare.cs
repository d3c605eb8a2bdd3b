/*
 * Plays promotional videos one after another in one square of the user interface. Show sets up the
 * player and calls Play, which starts the video, raises the shown event and normally reports the
 * impression. The end of a video or a click can lead to Next, which fetches another advert, takes
 * over its data and plays it in the same object. One EmbeddedSquare therefore stands for many
 * adverts in turn, until Hide ends it.
 */
using Pelagon.Diagnostics;
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

public sealed class EmbeddedSquareController(CrossPromoService service)
    : AdUnitControllerBase(service, AdUnit.EmbeddedSquare, needsPage: false, needsMedia: true)
{
    protected override IAd CreateAd(DisplayedAdInfo info) => new EmbeddedSquare(this, info);
}

/// <summary>A square in the game's user interface. It plays videos that promote other games.</summary>
public sealed class EmbeddedSquare(EmbeddedSquareController controller, DisplayedAdInfo info) : QueuedAd(controller, info)
{
    /// <summary>
    /// Null before the first Show and after Hide, so the other methods have to allow for its
    /// absence.
    /// </summary>
    LocalVideoPlayer? _videoPlayer;
    Action<EmbeddedSquare>? _hideElementDisplayingAd;
    /// <summary>
    /// Starts as completed so that the first click is accepted.
    /// </summary>
    Task _currentClickTask = Task.CompletedTask;

    /// <summary>
    /// Whether the impression of each video is reported automatically. If false, the caller reports it with <see cref="Impress"/>.
    /// </summary>
    public bool AutoExecuteImpression { get; set; } = true;
    public bool AutoDisplayNextCreation { get; set; } = true;
    public bool LoopCreationInManualMode { get; set; } = true;

    public override void Show() => Exceptions.Throw(new NotSupportedException(
        $"This method is not supported for {nameof(EmbeddedSquare)}. Use Show(targetTexture, host, hideElementDisplayingAdHandler)."));

    /// <param name="host">The video player is added to this object, and is destroyed with it.</param>
    public void Show(Image targetTexture, SceneObject host, Action<EmbeddedSquare> hideElementDisplayingAdHandler)
    {
        if (!IsUsable())
            return;
        // Names only the first missing argument, checked in the order handler, host, texture.
        var missing = hideElementDisplayingAdHandler is null ? nameof(hideElementDisplayingAdHandler)
            : !host ? nameof(host)
            : !targetTexture ? nameof(targetTexture)
            : null;
        if (missing != null)
        {
            Exceptions.Throw(new ArgumentNullException(missing));
            return;
        }
        _hideElementDisplayingAd = hideElementDisplayingAdHandler;
        // The player is created on the main thread, and only once: if Show is called again, the
        // existing player gets the new texture but stays on its first host.
        ThreadUtility.ExecuteOnMainThread(() =>
        {
            _videoPlayer ??= host!.Add<LocalVideoPlayer>();
            (_videoPlayer.Target, _videoPlayer.EndReached) = (targetTexture, OnEndReached);
            Play();
        });
    }

    /// <summary>Plays the next advert. If none is available, the current one stays.</summary>
    public void Next()
    {
        Log.Info("[CP] Attempt to create the next ad in Embedded square.");
        if (!IsUsable())
            return;
        // Looks in the same placement as the current advert, so the square doesn't switch to
        // another queue.
        if (Service.GetAd<EmbeddedSquare>(CurrentlyDisplayedAdInfo.placementIdentifier) is not { } next)
        {
            Log.Info("[CP] No ad is available for embedded square.");
            return;
        }
        // Has to come before Play, which reads the path and the details of the current advert.
        TakeOver(next);
        Play();
    }

    public void DelayedNext(float delayInSeconds)
    {
        // A negative delay is only reported and then acts like 0, so the next video starts at
        // once.
        if (delayInSeconds < 0)
            EngineLog.Warning("[CP] Delay has been set to be less than 0!");
        if (delayInSeconds > 0)
            Jobs.After(delayInSeconds, NextUnlessHidden, _videoPlayer);
        else
            Next();

        void NextUnlessHidden()
        {
            // The square may have been hidden during the delay, and Next would then report a
            // failed show for an advert that has ended.
            if (!isDestroyed)
                Next();
        }
    }

    public override void Click()
    {
        // Clicks are ignored while an earlier one is still being handled, so a double click opens
        // the store only once.
        if (!CanBeUsed() || !_currentClickTask.IsCompleted)
            return;
        (_currentClickTask = ClickAsync(CurrentlyDisplayedAdInfo)).Forget();
        RaiseClicked();
        // Without a configuration the square moves on to the next video with no delay. With the
        // default settings it does so after 0.5 seconds.
        var configuration = Service.GetAdUnitConfiguration(Unit) as EmbeddedSquareAdUnitConfiguration;
        if (configuration?.behaviourOnClick == EmbeddedSquareBehaviourOnClick.Hide)
            Hide();
        else if (configuration?.behaviourOnClick != EmbeddedSquareBehaviourOnClick.DoNothing)
            DelayedNext(configuration?.nextVideoDelay ?? 0);
    }

    /// <summary>
    /// Does nothing in automatic mode, where Play has already reported the impression and a second
    /// report would advance the queue again.
    /// </summary>
    public override void Impress()
    {
        if (!AutoExecuteImpression && CanBeUsed())
            Service.ExecuteImpression(Unit, DisplayedAdInfo, doAdvanceQueue: true);
    }

    public override void Destroy() => Hide();

    public override void Hide()
    {
        if (!CanBeUsed())
            return;
        Log.Info("[CP] Hiding embedded square.");
        // Set before the handler and the Hidden event run, so they find the advert already ended
        // and a delayed Next does nothing.
        isDestroyed = true;
        _videoPlayer?.Destroy();
        _hideElementDisplayingAd?.Invoke(this);
        (_videoPlayer, _hideElementDisplayingAd) = (null, null);
        RaiseHidden();
    }

    /// <summary>
    /// Also raises the failure event, so listeners learn that Show or Next had nothing usable to
    /// play.
    /// </summary>
    bool IsUsable()
    {
        if (!CanBeUsed())
            RaiseShowFailed();
        return !isDestroyed;
    }

    void Play()
    {
        _videoPlayer?.Play(FileAddress(ContentPath!));
        RaiseShown();
        Log.Info($"[CP] Show embedded square with promoted app id {CurrentlyDisplayedAdInfo.promotedAppId}.");
        // In manual mode the queue isn't advanced here, but only when the caller uses Impress.
        if (AutoExecuteImpression)
            Service.ExecuteImpression(Unit, DisplayedAdInfo, doAdvanceQueue: true);
    }

    void OnEndReached()
    {
        // At the end of a video, automatic mode moves to the next advert. In manual mode the
        // player is stopped only if looping is off, and is otherwise left alone.
        if (AutoDisplayNextCreation)
            Next();
        else if (!LoopCreationInManualMode)
            _videoPlayer?.Stop();
    }

    // The clicked advert is a parameter, because another one may be playing by the time the click has been handled.
    async Task ClickAsync(DisplayedAdInfo clicked) =>
        clicked.alreadyClicked = await Service.ExecuteClickAsync(Unit, clicked with { });
}
