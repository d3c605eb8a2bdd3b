/*
 * Offers other players to attack and starts the attack on the one who is chosen. InitPopup sends
 * two independent requests, one for past raiders and one for friends, and each answer fills its
 * own tab through AddRow. Each row holds a prepared AttackSelectedTargetCommand, which Choose runs
 * after telling the attack view to begin its transition. Answers can arrive after the list has
 * been destroyed, so the handlers check IsDestroyed first. The tabs are switched by a static event
 * of AttackExperienceView.
 */
using Vexo.App;
using Vexo.UI;
using VexoCore.Providers.Login;
using static Vexo.App.HttpAPICommands;
using static Vexo.App.NewsFeedService;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.Location;

public sealed class ShowAttackListPopupCommand() : GetPopupCommand(PopupsNames.ATTACK_LIST_POPUP, AssetBundleType.Attack_Experience_View);

/// <summary>
/// The list of players to attack instead of the current target, with one tab for friends and one for revenge. It is a part of the attack
/// view, so it doesn't wait in the popups' queue.
/// </summary>
public sealed class AttackListPopup : PopupBase
{
    const int MAX_ITEMS_IN_VIEW = 7;
    const string REVENGE = "Revenge";
    const string FRIENDS = "Friends";

    Transform _revengeContainer = null!;
    Transform _friendsContainer = null!;
    ScrollView _revengeScrollRect = null!;
    ScrollView _friendsScrollRect = null!;
    SceneObject _noRevengeNote = null!;
    SceneObject _noFriendsNote = null!;
    AttackUserItem _attackUserItemPrefab = null!;
    AttackUserItem _randomUserItemPrefab = null!;
    Animator _panelsAnimator = null!;
    long _currentAttackGuid;
    Action? _onErrorCallback;
    /// <summary>
    /// Set by the first choice and not reset, so one list starts at most one attack.
    /// </summary>
    bool _isChosen;

    public enum PanelType { None, Revenge, Friends }

    /// <param name="CurrentAttackGuid">The player whose village is already shown. They are left out of the list.</param>
    public sealed record AttackListPopupData(PanelType PanelType, long CurrentAttackGuid, Action? OnErrorCallback);

    public sealed class RequestFriendsListData : ConvertableObject
    {
        public List<string> fbIds { get; set; } = FacebookLogin.GetFacebookFriendsIds();
    }

    public sealed class ResponseFriendsListData : ConvertableObject
    {
        /// <summary>
        /// A null in the answer becomes an empty list, so that OnReceivedTargetsData can loop and
        /// count without a check.
        /// </summary>
        public List<PlayerData> friendsData { get; set => field = value ?? []; } = [];
    }

    public event Action? OnSelectedAnotherTargetToAttackEvent;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        AttackExperienceView.OnTransitionBetweenPanelsEvent += SetCurrentPanel;
        if (popupData is not AttackListPopupData data)
            return;

