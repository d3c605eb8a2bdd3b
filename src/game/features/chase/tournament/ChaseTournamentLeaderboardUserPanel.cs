/*
 * Adapts the shared leaderboard row to the tournament: the base class fills the row first, then
 * the star count is replaced with points and the rank's prizes are added.
 */
using Feature.Leaderboard;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.UI;

namespace Feature.ChaseTournament;

public sealed class ChaseLeaderBoardData : LeaderboardUserPanel.LeaderboardUserPanelData
{
    /// <summary>
    /// Shown with digit grouping, so 12500 reads 12,500 in an English culture.
    /// </summary>
    public int points { get; init; }
    public List<Message>? prizes { get; init; }
}

/// <summary>One row of the ranking, with points instead of stars and with the prizes for the rank.</summary>
public sealed class ChaseTournamentLeaderboardUserPanel : LeaderboardUserPanel
{
    Transform _prizeContainer = null!;
    RewardContainer _rewardPrefab = null!;
    Image _pointsIconImage = null!;

    public override void SetUserPanel(LeaderboardUserPanelData data)
    {
        base.SetUserPanel(data);
        if (data is not ChaseLeaderBoardData row)
        {
            VexoLog.LogError($"{GetType().Name} - The data is not of type {typeof(ChaseTournamentLeaderBoard).FullName}");
            return;
        }

        _starsCountText.Text = $"{row.points:N0}";
        _pointsIconImage.Dress(ChaseTournamentService.Data.Art.SmallCurrencyIcon);
        // Each call adds rewards to the container without emptying it, so set up a row once. A
        // null prize list adds nothing.
        foreach (var prize in row.prizes ?? [])
            _rewardPrefab.Instantiate(_prizeContainer).SetReward(prize);
    }
}
