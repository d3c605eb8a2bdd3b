/*
 * Defines the commands that open the tournament's three popups: the tournament itself, the summary
 * and the gift. Each constructor uses FromDesign to choose the asset bundle that belongs to the
 * event's design. Only the tournament popup fetches its data from the server first.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.ChaseTournament;

public sealed class ShowChaseTournamentPopupCommand : GetPopupWithDataCommand<ChaseTournamentResponse>
{
    bool _doIsTournamentExist;

    public ShowChaseTournamentPopupCommand() : base(PopupsNames.CHASE_TOURNAMENT_POPUP, AssetBundleType.Chase_Tournament) =>
        this.FromDesign(ChaseTournamentService.Data.GetBundleId());

    public GetPopupCommand WithCheckIfTournamentExist(bool check) => this.With(() => _doIsTournamentExist = check);

    /// <summary>
    /// The response callback carries no data, so the tournament is read back from the data model.
    /// It must have been stored there before the callback runs.
    /// </summary>
    protected override void RequestData(Action<ChaseTournamentResponse> onReceived, Action onFailed) =>
        new GetChaseTournamentDataCommand(_doIsTournamentExist)
            .WithResponseCallback(() => onReceived(ChaseTournamentService.Data.GetChaseTournamentData()!))
            .WithFailedResponseCallback(onFailed)
            .Execute();
}

public sealed class ShowChaseTournamentSummaryCommand : GetPopupCommand
{
    /// <summary>
    /// Takes the bundle of the finished event, where the other two commands take the one from
    /// GetBundleId.
    /// </summary>
    public ShowChaseTournamentSummaryCommand() : base(PopupsNames.CHASE_TOURNAMENT_SUMMARY_POPUP, AssetBundleType.Chase_Tournament) =>
        this.FromDesign(ChaseTournamentService.Data.GetFinishedEventBundleId());
}

public sealed class ShowChaseTournamentGiftExperienceCommand : GetPopupCommand
{
    public ShowChaseTournamentGiftExperienceCommand()
        : base(PopupsNames.CHASE_TOURNAMENT_GIFT_OPENING_EXPERIENCE_POPUP, AssetBundleType.Chase_Tournament) =>
        this.FromDesign(ChaseTournamentService.Data.GetBundleId());

    /// <summary>Sets the prizes to show. They are collected even if the popup cannot be shown.</summary>
    public GetPopupCommand WithData(IEnumerable<Message> prizes) =>
        WithPopupData(prizes).WithEndedCallback(() => PrizeMessageService.Instance.CollectUnhandled(prizes));
}

static class DesignBundles
{
    /// <summary>
    /// Pads the number to at least three digits: 7 gives "Chase_Tournament/007", and 1234 stays
    /// "1234".
    /// </summary>
    public static void FromDesign(this GetPopupCommand command, int bundleId) =>
        command.WithBundleName($"{AssetBundleType.Chase_Tournament}/{bundleId:000}");
}
