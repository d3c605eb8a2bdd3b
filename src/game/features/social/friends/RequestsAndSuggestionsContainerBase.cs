/*
 * Shows two lists in one container, requests first and then suggestions, each under its own
 * heading. Every change ends in Refresh, which reads both lists from the service, sets the
 * notification and the empty text, and lets Head and Fill adjust headings and rows. Follow does
 * the comparison for the rows, so those that remain aren't rebuilt.
 */
using static Feature.FriendsAndPerk.FriendRequestPanelPrefab;

namespace Feature.FriendsAndPerk;

/// <summary>
/// The tab with friend requests and suggested friends. Each of the two lists has a heading, which is removed together with the list's last
/// row.
/// </summary>
public sealed class RequestsAndSuggestionsContainerBase : TabContainerBase
{
    /// <summary>
    /// Each list has its own dictionary, so a player who is in both gets a row in each without a
    /// clash of keys.
    /// </summary>
    readonly Dictionary<long, FriendRequestPanelPrefab> _friendsRequestDict = [];
    readonly Dictionary<long, FriendRequestPanelPrefab> _friendsSuggestionDict = [];
    FriendRow _friendsRequestCategory = null!;
    FriendRow _friendsSuggestionsCategory = null!;
    FriendRequestPanelPrefab _friendRequestPanelPrefab = null!;
    SceneObject _requestFriendNotificaion = null!;
    /// <summary>
    /// The heading now in the list, or null while its list is empty. The fields above hold the
    /// templates.
    /// </summary>
    FriendRow? _friendsRequestCategoryObject;
    FriendRow? _friendsSuggestionsCategoryObject;

    public override void InitTab()
    {
        FriendsAndPerksService.ResetFriendRequestList += RemoveFriendFromList;
        Refresh();
    }

    protected override void OnDestroyed() => FriendsAndPerksService.ResetFriendRequestList -= RemoveFriendFromList;

    /// <summary>
    /// Gives the event a handler with a matching parameter. The id isn't needed, because Refresh
    /// compares the full lists.
    /// </summary>
    void RemoveFriendFromList(long friendId) => Refresh();

    void Refresh()
    {
        var (requests, suggestions) = (Service.GetFriendsRequests(), Service.GetFriendsSuggestions());
        _requestFriendNotificaion.SetActive(Service.IsAnyFriendRequest());
        _emptyListText.SetActive(Service.IsFriendsRequestAndSuggestionEmpty());
        // Heading before rows: instances are added to the container in this order, which puts the
        // heading on top when the tab is first filled.
        Head(requests, _friendsRequestCategory, ref _friendsRequestCategoryObject);
        Fill(requests, _friendsRequestDict, FriendsRequestType.Request);
        Head(suggestions, _friendsSuggestionsCategory, ref _friendsSuggestionsCategoryObject);
        Fill(suggestions, _friendsSuggestionDict, FriendsRequestType.Suggestion);
    }

    void Head(List<FriendData> players, FriendRow template, ref FriendRow? heading)
    {
        if (players.Count == 0)
            heading?.Leave();
        // An empty list sets the field to null, so a leaving heading isn't used again and the next
        // player gets a new one. With players present, an existing heading is kept: going from 3
        // requests to 2 changes nothing here, going from 1 to 0 removes it.
        heading = players.Count == 0 ? null : heading ?? template.Instantiate(_rowsContainer);
    }

    void Fill(List<FriendData> players, Dictionary<long, FriendRequestPanelPrefab> rows, FriendsRequestType kind) =>
        Follow(rows, players, player => player._id, _friendRequestPanelPrefab, (row, player) => row.InitFriendRequest(player, kind));
}
