/*
 * Holds the client's copy of the missions event: the last server data, the task list, the current
 * task and the downloaded backgrounds. GameplayMissionsBarService owns the instance and passes
 * most reads and writes through to it. SetEventData also decides whether the design is new, which
 * the service checks before it downloads images, so it has to come before the download. Reset
 * empties the copy on a new login.
 */
using Vexo.App;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;

namespace Feature.GameplayMissionsBar;

public sealed class GameplayMissionsBarDataModel
{
    GameplayMissionsBarEventData? _missionsBarEventData;
    GameplayEventTask? _currentTask;
    /// <summary>
    /// Equals the current task except between SetTaskProgress and the next SetCurrentTask, when it
    /// holds the newer numbers.
    /// </summary>
    GameplayEventTask? _currentProgressedTask;
    List<GameplayEventTask>? _tasksList;
    Sprite? _barBackgroundSprite;
    Sprite? _popupBackgroundSprite;
    /// <summary>
    /// The value -1 means that no design has been seen yet, so a first event with design 0 counts
    /// as new.
    /// </summary>
    int _eventDesignId = -1;
    bool _isNewEvent;

    /// <summary>Raised when the bar should show the next task or, after the last one, that all tasks are completed.</summary>
    public static event Action? OnReceivedNewCurrentTaskEvent;

    public void SetEventData(GameplayMissionsBarEventData eventData)
    {
        _missionsBarEventData = eventData;
        SetEvenDesignData(eventData.eventDesignId);
    }

    /// <summary>
    /// The right side is evaluated before either field is assigned, so the comparison still sees
    /// the previous id. Going from -1 to 3 gives true, and a second reply with 3 gives false, which
    /// prevents a second download.
    /// </summary>
    public void SetEvenDesignData(int eventDesignId) => (_isNewEvent, _eventDesignId) = (eventDesignId != _eventDesignId, eventDesignId);

    public GameplayMissionsBarEventData? GetEventData() => _missionsBarEventData;

    /// <summary>
    /// False while there is no event data.
    /// </summary>
    public bool IsEventCompleted() => _missionsBarEventData is { completedAll: true };

    public bool IsNewEvent() => _isNewEvent;

    public DateTime? GetCurrentRoundEndDate() => _missionsBarEventData?.endDate;

    public void SetCurrentTask(GameplayEventTask? task) => _currentTask = _currentProgressedTask = task;

    public GameplayEventTask? GetCurrentTask() => _currentTask;

    public void SetTaskProgress(GameplayEventTask task) => _currentProgressedTask = task;

    public GameplayEventTask? GetCurrentProgressedTask() => _currentProgressedTask;

    public void SetEventTasks(List<GameplayEventTask>? tasks) => _tasksList = tasks;

    public List<GameplayEventTask>? GetTasksList() => _tasksList;

    /// <summary>
    /// Compares symbols, not task ids. With no current task, null differs from every symbol and the
    /// result is true.
    /// </summary>
    public bool IsNewTask(GameplayEventTask task) => _currentTask?.colorId != task.colorId;

    /// <summary>
    /// Prefers the current task and otherwise takes the first task in the list that was just
    /// completed. The result is null if neither exists.
    /// </summary>
    public GameplayEventTask? GetCurrentCompletedTaskData() =>
        _currentTask is { completedNow: true } ? _currentTask : _tasksList?.Find(task => task.completedNow);

    public BarChallengesData? GetBarChallengesLoginData()
    {
        var login = GameManager.GetUserData()?.barChallengesData;
        if (login == null)
            VexoLog.LogError("GameplayMissionsBarDataModel - The bar challenges login data is null");
        return login;
    }

    /// <summary>
    /// The index comes from the login data, not from the last event reply. Missing client data or
    /// an index outside the array gives null, and then both background addresses are null too.
    /// </summary>
    public EventDesignData? GetEventDesignData() =>
        GetBarChallengesLoginData() is { } login ? login.clientData?.eventDesign?.ElementAtOrDefault(login.eventDesignId) : null;

    public string? GetBarBackgroundUrl() => GetEventDesignData()?.barBackgroundUrl;

    public string? GetPopupBackgroundUrl() => GetEventDesignData()?.popupBackgroundUrl;

    public void SetBarBackgroundSprite(Sprite? sprite) => _barBackgroundSprite = sprite;

    public Sprite? GetBarBackgroundSprite() => _barBackgroundSprite;

    public void SetPopupBackgroundSprite(Sprite? sprite) => _popupBackgroundSprite = sprite;

    public Sprite? GetPopupBackgroundSprite() => _popupBackgroundSprite;

    public void Reset()
    {
        (_barBackgroundSprite, _popupBackgroundSprite, _eventDesignId) = (null, null, -1);
        (_missionsBarEventData, _tasksList) = (null, null);
        // Clears the progressed task as well, since SetCurrentTask assigns both fields.
        SetCurrentTask(null);
    }

    /// <summary>
    /// Lets the service raise the event, which only this class can invoke directly.
    /// </summary>
    internal static void AnnounceNewCurrentTask() => Guarded.Each(OnReceivedNewCurrentTaskEvent);
}
