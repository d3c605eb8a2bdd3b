/*
 * Fetches the challenges, collects a task's prize and opens the popup. Fetched data goes through
 * ChaseChallengesService, which also updates the timer and the side buttons, while the answer to a
 * collection goes straight into the data model. The popup command asks for fresh data before it
 * shows anything.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.ChaseChallenges;

public sealed class GetChaseChallengesCommand()
    : SessionCommand<ChaseChallengesData>(nameof(GetChaseChallengesCommand), HttpAPICommands.GET_CHASE_CHALLENGES_DATA, new EmptyRequest())
{
    public override string FailureText => "Error 'HandleResponse', ex -> ";

    protected override void OnResponse(ChaseChallengesData answer)
    {
        // Stores the data before the base class handles the answer, because ChaseChallengesPopup
        // reads the model and not the data passed to it.
        ChaseChallengesService.Instance.OnUpdateChaseChallengesData(answer);
        base.OnResponse(answer);
    }
}

/// <summary>Collects the prize of a completed task. The prize is shown when the server pushes it.</summary>
public sealed class CollectChaseChallengesTaskCommand(string? activityLogID)
    : SessionCommand<CollectChaseChallengesTaskCommand.CollectChaseChallengeResponse>(
        nameof(CollectChaseChallengesTaskCommand),
        HttpAPICommands.COLLECT_CHASE_CHALLENGES_TASK,
        new CollectChaseChallengeRequest { activityLogID = activityLogID },
        HttpRequestType.Cached)
{
    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public override bool TellsRefusal => true;

    // Replaces the whole data, which raises the model's update event, so the side button refreshes
    // its progress and badge. The event timer is not touched here.
    protected override void OnResponse(CollectChaseChallengeResponse answer) =>
        ChaseChallengesService.Instance.GetDataModel().UpdateChaseChallengesData(answer.chaseChallenges);

    public sealed class CollectChaseChallengeRequest : ConvertableObject
    {
        public string? activityLogID { get; set; }
    }

    public sealed class CollectChaseChallengeResponse : ConvertableObject
    {
        public int completedTaskIndex { get; set; }
        public string? activityLogID { get; set; }
        public ChaseChallengesData? chaseChallenges { get; set; }
        public List<Message>? readMessagesResult { get; set; }
        public GameplayEventTask? task { get; set; }
    }
}

public sealed class ShowChaseChallengesPopupCommand()
    : GetPopupWithDataCommand<ChaseChallengesData>(PopupsNames.CHASE_CHALLENGES_POPUP, AssetBundleType.Chase_Challenges)
{
    /// <summary>
    /// Passing onReceived makes the request an awaited one, unlike the background requests of
    /// InitChaseTournament.
    /// </summary>
    protected override void RequestData(Action<ChaseChallengesData> onReceived, Action onFailed) =>
        ChaseChallengesService.Instance.RequestChaseChallengesData(onReceived, onFailed);
}
