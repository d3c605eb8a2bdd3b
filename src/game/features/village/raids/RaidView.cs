using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Location;

/// <summary>The coins that a raid has won, and the player's new total of coins.</summary>
public abstract class RaidPayout : ConvertableObject
{
    public long vexoCoins { get; set; }
    public long vexoCoinsDelta { get; set; }
    public int vexoCoinsUpdateCount { get; set; }

    /// <summary>How many buildings the player can pay for now. Null if the server hasn't sent it.</summary>
    public int? numberOfAvailableBuildingToBuild { get; set; }
}

/// <summary>
/// The common base of attack and steal. However a raid ends, the player gets the coins that the server has granted, and only once.
/// </summary>
public abstract class RaidView : PopupBase
{
    const float MusicCutSeconds = 0.3f;

    RaidPayout? _uncollected;
    bool _hasFailed;

    /// <summary>True if another raid follows at once. Then the music goes on, and the players' pictures stay loaded.</summary>
    protected virtual bool LeadsToNextRaid => false;

    /// <summary>The start of the log line for a raid that the server hasn't accepted. The reason is added to it.</summary>
    protected abstract string BookingFailureText { get; }

    bool IsOver => _hasFailed || IsDestroyed;

    public void OnErrorHandler()
    {
        ExperiencesTransitionLoader.ResetTransition();
        if (IsOver)
            return;

        _hasFailed = true;
        ClosePopup();
        TutorialService.OnRequestFailed();
    }

    // PlayTheme isn't called in OnDestroyed, because by then the next popup may have started its own music, which the theme would replace.
    public override void DestroyPopup()
    {
        StoreCoins();
        if (!LeadsToNextRaid)
        {
            LocationController.Instance.PlayTheme();
            ProfileSpritesService.UnloadAssets();
        }
        base.DestroyPopup();
    }

    protected void PlayMusic(string theme) => PlayMusic(theme, MusicCutSeconds);

    protected void FetchTarget<T>(string path, Action<T> show) where T : ConvertableObject =>
        Post<T>(path, null, HttpRequestType.Regular, failureText: null, target =>
        {
            if (!IsOver && !Guarded.Run(target, show))
                OnErrorHandler();
        });

    /// <summary>
    /// Sends the raid to the server. The answer with the coins may still come after the request was reported as failed or this view was
    /// closed.
    /// </summary>
    protected void Book<T>(string path, ConvertableObject? report, Action useUpRaids, Action<T> show) where T : RaidPayout =>
        Post<T>(path, report, HttpRequestType.Cached, BookingFailureText, payout =>
        {
            _uncollected = payout;
            GainsUnderWay.Await(AvailablePrizes.Coins, payout.vexoCoinsUpdateCount, payout.vexoCoinsDelta);
            useUpRaids();
            if (payout.numberOfAvailableBuildingToBuild is { } buildable)
                DataLayer.Instance.UpdateAvailableBuilding(buildable);
            if (IsOver)
                StoreCoins();
            else if (!Guarded.Run(payout, show))
                OnErrorHandler();
        });

    /// <summary>Lets the coins that were won fly to the counter.</summary>
    protected void UpdateCoinsAmount()
    {
        if (_uncollected is not { } payout)
            return;

        _uncollected = null;
        new UpdateCoinsCommand()
            .WithFlyEffectCommand(new PlayFlyEffectCommand().WithSourceTransform(Transform))
            .WithTotalVexoCoins(payout.vexoCoins, payout.vexoCoinsUpdateCount)
            .WithDeltaVexoCoins(payout.vexoCoinsDelta)
            .Execute();
    }

    void StoreCoins()
    {
        if (_uncollected is not { } payout)
            return;

        _uncollected = null;
        GainsUnderWay.Land(AvailablePrizes.Coins, payout.vexoCoinsUpdateCount);
        DataLayer.Instance.UpdateWinnings(new() { vexoCoins = payout.vexoCoins, vexoCoinsUpdateCount = payout.vexoCoinsUpdateCount });
    }

    void Post<T>(string path, ConvertableObject? request, HttpRequestType type, string? failureText, Action<T> onAccepted)
        where T : ConvertableObject =>
        new SessionCommand<T>(GetType().Name, path, request, type) { FailureText = failureText, TellsRefusal = true }
            .WithResponseCallback(onAccepted)
            .WithFailedResponseCallback(() =>
            {
                if (!IsOver)
                    OnErrorHandler();
            })
            .Execute();
}
