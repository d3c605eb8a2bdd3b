/*
 * Ties party time to login, level progress, the popup flow and a local reminder. Initialize
 * registers the handlers once; after that, server answers go into the data model through
 * GetPartyTimeData, and the model's UpdateTimeData event moves the reminder. Popup and side button
 * work from the same model, so they share one next collect date.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Feature.PartyTime;

/// <summary>
/// Manages party time, an event with several gifts and a pause after each. The server sets the times and draws the prizes.
/// </summary>
public sealed class PartyTimeService : SingletonObject<PartyTimeService>
{
    const string _className = nameof(PartyTimeService);

    readonly PartyTimeDataModel _dataModel = new();
    TimersManager.Timer? _reminder;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.ShowInCollectPopup(PrizeMessageService.PARTY_TIME);
        PopupsFlowCommand.SetPopupStep(PopupsFlowCommand.PopupType.PartyTime, () => new ShowPartyTimePopupCommand().WithLoginOpening(true));
        TutorialService.WhenFeatureOpens(FeatureType.PartyTime, OnLevelDataUpdateHandler);
        _dataModel.UpdateTimeData += ScheduleReminder;
        // Refetches without callbacks, so the request isn't marked as awaited and only the model
        // takes the answer.
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += () =>
        {
            if (IsPartyTimeActive())
                GetPartyTimeData();
        };
        VexoEventSystem.AppEvents.LoginCompleted += () =>
            _dataModel.SetNextCollectTime(GameManager.GetUserData()!.partyTimeNextCollectDate);
    }

    public PartyTimeDataModel GetPartyTimeDataModel() => _dataModel;

    public bool IsPartyTimeEnableBySwitch() => GameManager.GetUserData()?.enableBySwitch is { partyTime: true };

    /// <summary>
    /// Missing user data fails the pattern, so the event counts as unavailable instead of throwing.
    /// </summary>
    public bool IsPartyTimeAvailable() =>
        GameManager.GetUserData() is { isCompletedPartyTime: false } && DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.PartyTime);

    public bool IsPartyTimeActive() => IsPartyTimeEnableBySwitch() && IsPartyTimeAvailable();

    /// <summary>
    /// The model's setter comes first in the combined callback, so onReceived already finds the
    /// model updated. A null onReceived leaves just the setter.
    /// </summary>
    public void GetPartyTimeData(Action<PartyTimeData>? onReceived = null, Action? onFailed = null) =>
        new SessionCommand<PartyTimeData>(_className, HttpAPICommands.GET_PARTY_TIME_DATA, new EmptyRequest(), HttpRequestType.Cached)
        {
            FailureText = "There was an error while trying to get PartyTimeData from server, ex -> ",
            RefusalText = "There was an error with the data from the server's response -> ",
            EmptyText = "The PartyTimeData is null",
            IsAwaited = onReceived != null,
        }
            .WithResponseCallback(_dataModel.SetPartyTimeData + onReceived)
            .WithFailedResponseCallback(onFailed)
            .Execute();

    static void Remind() => LocalPushNotificationsService.Instance.ShowReminder("Party time!\nYour next gift is here.");

    // The push service is only a stand-in that sends nothing, so the game itself reminds the player.
    void ScheduleReminder()
    {
        // UpdateTimeData can be raised repeatedly. Without this cancel, the timer of an earlier
        // date would still fire its own reminder.
        _reminder?.CancelTimer();
        // Only a future date starts a timer: if next equals the current time, _reminder becomes
        // null.
        _reminder = _dataModel.GetNextCollectDate() is var next && next > Clock.UtcNow
            ? TimersManager.Instance.StartTimer(next, $"{_className} Reminder", Remind)
            : null;
    }

    void OnLevelDataUpdateHandler()
    {
        // Reaching the level isn't enough, as the switch may be off or the event already
        // completed.
        if (!IsPartyTimeActive())
            return;

        new ShowPartyTimePopupCommand()
            .WithAutoShowPopup()
            .WithFailureLogged($"{_className}: There was an error while showing the PartyTimePopup")
            .Execute();
    }
}
