/*
 * Keeps the latest challenge data and works out the current task, its text and the counts from it
 * on each call, so no derived value can go stale. Replacing the data or one task raises the static
 * update event; ResetData raises none.
 */
namespace Feature.ChaseChallenges;

public sealed class ChaseChallengesDataModel
{
    ChaseChallengesData? _chaseChallengesData;

    public static event Action? OnChaseChallengesDataUpdateEvent;

    List<ChaseChallengesTask> Tasks => _chaseChallengesData?.tasksList ?? [];

    public void UpdateChaseChallengesData(ChaseChallengesData? data)
    {
        _chaseChallengesData = data;
        Guarded.Each(OnChaseChallengesDataUpdateEvent);
    }

    /// <summary>
    /// Replaces the task with the updated one, but keeps the old task's prize, because the server may send the progress without the prize.
    /// </summary>
    public void UpdateTaskProgress(ChaseChallengesTask updated)
    {
        // Progress for an unknown task, or before any data has arrived, is dropped without an
        // event.
        var index = Tasks.FindIndex(task => task.activityLogID == updated.activityLogID);
        if (index < 0)
            return;

        updated.availablePrizesData = Tasks[index].availablePrizesData;
        Tasks[index] = updated;
        Guarded.Each(OnChaseChallengesDataUpdateEvent);
    }

    /// <summary>
    /// An incomplete task goes before a completed one whose prize is waiting. Null means that there
    /// are no tasks or that all are collected.
    /// </summary>
    public ChaseChallengesTask? GetCurrentTask() => Tasks.Find(task => !task.isComplete) ?? Tasks.Find(task => !task.isCollectedReward);

    public string GetCurrentTaskProgressionText() => GetCurrentTask() is { } task ? $"{task.Done} / {task.num}" : "";

    public bool HasUnclaimedRewards() => GetCurrentTask() is { isComplete: true, isCollectedReward: false };

    public bool IsCollectedAll() => _chaseChallengesData is { collectedAll: true };

    public bool IsCompletedAll() => _chaseChallengesData is { completedAll: true };

    public int GetCompletedTasksCount() => Tasks.Count(task => task.isComplete);

    public int GetTotalTasksCount() => Tasks.Count;

    /// <summary>
    /// The default date stands for "no data yet", which the side button treats differently from a
    /// past date.
    /// </summary>
    public DateTime GetEndDate() => _chaseChallengesData?.endDate ?? default;

    public void ResetData() => _chaseChallengesData = null;
}
