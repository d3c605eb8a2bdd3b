/*
 * Asks the server once for both star rankings when the popup opens and keeps the answer in
 * _leaderboardData. The country tab is then shown, and each tab click goes through
 * ShowRankingByType, which switches the buttons, starts the animation and fills the tab's
 * container if it has no rows yet. The current player's row gets a second copy outside that
 * container, which StickyLeaderBoard ties to the real row. A failed request closes the popup.
 */
using Feature.Location;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;
using static Feature.Leaderboard.LeaderboardUserPanel;

namespace Feature.Leaderboard;

/// <summary>
/// Ranks players by their stars, in one list for the player's country and one for the world. Each list is built when it is first shown.
/// </summary>
public sealed class LeaderboardPopup : PopupBase
{
    Animator _listsAnimator = null!;
    Transform _localRankingContainer = null!;
    Transform _globalRankingContainer = null!;
    VexoButton _localRankingButton = null!;
    VexoButton _globalRankingButton = null!;
    StickyLeaderBoard _localStickyLeaderBoard = null!;
    StickyLeaderBoard _globalStickyLeaderBoard = null!;
    LeaderboardUserPanel _leaderboardUserPanelPrefab = null!;
    SceneObject _emptyListText = null!;
    int _stickyViewOffsetY;
    /// <summary>
    /// Both lists in it are null until the server's answer replaces it.
    /// </summary>
    LeaderboardData _leaderboardData = new();

    public enum RankingType { None, Local, Global, Weekly }

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        // A click before the answer would find null lists and show the empty text, so both tabs
        // wait. ShowRankingByType enables the first of them.
        _localRankingButton.Interactable = _globalRankingButton.Interactable = false;
        _localRankingButton.AddListener(() => ShowRankingByType(RankingType.Local));
        _globalRankingButton.AddListener(() => ShowRankingByType(RankingType.Global));
        new SessionCommand<LeaderboardData>(nameof(LeaderboardPopup), HttpAPICommands.GET_RANKING_BY_STARS)
        { FailureText = "Error 'OnReceivedLeaderboardData', ex -> ", TellsRefusal = true }
            .WithResponseCallback(OnReceivedLeaderboardData)
            .WithFailedResponseCallback(ClosePopup)
            .Execute();
    }

    public override void ClosePopup()
    {
        // A failed request can call this after the popup has gone, when there is nothing left to
        // animate.
        if (!IsDestroyed)
            ClosePopup("LeaderboardPopup_Outro");
    }

    protected override void OnDestroyed()
    {
        ProfileSpritesService.UnloadAssets();
        base.OnDestroyed();
    }

    void OnReceivedLeaderboardData(LeaderboardData answer)
    {
        if (IsDestroyed)
            return;

        _leaderboardData = answer;
        ShowRankingByType(RankingType.Local);
    }

    void ShowRankingByType(RankingType type)
    {
        var isLocal = type == RankingType.Local;
        // The shown tab's button is disabled and the other one enabled. A type other than Local is
        // treated as global here, and the callers pass only Local and Global.
        var (tab, otherTab) = isLocal ? (_localRankingButton, _globalRankingButton) : (_globalRankingButton, _localRankingButton);
        var (ranking, container, sticky) = isLocal
            ? (_leaderboardData.countryStarsRanking, _localRankingContainer, _localStickyLeaderBoard)
            : (_leaderboardData.globalStarsRanking, _globalRankingContainer, _globalStickyLeaderBoard);
        (tab.Interactable, otherTab.Interactable) = (false, true);
        tab.PlayButtonAnimation("Press");
        otherTab.PlayButtonAnimation("Unpress");
        // The trigger has the name of the enum member, such as "Local", so renaming a member also
        // needs a change in the animator.
        _listsAnimator.SetTrigger(type.ToString());

        // The list must be visible now, because the rows that are added below are laid out at once, and a hidden list isn't laid out. The
        // animator would show the list only in a later frame.
        sticky.Object.SetActive(true);
        // True for null and for a list without entries. It is set at each switch because both tabs
        // share this text.
        _emptyListText.SetActive(ranking is not { Count: > 0 });
        // Existing rows mark a list as built, so coming back to a tab keeps them. An empty ranking
        // gets here each time but creates nothing.
        if (container.ChildCount == 0)
            CreateUserPanelsForRanking(ranking ?? [], container, sticky);
    }

    void CreateUserPanelsForRanking(List<PlayerRanking> rankingList, Transform container, StickyLeaderBoard stickyLeaderBoard)
    {
        (PlayerRanking Entry, Transform Row)? own = null;
        // Rows follow the order of the server's list, as nothing is sorted here. If several
        // entries were marked as the current player, the last would get the copy.
        foreach (var entry in rankingList)
        {
            var row = CreateRow(entry, container);
            if (entry.isCurrentPlayer == true)
                own = (entry, row.Transform);
        }

        // The copy becomes a sibling of the container, so it is not one of the list's own rows. A
        // player who isn't in the ranking gets no copy.
        if (own is var (ownEntry, ownRow))
            SetLocalUserStickyView(ownEntry, container.Parent!, ownRow, stickyLeaderBoard);
    }

    void SetLocalUserStickyView(PlayerRanking ownEntry, Transform container, Transform ownRow, StickyLeaderBoard stickyLeaderBoard)
    {
        var copy = CreateRow(ownEntry, container);
        copy.Name = "sticky";
        copy.Rect.AnchoredPosition += new Vector2(0, _stickyViewOffsetY);
        // Must come after CreateRow, because SetUserPanel hides the background that this call
        // shows.
        copy.SetAsSticky();
        stickyLeaderBoard.WithStickyFrame(copy.Object).InitStickyLeaderBoard(ownRow);
    }

    LeaderboardUserPanel CreateRow(PlayerRanking entry, Transform parent)
    {
        var row = _leaderboardUserPanelPrefab.Instantiate(parent);
        row.SetUserPanel(new LeaderboardUserPanelData
        {
            playerData = entry,
            ranking = entry.rank,
            starsCount = entry.points,
            isLocalUser = entry.isCurrentPlayer == true,
        });
        return row;
    }

    public sealed class LeaderboardData : ConvertableObject
    {
        public List<PlayerRanking>? globalStarsRanking { get; set; }
        public List<PlayerRanking>? countryStarsRanking { get; set; }
    }

    public class PlayerRanking : PlayerData
    {
        public int points { get; set; }
        public int rank { get; set; }
        public string? country { get; set; }
        /// <summary>
        /// Null counts as false, since both readers compare it with true.
        /// </summary>
        public bool? isCurrentPlayer { get; set; }
    }
}
