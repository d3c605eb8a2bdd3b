using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Writes a task for the client, which reads the tasks of missions and challenges in the same form.</summary>
static class TaskRecord
{
    /// <param name="ahead">
    /// The task's place, counted from the task in play: above 0 it comes later, below 0 its prizes are collected already.
    /// </param>
    /// <param name="progress">How much of the task in play is done.</param>
    public static JsonObject Write(string id, int count, int ahead, int progress, IEnumerable<Prize> prizes)
    {
        var left = ahead < 0 ? 0 : ahead > 0 ? count : Math.Max(0, count - progress);
        return new JsonObject
        {
            ["activityLogID"] = id,
            ["num"] = count,
            ["numLeft"] = left,
            ["isComplete"] = left == 0,
            ["isActiveTask"] = ahead == 0,
            ["completedNow"] = ahead == 0 && left == 0,
            ["isCollectedReward"] = ahead < 0,
            ["availablePrizesData"] = Prize.Show(prizes),
        };
    }
}
