/*
 * Sends the service's requests and handles the replies. RequestCurrentTaskData leads to StartEvent
 * or, when no event runs, to AwaitNextEvent, which removes the bar and sets a timer for the next
 * start. SendCompletedTask hands over the prizes from the reply and then asks for the next task. A
 * failed request reaches its handler as a null reply and can raise _mustAskAgain, which
 * OnGameplayIsIdle later turns into a new request.
 */
using Vexo.App;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;
using static Vexo.App.HttpAPICommands;

namespace Feature.GameplayMissionsBar;

public sealed partial class GameplayMissionsBarService
{
    /// <summary>
    /// Guid.Empty while no timer is waiting for an event.
    /// </summary>
    Guid _timerGuid;
    /// <summary>
    /// The last task reported as completed. It remains set after success, so a late message about
    /// the same task isn't reported twice, and is cleared after a failure to allow another try.
    /// </summary>
    string? _completingTaskId;

    // True if a request has failed, so that the bar may be out of date. The current task is then requested again when the board next comes
    // to rest.
    bool _mustAskAgain;

    public void RequestCurrentTaskData()
    {
        // Cleared before sending, so that a failure of this very request can raise it again.
        _mustAskAgain = false;
        if (IsEnabled())
            Ask(GET_CURRENT_TASK_DATA, null, nameof(OnReceivedCurrentTaskData), OnReceivedCurrentTaskData);
    }

    /// <param name="ended">Called with true if an event is running, and with false if none is running or the request has failed.</param>
    public void RequestEventData(Action<bool>? ended = null) => Ask(GET_ALL_EVENT_DATA, null, nameof(OnReceivedEventData), reply =>
    {
        // Stores the data before the callback runs, because the callback may open the popup, which
        // reads it.
        OnReceivedEventData(reply);
        ended?.Invoke(reply is { isActiveBarChallenge: true });
    }, isPressed: ended != null);

    public void CheckForCompletedTask(GameplayEventTask task)
    {
        // Finds a finished task whose reward is still outstanding, for example when the earlier
        // completion request failed.
        if (task is { isComplete: true, isCollectedReward: false, isCollectedRewardNow: false } && task.activityLogID != _completingTaskId)
            SendCompletedTask(task.activityLogID);
    }

    public void SendCompletedTask(string? activityLogID)
    {
        if (string.IsNullOrEmpty(activityLogID))
        {
            VexoLog.LogError($"{_className}: Missing 'activityLogID' for completed task!");
            return;
        }

        _completingTaskId = activityLogID;
        Ask(COMPLETE_BAR_TASK, new CompleteTaskRequestData { activityLogID = activityLogID }, nameof(OnCompleteTask), OnCompleteTask);
    }

    public void InitTimerForExpectedEvent(DateTime? date)
    {
        // A missing or past date leaves a timer that is already running untouched.
        if (date is not { } start || start <= Clock.UtcNow)
            return;

        // Replaces the earlier timer, so that at most one waits for an event.
        CancelTimer();
        _timerGuid = TimersManager.Instance.StartTimer(start, $"{_className}: Expected event timer", () =>
        {
            // The timer has ended, so its id is forgotten before the new request.
            _timerGuid = Guid.Empty;
            RequestEventData();
        }).GetTimerGuid();
    }

    /// <summary>Sends a request. If it fails, <paramref name="onReply"/> is called with null.</summary>
    static void Ask(
        string path, ConvertableObject? body, string step, Action<GameplayMissionsBarEventData?> onReply, bool isPressed = false) =>
        new SessionCommand<GameplayMissionsBarEventData>(
                _className, path, body, body == null ? HttpRequestType.Regular : HttpRequestType.Cached)
        { FailureText = $"Error '{step}', ex -> ", TellsRefusal = isPressed, IsAwaited = isPressed }
            .WithResponseCallback(onReply)
            .WithFailedResponseCallback(() => onReply(null))
            .Execute();

    void OnReceivedCurrentTaskData(GameplayMissionsBarEventData? reply)
    {
        // Keeps a flag that another failed request has already raised.
        _mustAskAgain |= reply == null;
        if (reply == null)
            return;

        if (reply.isActiveBarChallenge)
            StartEvent(reply);
        else
            AwaitNextEvent(reply);
        // Comes after StartEvent, which stores the event data and so determines whether the design
        // is new.
        DownloadDynamicImages();
    }

    void OnReceivedEventData(GameplayMissionsBarEventData? reply)
    {
        // Asks for a retry only while the service is initialized, so a failure that arrives after
        // a relogin has reset it leaves the flag alone.
        _mustAskAgain |= reply == null && _isInitialized;
        if (reply is { isActiveBarChallenge: true })
        {
            RequestCurrentTaskData();
            _dataModel.SetEventData(reply);
            DownloadDynamicImages();
            _dataModel.SetEventTasks(reply.tasksList);
            Guarded.Each(OnReceivedInitDataEvent);
        }
        else if (reply != null)
        {
            AwaitNextEvent(reply);
        }
    }

    void OnCompleteTask(GameplayMissionsBarEventData? reply)
    {
        // After a failure the task id is forgotten and the current task is fetched again later. If
        // that reply still lists the task as uncollected, CheckForCompletedTask sends the
        // completion once more.
        if (reply == null)
        {
            (_completingTaskId, _mustAskAgain) = (null, _isInitialized);
            return;
        }

        // Each prize is given the mission's symbol and amount before it is handed on. If the reply
        // lacks the task, the default symbol and 0 are used.
        foreach (var message in reply.readMessagesResult ?? [])
        {
            (message.colorId, message.taskAmount) = (reply.task?.colorId ?? default, reply.task?.num ?? 0);
            HandlePrize(message);
        }

        // Fetches the next mission, which replaces the finished one on the bar.
        RequestCurrentTaskData();
    }

    void AwaitNextEvent(GameplayMissionsBarEventData reply)
    {
        // The bar goes at once, while the timer brings a new request when the next event is
        // expected.
        RemoveBar();
        InitTimerForExpectedEvent(reply.expectedStartDate);
    }

    void CancelTimer()
    {
        TimersManager.Instance.RemoveTimerFromDictionary(_timerGuid);
        _timerGuid = Guid.Empty;
    }
}