        SetCurrentPanel(data.PanelType);
        (_currentAttackGuid, _onErrorCallback) = (data.CurrentAttackGuid, data.OnErrorCallback);
        // The guid and the callback are stored before the requests start, because AddRow and
        // Choose rely on them once an answer is there. If either request fails, the whole list
        // closes.
        new GetNewsFeedDataCommand()
            .GetOnlyAttackedHistoryItems()
            .WithResponseCallback(SetRevengeList)
            .WithFailedResponseCallback(ClosePopup)
            .Execute();
        new SessionCommand<ResponseFriendsListData>(nameof(AttackListPopup), GET_FRIENDS_LIST, new RequestFriendsListData())
        { FailureText = "Error 'OnReceivedTargetsData', ex -> " }
            .WithResponseCallback(OnReceivedTargetsData)
            .WithFailedResponseCallback(ClosePopup)
            .Execute();
    }

    public override void ClosePopup()
    {
        // Both requests can fail, and each failure ends here. The second may come when the list is
        // already destroyed, so it is ignored.
        if (!IsDestroyed)
            ClosePopup("AttackListPopup_Revenge_Outro");
    }

    public override void DestroyPopup()
    {
        // The event is static and would keep a destroyed list alive and call it at the next change
        // of tab.
        AttackExperienceView.OnTransitionBetweenPanelsEvent -= SetCurrentPanel;
        base.DestroyPopup();
    }

    /// <summary>
    /// Only Revenge has a case of its own; None leads to the friends' tab as well.
    /// </summary>
    void SetCurrentPanel(PanelType type) => _panelsAnimator.SetTrigger(type == PanelType.Revenge ? REVENGE : FRIENDS);

    void SetRevengeList(GetNewsFeedDataCommand.NewsFeedHistory history)
    {
        if (IsDestroyed)
            return;

        // A player who has raided several times gets one row. DistinctBy keeps the first entry of
        // each guid, so the revenge refers to the raid that comes first in the history.
        var raiders = history.userHistory.DistinctBy(entry => entry.guid).ToList();
        // If the user data or the switches are missing, the comparison with true fails and no
        // random row is added. The guid of -1 keeps the row apart from the current target.
        if (DataLayer.Instance.UserData?.enableBySwitch?.revengeRandomPlayer == true)
            raiders.Insert(0, new NewsFeedMessage { guid = -1, name = "Random Player", isRandomTarget = true });

        foreach (var entry in raiders)
        {
            // Prepared for each row, because only the entry knows the id of the raid to avenge.
            // The guid is added when the row is clicked.
            var command = entry.isRandomTarget
                ? new AttackSelectedTargetCommand().WithHttpApiCommand(GET_ATTACK_RANDOM_TARGET).WithRandomPlayer()
                : new AttackSelectedTargetCommand().WithHttpApiCommand(GET_ATTACK_REVENGE_TARGET).WithUniqueId(entry.uniqueId);
            AddRow(entry.isRandomTarget ? _randomUserItemPrefab : _attackUserItemPrefab, entry, PanelType.Revenge, command);
        }

        // Seven entries fit without scrolling; the eighth turns it on.
        _revengeScrollRect.Vertical = raiders.Count > MAX_ITEMS_IN_VIEW;
        // The note also appears beside a random row or when the only raider is the current target,
        // since neither leaves a player to take revenge on. For an empty list TrueForAll is true,
        // too.
        _noRevengeNote.SetActive(raiders.TrueForAll(raider => raider.isRandomTarget || raider.guid == _currentAttackGuid));
    }

    void OnReceivedTargetsData(ResponseFriendsListData answer)
    {
        if (IsDestroyed)
            return;

        foreach (var friend in answer.friendsData)
        {
            var command = new AttackSelectedTargetCommand().WithHttpApiCommand(GET_ATTACK_FRIEND_TARGET);
            AddRow(_attackUserItemPrefab, friend, PanelType.Friends, command);
        }

        _friendsScrollRect.Vertical = answer.friendsData.Count > MAX_ITEMS_IN_VIEW;
        // The container is counted rather than the answer, because AddRow may have left out the
        // only friend as the current target.
        _noFriendsNote.SetActive(_friendsContainer.ChildCount == 0);
    }

    void AddRow(AttackUserItem template, PlayerData player, PanelType panel, AttackSelectedTargetCommand attack)
    {
        if (player.guid == _currentAttackGuid)
            return;

        var row = template.Instantiate(panel == PanelType.Revenge ? _revengeContainer : _friendsContainer);
        row.InitUserItem(player, panel);
        row.OnUserClickedEvent += guid => Choose(attack.WithAttackUserGuid(guid));
    }

    void Choose(AttackSelectedTargetCommand attack)
    {
        if (_isChosen)
            return;

        _isChosen = true;
        // The view is told first, so that its transition covers the time in which the target is
        // fetched.
        OnSelectedAnotherTargetToAttackEvent?.Invoke();
        attack.WithCommandFailedCallback(_onErrorCallback).Execute();
    }
}
