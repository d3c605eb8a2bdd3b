/*
 * Defines the data shapes of the missions event. Task counts the progress, ExtendedTask adds
 * completion and prize state, and GameplayEventTask adds the symbol. GameplayMissionsBarEventData
 * is the reply type for the service's requests, while BarChallengesData is read from the login
 * data and decides whether the feature is enabled and which design it uses.
 */
using Vexo.App;
using Vexo.Play;
using Vexo.Services;

namespace Feature.GameplayMissionsBar;

/// <summary>
/// The data that the missions bar exchanges with the server. The tasks of the chase events derive from the same base classes.
/// </summary>
public static class GameplayMissionsBarDataObjects
{
    public class Task : ConvertableObject
    {
        /// <summary>
        /// Identifies a task. The service compares it to recognize the task on the bar and the one
        /// being completed, and sends it back to complete a task.
        /// </summary>
        public string? activityLogID { get; set; }
        public bool isComplete { get; set; }
        /// <summary>
        /// Counts down: the amount still to collect, out of num.
        /// </summary>
        public int numLeft { get; set; }
        public int num { get; set; }

        /// <summary>
        /// With num 20 and numLeft 5 this is 15.
        /// </summary>
        internal int Done => num - numLeft;
        /// <summary>
        /// The cast forces a fractional division: 15 of 20 gives 0.75, where whole numbers would
        /// give 0. A num of 0 gives 0.
        /// </summary>
        internal float Share => num > 0 ? Done / (float)num : 0;

        public override string ToString() =>
            $"TaskData: activityLogID: {activityLogID}\nisComplete: {isComplete}\nnumLeft: {numLeft}\nnum: {num}\n";
    }

    public class ExtendedTask : Task
    {
        /// <summary>True if the latest progress has completed the task.</summary>
        public bool completedNow { get; set; }
        /// <summary>
        /// Matters to the popup only while isComplete is false, because a completed milestone is
        /// shown as claimed first.
        /// </summary>
        public bool isActiveTask { get; set; }
        /// <summary>
        /// Together with isCollectedRewardNow, keeps the service from asking again for a reward
        /// that was already collected.
        /// </summary>
        public bool isCollectedReward { get; set; }
        public bool isCollectedRewardNow { get; set; }
        public List<Message>? availablePrizesData { get; set; }

        /// <summary>
        /// The base text ends with a line break, so the added fields follow it directly. The prize
        /// list prints as its type name, not its contents.
        /// </summary>
        public override string ToString() =>
            $"{base.ToString()}completedNow: {completedNow}\nisActiveTask: {isActiveTask}\nisCollectedReward: {isCollectedReward}\n"
            + $"isCollectedRewardNow: {isCollectedRewardNow}\navailablePrizesData: {availablePrizesData}\n";
    }

    public sealed class GameplayEventTask : ExtendedTask
    {
        public SymbolsType colorId { get; set; }
    }

    public sealed class GameplayMissionsBarEventData : ConvertableObject
    {
        /// <summary>
        /// When an event starts, the service takes the first element as the current task. The popup
        /// shows the whole list in order.
        /// </summary>
        public List<GameplayEventTask>? tasksList { get; set; }

        /// <summary>The completed task. Only the answer to <see cref="CompleteTaskRequestData"/> contains it.</summary>
        public GameplayEventTask? task { get; set; }
        /// <summary>
        /// The end of the current round, used by the timers of the bar and the popup. Once all
        /// tasks are completed, it is also the moment when the service asks for event data again.
        /// </summary>
        public DateTime endDate { get; set; }
        /// <summary>
        /// If no value is set, this is the earliest possible date. It lies in the past, so no timer
        /// is started for it.
        /// </summary>
        public DateTime expectedStartDate { get; set; }
        public int roundCounter { get; set; }
        /// <summary>
        /// At 0 the popup hides its round counter.
        /// </summary>
        public int numberOfRounds { get; set; }
        public int eventCounter { get; set; }
        /// <summary>
        /// When true, no task is current, even though tasksList may still contain the last one.
        /// </summary>
        public bool completedAll { get; set; }
        public bool isActiveBarChallenge { get; set; }
        public bool collectedAll { get; set; }
        public string? completedTaskActivityLogID { get; set; }
        public int endTime { get; set; }
        public int eventDesignId { get; set; }
        /// <summary>
        /// The prizes of a completed task. The service treats null as an empty list.
        /// </summary>
        public List<MissionBarMessage>? readMessagesResult { get; set; }
        public ClientData? clientData { get; set; }
    }

    /// <summary>The prize of a mission. The client adds what the mission asked for: a symbol and its amount.</summary>
    public sealed class MissionBarMessage : Message
    {
        public int taskAmount { get; set; }
        public SymbolsType colorId { get; set; }
    }

    public sealed class BarChallengesData
    {
        /// <summary>
        /// Read by the service's IsEnabled. Unless it is true, no current task is requested.
        /// </summary>
        public bool isActiveBarChallenge { get; set; }
        public int eventDesignId { get; set; }
        public ClientData? clientData { get; set; }
    }

    public sealed class ClientData
    {
        /// <summary>
        /// Indexed by eventDesignId, so the order of the elements matters.
        /// </summary>
        public EventDesignData[]? eventDesign { get; set; }
    }

    public sealed class EventDesignData
    {
        public string? eventName { get; set; }
        public string? barBackgroundUrl { get; set; }
        public string? popupBackgroundUrl { get; set; }
    }

    public sealed class CompleteTaskRequestData : ConvertableObject
    {
        public string? activityLogID { get; set; }
    }
}
