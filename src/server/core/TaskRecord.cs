using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>One of a row of tasks, as the client reads it for missions and challenges alike.</summary>
static class TaskRecord
{
    /// <param name="ahead">How far it lies ahead of the task in play; below 0 it is paid.</param>
    /// <param name="progress">That of the task in play.</param>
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
