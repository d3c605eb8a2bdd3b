/*
 * Holds the server's friends data, sends the player's actions and tells the open views when to
 * redraw. An action goes through Post, which blocks a second request about the same subject, and
 * its success handler edits the lists and then raises a static event. The views answer by reading
 * the lists again through the getters. Claimed rewards take a longer path: Claim remembers the
 * icon, and HandlePrize finishes the work when PrizeMessageService delivers the prize.
 * GetFriendsAndPerksDataCommand supplies the data, and until then the getters give empty or zero
 * values.
 */
using Vexo;
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.App.HttpAPICommands;
using static Vexo.Services.PrizeMessageService;
using static Vexo.UI.PopupsFlowCommand;

namespace Feature.FriendsAndPerk;

/// <summary>
/// Keeps the friends, perks and invitations that the server has sent. An action of the player changes them only after the server has
/// confirmed it.
/// </summary>
public sealed class FriendsAndPerksService : SingletonObject<FriendsAndPerksService>, IPrizeMessageSubscriber
{
    const string _className = nameof(FriendsAndPerksService);

    static readonly Wording Accepting =
        new("There was an error while trying to accept a friend request, error: ", "Failed adding accepting a friend request");
    static readonly Wording Declining =
        new("There was an error while trying to decline a friend request, error: ", "Failed declining friend request!");
    static readonly Wording Deleting = new("There was an error while trying to delete a friend, error: ", "Failed deleting a friend!");
    static readonly Wording Sending =
        new("There was an error while trying to send a friend request, error: ", "Failed sending a friend request!");
    static readonly Wording Collecting =
        new("There was an error in the collect final prize response, error: ", "Failed to collect The final prize");
    /// <summary>
    /// Has no second text, because FriendInviteResponse carries no isSuccess that could be false.
    /// </summary>
    static readonly Wording Inviting = new("There was an error in the friends and perks response, error: ");

    // While a friend, a perk or a reward is in this set, a click on its button sends no request.
    readonly HashSet<object> _underWay = [];
    /// <summary>
    /// Keyed by perk id, or by INVITE_FRIEND_FINAL for the final reward. Claim writes an entry and
    /// HandlePrize takes it out.
    /// </summary>
    readonly Dictionary<string, Transform> _prizeIcons = [];
    /// <summary>
    /// Null before the first load and again after Forget.
    /// </summary>
    FriendsAndPerksData? _friendsAndPerksData;

