/*
 * Runs the friends screen: listing, accepting, declining, removing and asking. All of it works on
 * the lists in FriendsState, where Strangers decides who can still be suggested or asked, and
 * Befriend moves a captain into the friends. Nothing runs on a timer here: CatchUp settles due
 * answers and new requests whenever TimePassed is heard.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Requests">How many friend requests a new player finds, and how many can wait at most.</param>
sealed record FriendsNumbers(int Requests, double HoursBetweenRequests, int Suggestions, double SecondsToAccept);

/// <summary>
/// The player's friends, who are captains (made-up players). Now and then a captain asks for friendship. If the player asks, every captain
/// accepts.
/// </summary>
sealed class Friends(FriendsNumbers numbers) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.State("friends", Welcome);
        map.Command("player/get_friends_and_perks", Describe);
        map.Command("player/accept_friend_request", Accept);
        map.Command("player/decline_friend_request", call => Drop(call, call.State<FriendsState>().Requests, "There is no such request."));
        map.Command("player/delete_friend", call => Drop(call, call.State<FriendsState>().Friends, "There is no such friend."));
        map.Command("player/send_friend_request", Ask);
        map.Hear<TimePassed>((call, _) => CatchUp(call, call.State<FriendsState>()));
    }

    public static JsonObject Record(Captain captain)
    {
        var record = captain.Profile();
        record["_id"] = captain.Id;
        return record;
    }

    /// <summary>
    /// Ids for which no captain is found are left out.
    /// </summary>
    static JsonArray Records(Call call, List<long> ids) =>
        Records(call, ids.Select(id => call.Captain(id)).OfType<Captain>());

    // The number of mutual friends is made up: about half of all pairs of captains count as friends.
    static JsonArray Records(Call call, IEnumerable<Captain> captains) => Wire.List(captains, captain =>
    {
        var record = Record(captain);
        // The product is the same both ways round, so a pair always gets the same answer. Friend 3
        // and captain 5 give 15 % 11 = 4, which counts; friend 3 and captain 7 give 21 % 11 = 10,
        // which doesn't.
        record["numberOfMutualFriends"] = call.State<FriendsState>().Friends.Count(friend => friend * captain.Id % 11 < 5);
        return record;
    });

    static JsonObject Done() => new() { ["isSuccess"] = true, ["readMessagesResult"] = new JsonArray() };

    /// <summary>
    /// A missing id becomes 0, which the callers then look up like any other id.
    /// </summary>
    static long Whom(Call call)
    {
        call.RequireOpen(Gate.FriendsAndPerks);
        return call.Request["friendUserId"].Long ?? 0;
    }

    static JsonObject Accept(Call call)
    {
        var (state, id) = (call.State<FriendsState>(), Whom(call));
        call.Require(state.Requests.Contains(id), "There is no such request.");
        state.Befriend(id);

        var answer = Done();
        answer["friendsListWithInfoDataAfterUpdate"] = Records(call, state.Friends);
        return answer;
    }

    /// <summary>
    /// Serves both declining and removing. The list passed in is the state's own, so removing the
    /// id from it changes the state.
    /// </summary>
    static JsonObject Drop(Call call, List<long> from, string whenMissing)
    {
        var (dropped, id) = (call.State<FriendsState>().Dropped, Whom(call));
        call.Require(from.Remove(id), whenMissing);
        // Removing before adding moves the id to the end without a duplicate. Strangers sorts by
        // this position, so the latest dropped captain is suggested last.
        dropped.Remove(id);
        dropped.Add(id);
        return Done();
    }

    FriendsState Welcome(Call call)
    {
        var state = new FriendsState { NextRequest = call.Now.AddHours(numbers.HoursBetweenRequests) };
        // The lists are still empty here, so every captain counts as a stranger.
        state.Requests = [.. state.Strangers(call).Take(numbers.Requests).Select(captain => captain.Id)];
        return state;
    }

    JsonObject Describe(Call call)
    {
        call.RequireOpen(Gate.FriendsAndPerks);
        var state = call.State<FriendsState>();
        var answer = call.Feature<Invitations>().Describe(call, state);
        answer["friendsRequests"] = Records(call, state.Requests);
        answer["friendsSuggestions"] = Records(call, state.Strangers(call).Take(numbers.Suggestions));
        answer["friendsIds"] = Records(call, state.Friends);
        return answer;
    }

    // The player can ask any stranger, not only those suggested now, because the screen may show older suggestions.
    JsonObject Ask(Call call)
    {
        var (state, id) = (call.State<FriendsState>(), Whom(call));
        // Strangers leaves out friends, open requests and captains already asked, so nobody can be
        // asked twice at once.
        call.Require(state.Strangers(call).Any(captain => captain.Id == id), "This player can't be asked.");
        state.Asked.Add(new AskedCaptain(id, call.Now.AddSeconds(numbers.SecondsToAccept)));
        return Done();
    }

    void CatchUp(Call call, FriendsState state)
    {
        // Limits each wait to SecondsToAccept from now, in case the clock was ahead when the
        // player asked and has been set right since.
        state.Asked = state.Asked.ConvertAll(asked =>
            asked with { Accepts = call.Within(TimeSpan.FromSeconds(numbers.SecondsToAccept), asked.Accepts) });
        // FindAll makes a new list. Befriend removes entries from Asked, which would break a loop
        // over Asked itself.
        foreach (var asked in state.Asked.FindAll(asked => asked.Accepts <= call.Now))
        {
            state.Befriend(asked.Id);
            // During a login the friendship is made without a push.
            if (!call.IsLogin && call.Captain(asked.Id) is { } friend)
                call.Push("invite_friend", new JsonObject { ["name"] = friend.Name });
        }

        state.NextRequest = call.Within(TimeSpan.FromHours(numbers.HoursBetweenRequests), state.NextRequest);
        if (state.NextRequest > call.Now)
            return;

        // Counted from now and set even if nobody asks this time, so a long absence brings one
        // request at most, not one for each period missed.
        state.NextRequest = call.Now.AddHours(numbers.HoursBetweenRequests);
        // Skips the strangers who are shown as suggestions, so that none vanishes from the screen.
        // If Suggestions were 3, the fourth stranger would ask; with only three left, nobody
        // would.
        var newcomer = state.Strangers(call).Skip(numbers.Suggestions).FirstOrDefault();
        if (newcomer is not null && state.Requests.Count < numbers.Requests)
            state.Requests.Add(newcomer.Id);
    }
}
