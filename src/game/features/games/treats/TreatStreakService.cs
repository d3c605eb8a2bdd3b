/*
 * Keeps the state of the treat streak that outlives the popup: the next collect date and the page
 * prizes waiting to be given. When the player collects, the popup calls AwaitTreatPage before
 * sending its request, so prize messages reaching HandlePrize are stored instead of given. The
 * popup's OnCollectTreatPageEvent then hands them out, and ReceiveTreatPage tells the popup to
 * play the page's collect animation. Dates from server answers pass through UpdateTreatStreakDate,
 * which notifies the listeners.
 */
using Vexo.Analytics;
using Vexo.App;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.TreatStreak;

/// <summary>
/// Knows when the next treat can be collected. Also keeps the larger prizes of some days until the player collects them on a page of the
/// treat popup.
/// </summary>
public sealed class TreatStreakService : SingletonObject<TreatStreakService>, IPrizeMessageSubscriber
{
    const string _className = nameof(TreatStreakService);

    readonly List<Message> _treatPageAvailablePrizes = [];
    /// <summary>
    /// Stays at the default until an answer brings a date; until then the date in the user data is
    /// used.
    /// </summary>
    DateTime _treatStreakEndDate;
    bool _isPageAwaited;

    public static event Action? OnUpdateEndDate;
    public static event Action? ReceiveTreatPage;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SetGift(AvailablePrizes.Popsicle, prize => FlyToSideButton(prize, FeatureType.TreatStreak));
        PopupsFlowCommand.SetPopupStep(PopupsFlowCommand.PopupType.TreatStreak, () => new ShowTreatStreakPopupCommand());
        TutorialService.WhenFeatureOpens(FeatureType.TreatStreak, OnLevelDataUpdateHandler);
        // The popup also raises this event with null on closing, so prizes of a page that was
        // never tapped are still given.
        TreatStreakPopup.OnCollectTreatPageEvent += OnCollectTreatPageEventHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnRelogin;
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += () =>
        {
            if (DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.TreatStreak))
                GetRetentionData();
        };
    }

    public bool IsAvailableToCollect() => GameManager.GetUserData() is { isRetentionAvailableToCollect: true };

    /// <summary>
    /// The bound is inclusive: with a date of 10:00, collecting is possible from 10:00 on. An
    /// unknown date is the default one, which lies in the past, so it gives true.
    /// </summary>
    public bool CanCollectToday() => GetTreatStreakTimerDate() <= Clock.UtcNow;

    public bool IsPopsiclesActive() => GameManager.GetUserData()?.enableBySwitch is { popsicleTreatStreak: true };

    /// <summary>When the next treat can be collected. The default date if that isn't known.</summary>
    public DateTime GetTreatStreakTimerDate() =>
        _treatStreakEndDate != default ? _treatStreakEndDate : GameManager.GetUserData()?.treatStreakEndDate ?? default;

    /// <summary>
    /// A null date keeps the earlier one, but listeners are notified either way.
    /// </summary>
    public void UpdateTreatStreakDate(DateTime? endDate)
    {
        _treatStreakEndDate = endDate ?? _treatStreakEndDate;
        Guarded.Each(OnUpdateEndDate);
    }

    /// <summary>
    /// OnReceivedTreatResponse runs before onReceived, so the flag and the date are current when a
    /// caller such as the popup command gets the data.
    /// </summary>
    public void GetRetentionData(Action<TreatStreakData>? onReceived = null, Action? onFailed = null) =>
        new SessionCommand<TreatStreakData>(_className, HttpAPICommands.GET_RETENTION_DATA, new EmptyRequest(), HttpRequestType.Cached)
        {
            FailureText = "There was an error while trying to get retention data from server, error -> ",
            RefusalText = "There was an error with the data from the server's response, error -> ",
            EmptyText = "The TreatStreakData is null",
            IsAwaited = onReceived != null,
        }
            .WithResponseCallback(OnReceivedTreatResponse + onReceived)
            .WithFailedResponseCallback(onFailed)
            .Execute();

    public void CollectDailyPickupPrize(Transform? sourceTransform, List<Message> prizes)
    {
        // Cleared locally so that IsAvailableToCollect turns false at once, without waiting for
        // the next data request. The source is null if the popup was destroyed before the answer
        // came.
        GameManager.GetUserData()!.isRetentionAvailableToCollect = false;
        prizes.ForEach(prize => PrizeMessageService.Instance.Collect(prize, sourceTransform));
    }

    /// <summary>
    /// From now on, the page's prizes are kept until <see cref="OnCollectTreatPageEventHandler"/> gives them to the player.
    /// </summary>
    public void AwaitTreatPage() => _isPageAwaited = true;

    /// <summary>
    /// Gives the player the prizes that were kept since <see cref="AwaitTreatPage"/>. Prizes that arrive later are given at once.
    /// </summary>
    public void OnCollectTreatPageEventHandler(Transform? sourceTransform)
    {
        _isPageAwaited = false;
        _treatPageAvailablePrizes.ForEach(prize => PrizeMessageService.Instance.Collect(prize, sourceTransform));
        // Emptying the list keeps the second call, made when the popup closes, from giving the
        // same prizes again. That call doesn't restart the animation, as the popup drops its
        // ReceiveTreatPage handler first.
        _treatPageAvailablePrizes.Clear();
        Guarded.Each(ReceiveTreatPage);
    }

    public bool CanHandlePrize(Message message)
    {
        var sources = GameManager.GetTreatStreakDesign().couponSources;
        // With no sources configured, the result is false for every message, so the log entry is
        // the only sign of it.
        if (sources.Length == 0)
            VexoLog.LogError($"{_className}: couponSources is empty!");
        return sources.Contains(message.couponSource);
    }

    public void HandlePrize(Message message)
    {
        // The daily prize also comes with the answer to the popup's request, and only that copy is collected.
        if (message.couponSource == TREAT_STREAK_DAILY_REWARD_RETENTION)
            return;

        if (_isPageAwaited)
            _treatPageAvailablePrizes.Add(message);
        else
            PrizeMessageService.Instance.Collect(message);
    }

    static void OnLevelDataUpdateHandler()
    {
        // Must come before the command: this popup isn't opened from the button, so its IsDue
        // requires the flag. The next data answer overwrites the value.
        GameManager.GetUserData()!.isRetentionAvailableToCollect = true;
        new ShowTreatStreakPopupCommand()
            .WithAutoShowPopup()
            .WithFailureLogged($"{_className}: There was an error while showing popup!")
            .Execute();
    }

    void OnReceivedTreatResponse(TreatStreakData data)
    {
        GameManager.GetUserData()!.isRetentionAvailableToCollect = data.isTreatStreakToCollect;
        UpdateTreatStreakDate(data.retentionEndDate);
        if (data.isTreatStreakToCollect)
        {
            ClientEventManager.Instance.AddTag("TreatStreak collect available day index", data.dayIndex);
            if (data.retentionEndDate is { } end)
                ClientEventManager.Instance.AddTag("TreatStreak collect retentionEndDate", end);
        }
    }

    /// <summary>
    /// Resets the session's state. The date falls back to the user data, and stored prizes are
    /// dropped without being given.
    /// </summary>
    void OnRelogin()
    {
        (_treatStreakEndDate, _isPageAwaited) = (default, false);
        _treatPageAvailablePrizes.Clear();
    }
}