    /// <summary>
    /// The events are static, so a view that subscribes must unsubscribe when it goes, or the event
    /// would keep it referenced.
    /// </summary>
    public static event Action? ResetFriendList;
    public static event Action<string?>? ResetPerksList;
    public static event Action<long>? ResetFriendRequestList;
    public static event Action? GetInviteFriendFinalReward;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SocketProvider.Listen<FriendUserData>(SocketDelegateEnum.INVITE_FRIEND, OnRequestApproved);
        SetPopupStep(PopupType.InviteFriend, () => new ShowFriendsAndPerksPopupCommand(FriendsPopupType.InviteFriend));
        SetPopupStep(PopupType.FriendsAndPerks, () => new ShowFriendsAndPerksPopupCommand(FriendsPopupType.FriendsAndPerks));
        SetPopupStep(PopupType.ConnectToFacebook, ShowConnectToFacebookPopupCommand.ForGuest);
        VexoEventSystem.AppEvents.ForceReloginEvent += Forget;
        // Loads again only if data was loaded before; otherwise the popup's own command fetches it
        // on opening. The command stores its answer itself, which leaves only the redraw to the
        // callback.
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += () =>
        {
            if (_friendsAndPerksData != null)
                new GetFriendsAndPerksDataCommand { IsAwaited = false }.WithResponseCallback(_ => RefreshLists()).Execute();
        };
    }

    public void UpdateFriendsAndPerksData(FriendsAndPerksData data) => _friendsAndPerksData = data;

    /// <summary>
    /// Logs when the data is missing, unlike the getters below, which fall back silently.
    /// </summary>
    public FriendsAndPerksData? GetFriendsAndPerkData()
    {
        if (_friendsAndPerksData == null)
            VexoLog.LogError($"{_className} - You try to get the friends and perk data but it's null.");
        return _friendsAndPerksData;
    }

    public bool HaveFriends() => GetFriendsList().Count > 0;

    public bool IsAnyFriendRequest() => GetFriendsRequests().Count > 0;

    public bool IsAnyPerks() => GetPerkPrizes().Count > 0;

    public bool IsFriendsRequestAndSuggestionEmpty() => !IsAnyFriendRequest() && GetFriendsSuggestions().Count == 0;

    public bool InviteFriendCanCollectPrize() => _friendsAndPerksData is { isFinalRewardAvailableToCollect: true };

    public bool InviteFriendPrizeWasCollected() => _friendsAndPerksData is { isFinalRewardCollected: true };

    /// <summary>
    /// Null without data, without a list and for an empty list.
    /// </summary>
    public Message? GetInviteFriendsPrize() => _friendsAndPerksData?.availablePrizeIdsInviteFriendFinalReward?.FirstOrDefault();

    public string GetInviteFriendsText() =>
        _friendsAndPerksData is { } data ? $"{data.currentOfInviteFriendsToWinFinalReward}/{data.totalInviteFriendsToWinFinalReward}" : "";

    /// <summary>
    /// The cast prevents integer division: 3 of 5 gives 0.6, where plain ints would give 0. A total
    /// of 0 takes the last branch and gives 1, so nothing is divided by zero.
    /// </summary>
    public float GetInviteFriendProgressionFill() => _friendsAndPerksData switch
    {
        null => 0,
        { currentOfInviteFriendsToWinFinalReward: var current, totalInviteFriendsToWinFinalReward: var total } =>
            current < total ? (float)current / total : 1,
    };

    public string GetMinLevelSendRewardText() =>
        "<size=66%>Friends Complete\n<size=100%>Island <size=55%><voffset=0.25em>#<size=100%><voffset=.em>"
        + _friendsAndPerksData?.minLevelSendReward;

    /// <summary>
    /// Returns the stored list itself and not a copy, so RemoveAll on the result changes the
    /// service's data. Without data the caller gets a new empty list, and a change to that is lost.
    /// The three getters below work the same way.
    /// </summary>
    public List<FriendData> GetFriendsRequests() => _friendsAndPerksData?.friendsRequests ?? [];

    public List<FriendData> GetFriendsSuggestions() => _friendsAndPerksData?.friendsSuggestions ?? [];

    public List<FriendData> GetFriendsList() => _friendsAndPerksData?.friendsIds ?? [];

    public List<PerksPrize> GetPerkPrizes() => _friendsAndPerksData?.perksPrizes ?? [];

    public void AcceptFriend(long friendId) =>
        PostAbout<AcceptFriendResponse>(friendId, ACCEPT_FRIEND_REQUEST, Accepting, answer =>
        {
            GetFriendsRequests().RemoveAll(friend => friend._id == friendId);

            // Adds only the accepted friend. The rest of the answer's list may be out of date, because answers can arrive in the wrong
            // order.
            var accepted = answer.friendsListWithInfoDataAfterUpdate?.Where(friend => friend._id == friendId) ?? [];
            // UnionBy keeps the first record for an id: friends 1 and 2 with accepted 3 give 1, 2,
            // 3, and accepting 2 again adds nothing. The result is assigned because it is a new
            // list. If the data has been forgotten meanwhile, the assignment is skipped.
            _friendsAndPerksData?.friendsIds = [.. GetFriendsList().UnionBy(accepted, friend => friend._id)];
            // Both lists are already changed here, so the handlers of either event see the friend
            // in one list and not in both.
            ResetFriendList?.Invoke();
            ResetFriendRequestList?.Invoke(friendId);
        });

    public void DeclineFriend(long friendId) =>
        PostAbout<FriendsGeneralResponse>(friendId, DECLINE_FRIEND_REQUEST, Declining, _ =>
        {
            GetFriendsRequests().RemoveAll(friend => friend._id == friendId);
            ResetFriendRequestList?.Invoke(friendId);
        });

    public void RemoveFriend(long friendId) =>
        PostAbout<FriendsGeneralResponse>(friendId, DELETE_FRIEND, Deleting, _ =>
        {
            GetFriendsList().RemoveAll(friend => friend._id == friendId);
            ResetFriendList?.Invoke();
        });

    /// <summary>
    /// Works on the suggestions, while AcceptFriend and DeclineFriend work on the requests. All
    /// three report through ResetFriendRequestList, since one tab shows both lists.
    /// </summary>
    public void SendFriendRequest(long friendId) =>
        PostAbout<FriendsGeneralResponse>(friendId, SEND_FRIEND_REQUEST, Sending, _ =>
        {
            InGameMessagesService.Instance.ShowSystemMessage("Friend request successfully sent");
            GetFriendsSuggestions().RemoveAll(friend => friend._id == friendId);
            ResetFriendRequestList?.Invoke(friendId);
        });

    /// <param name="icon">The icon from which the reward flies to its counter.</param>
    public void ClaimPerk(string perkId, Transform icon) =>
        Claim<ReadMessageResponse>(perkId, icon, READ_MESSAGE, new ReadMessageRequest { _id = perkId }, wording: null);

    /// <summary>
    /// Uses the coupon source as its key, because HandlePrize recognises the final reward by that
    /// and not by an id.
    /// </summary>
    public void CollectFriendFinalReward(Transform icon) =>
        Claim<FriendsGeneralResponse>(INVITE_FRIEND_FINAL, icon, COLLECT_FRIENDS_FINAL_REWARD, null, Collecting);

    /// <summary>
    /// The key is the same for both share buttons, so while one request is under way a click on
    /// either button is ignored. The share type stays on the client and decides how the returned
    /// link is copied.
    /// </summary>
    public void SendInvitation(SocialShareCommand.ShareType shareType) =>
        Post<FriendInviteResponse>(CREATE_FRIEND_INVITE_COUPON, CREATE_FRIEND_INVITE_COUPON, null, Inviting,
            answer => new SocialShareCommand(shareType, answer.url).Execute());

    public bool CanHandlePrize(Message message) => message.couponSource is INVITE_FRIEND_FINAL or INVITE_FRIEND_PERSONAL;

    /// <summary>
    /// Also works for a prize without a stored icon. Then Remove gives null, and Collect gets null
    /// in place of a starting point.
    /// </summary>
    public void HandlePrize(Message message)
    {
        if (message.isHandled)
            return;

        var isFinal = message.couponSource == INVITE_FRIEND_FINAL;
        // A personal prize is found by its message id, which equals the perk id that ClaimPerk
        // stored.
        _prizeIcons.Remove(isFinal ? INVITE_FRIEND_FINAL : message._id ?? "", out var icon);
        PrizeMessageService.Instance.Collect(message, icon ? icon : null);
        if (!isFinal)
        {
            HandlePerkCollect(message._id);
        }
        else if (_friendsAndPerksData is { } data)
        {
            (data.isFinalRewardCollected, data.isFinalRewardAvailableToCollect) = (true, false);
            // The flags are set first, so a view that is filled later shows the same state as one
            // that hears the event.
            GetInviteFriendFinalReward?.Invoke();
        }
    }

    void HandlePerkCollect(string? perkId)
    {
        GetPerkPrizes().RemoveAll(perk => perk._id == perkId);
        ResetPerksList?.Invoke(perkId);
    }

    static void OnRequestApproved(FriendUserData friend) => InGameMessagesService.Instance.ShowSystemMessage(
        $"{Utils.GetPlayerName(friend.name, guid: 0, isBot: false)} {"APPROVED".ColorHex("00c62c")} your friend\n request");

    // The reward comes in a separate message after the answer. Until then its button stays, and _underWay keeps another click from sending
    // the request again.
    void Claim<T>(string prize, Transform icon, string path, ConvertableObject? request, Wording? wording) where T : ConvertableObject
    {
        // Stored before the request goes out, so the icon is there however early the prize message
        // comes. A repeated claim overwrites it.
        _prizeIcons[prize] = icon;
        // Post has just released the key when this handler runs, and adding it again keeps the
        // claim blocked. It then stays in the set until Forget.
        Post<T>(prize, path, request, wording, _ => _underWay.Add(prize));
    }

    /// <summary>
    /// The friend's id alone is the key, so accepting, declining, deleting and sending block each
    /// other for one friend: while an accept for 42 is pending, a decline for 42 is dropped.
    /// </summary>
    void PostAbout<T>(long friendId, string path, Wording wording, Action<T> onSuccess) where T : FriendsGeneralResponse =>
        Post(friendId, path, new GeneralFriendRequest { friendUserId = friendId }, wording, onSuccess);

    /// <summary>
    /// The subject is compared by value. A boxed long equals another with the same number, and
    /// strings compare by their text.
    /// </summary>
    void Post<T>(object subject, string path, ConvertableObject? request, Wording? wording, Action<T> onSuccess)
        where T : ConvertableObject
    {
        // Add returns false if the subject is already in the set, so test and reservation are one
        // step.
        if (!_underWay.Add(subject))
            return;

        new SessionCommand<T>(_className, path, request, HttpRequestType.Cached) { FailureText = wording?.Error, TellsRefusal = true }
            .WithResponseCallback(OnAnswer)
            .WithFailedResponseCallback(() =>
            {
                // Releases the subject, so that the player can try again after a failed request.
                _underWay.Remove(subject);
                CatchUp.Begin();
            })
            .Execute();

        void OnAnswer(T answer)
        {
            // Must come before onSuccess. In the other order the key that Claim adds again would
            // be removed at once.
            _underWay.Remove(subject);
            // Answers without isSuccess, such as ReadMessageResponse and FriendInviteResponse,
            // count as success. On a refusal the lists stay as they are and the subject is free
            // again.
            if (answer is FriendsGeneralResponse { isSuccess: false })
                VexoLog.LogError($"{_className}: {wording?.NoSuccess}");
            else
                onSuccess(answer);
        }
    }

    void RefreshLists()
    {
        // The event switches the view to the collected state whatever the data says, so it is
        // raised only if that state is true.
        if (InviteFriendPrizeWasCollected())
            GetInviteFriendFinalReward?.Invoke();
        ResetFriendList?.Invoke();
        // The tabs ignore the argument and compare whole lists, so null here and 0 below stand for
        // no particular row.
        ResetPerksList?.Invoke(null);
        ResetFriendRequestList?.Invoke(0);
    }

    /// <summary>
    /// Runs on a forced relogin, so that lists, blocked subjects and icons of the old session don't
    /// reach the next one.
    /// </summary>
    void Forget()
    {
        _friendsAndPerksData = null;
        _underWay.Clear();
        _prizeIcons.Clear();
    }

    /// <summary>The log's text for a request that has failed, and for one that the server has answered without success.</summary>
    sealed record Wording(string Error, string? NoSuccess = null);
}
