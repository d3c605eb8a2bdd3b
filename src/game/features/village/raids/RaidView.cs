using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Location;

/// <summary>What a raid pays, and the player's total with it.</summary>
public abstract class RaidPayout : ConvertableObject
{
    public long vexoCoins { get; set; }
    public long vexoCoinsDelta { get; set; }
    public int vexoCoinsUpdateCount { get; set; }

    /// <summary>Not every server says it here.</summary>
    public int? numberOfAvailableBuildingToBuild { get; set; }
}

/// <summary>
/// What attack and steal share. However a raid ends, the screen is uncovered, the music from before is back, and coins that the server
/// has paid reach the counter once.
/// </summary>
public abstract class RaidView : PopupBase
{
    const float MusicCutSeconds = 0.3f;

    RaidPayout? _uncollected;
    bool _hasFailed;

    /// <summary>The next raid takes the music and the players' pictures over.</summary>
    protected virtual bool LeadsToNextRaid => false;

    /// <summary>What the log says before the reason, if the raid can't be booked.</summary>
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

    // Not left to the object's end: the next raid is set up before that, and would lose its music and its pictures.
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

    /// <summary>The server may still pay after the request was reported as failed; there is then no view left to show it.</summary>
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

    /// <summary>Flies the coins that were won to the counter.</summary>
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
