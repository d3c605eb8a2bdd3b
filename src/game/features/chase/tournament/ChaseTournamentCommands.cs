using Vexo.App;
using Vexo.Services;

namespace Feature.ChaseTournament;

/// <summary>
/// Fetches the tournament. Fails without sending a request if the tournament is switched off or the player's level is too low for it.
/// </summary>
public sealed class GetChaseTournamentDataCommand(bool doIsTournamentExist = false) : SessionCommand<ChaseTournamentResponse>(
    nameof(GetChaseTournamentDataCommand),
    HttpAPICommands.GET_CHASE_TOURNAMENTS_DATA,
    new GetChaseTournamentRequest { checkIfExist = doIsTournamentExist },
    HttpRequestType.Cached)
{
    Action? _onResponseCallback;

    public override string FailureText => "Error 'OnChaseChallengesDataReceived', ex -> ";

    public GetChaseTournamentDataCommand WithResponseCallback(Action? callback) => this.With(() => _onResponseCallback += callback);

    protected override void InternalExecute()
    {
        if (ChaseTournamentService.Instance.IsOpen())
            base.InternalExecute();
        else
            HandleFailedResponse();
    }

    protected override void OnResponse(ChaseTournamentResponse tournament)
    {
        if (tournament.code == ChaseTournamentSeverError.NO_CHASE_TOURNAMENT_EXISTS_ON_SERVER)
        {
            VexoLog.Log("GetChaseTournamentDataCommand: There is no new chase tournament on the server.");
            HandleFailedResponse();
            return;
        }

        ChaseTournamentService.Instance.OnGetChaseTournamentSocket(tournament);
        Guarded.Each(_onResponseCallback);
    }
}

/// <summary>Collects the gifts that the player has reached with their points, and shows them.</summary>
public sealed class CollectChaseTournamentRoundRewardCommand() : SessionCommand<TournamentRewardResponse>(
    nameof(CollectChaseTournamentRoundRewardCommand),
    HttpAPICommands.COLLECT_CHASE_TOURNAMENTS_REWARDS,
    new EmptyRequest(),
    HttpRequestType.Cached)
{
    Action? _onResponseCallback;

    public override string FailureText => "Error 'HandleResponse', ex -> ";

    /// <summary>The callback runs when the popup with the gift has ended, or at once if there was no gift to collect.</summary>
    public CollectChaseTournamentRoundRewardCommand WithResponseCallback(Action? callback) =>
        this.With(() => _onResponseCallback = callback);

    protected override void OnResponse(TournamentRewardResponse answer)
    {
        ChaseTournamentService.Instance.OnGiftsCollected();
        var prizes = PrizeMessageService.GroupAvailablePrizes(answer.readMessagesResults);
        if (prizes == null || answer.availablePrizesAfterMerge is null or [])
        {
            _onResponseCallback?.Invoke();
            return;
        }

        new ShowChaseTournamentGiftExperienceCommand()
            .WithData(prizes)
            .WithAutoShowPopup()
            .WithEndedCallback(_onResponseCallback)
            .Execute();
    }
}

/// <summary>Collects the prizes of the finished tournament. They are shown when the server pushes them.</summary>
public sealed class CollectChaseTournamentFinalRewardCommand : HttpCommand
{
    Action<IEnumerable<Message>>? _onResponseCallback;

    public override string FailureText => "Error 'HandleResponse', ex -> ";

    public CollectChaseTournamentFinalRewardCommand WithResponseCallback(Action<IEnumerable<Message>>? callback) =>
        this.With(() => _onResponseCallback = callback);

    protected override void InternalExecute()
    {
        if (ChaseTournamentService.Data.GetCurrentUniqID() is not { Length: > 0 } id)
        {
            VexoLog.LogError("CollectChaseTournamentFinalRewardCommand - The uniq ID is null or empty.");
            HandleFailedResponse();
            return;
        }

        Post<FinishCollectRankPrizeData>(
            HttpAPICommands.COLLECT_CHASE_TOURNAMENTS_RANKING_REWARDS,
            new RankCollectRequest { uniqID = id },
            HttpRequestType.Cached,
            answer => _onResponseCallback?.Invoke(answer.readMessagesResult ?? []));
    }
}
