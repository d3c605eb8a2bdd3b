using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Island">The number of an island in the client's text about invitations. It has no other effect.</param>
sealed record InvitationNumbers(string Link, double MinutesToJoin, int Island, Prize Perk, int FriendsForFinalReward, Prize FinalReward);

/// <summary>
/// Invitation links. Some time after the player has made one, a captain (a made-up player) becomes a friend and brings a prize, the perk.
/// </summary>
sealed class Invitations(InvitationNumbers numbers) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.Command("coupon/create_friend_invite_coupon", CreateLink);
        map.Command("social/read_message", ClaimPerk);
        map.Command("player/collect_friends_final_reward", CollectFinalReward);
        map.Hear<TimePassed>(TakeLinks);
    }

    public JsonObject Describe(Call call, FriendsState state) => new()
    {
        ["isFinalRewardAvailableToCollect"] = IsFinalRewardDue(state),
        ["isFinalRewardCollected"] = state.HasFinalReward,
        ["availablePrizeIdsInviteFriendFinalReward"] = Prize.Show([numbers.FinalReward]),
        ["currentOfInviteFriendsToWinFinalReward"] = state.Invited.Count,
        ["totalInviteFriendsToWinFinalReward"] = numbers.FriendsForFinalReward,
        ["minLevelSendReward"] = numbers.Island,
        ["perksPrizes"] = new JsonArray([.. state.Perks.Join(call.Captains, perk => perk.Friend, captain => captain.Id, Show)]),
    };

    void TakeLinks(Call call, TimePassed news)
    {
        var state = call.State<FriendsState>();

        // If the clock was ahead when the player made a link, and has been set right since, the new friend would come much too late. So the
        // wait for each link is limited. The limit rises from link to link, because links are used one after the other.
        for (var turn = 0; turn < state.Links.Count; turn++)
            state.Links[turn] = call.Within(TimeSpan.FromMinutes(numbers.MinutesToJoin * (turn + 1)), state.Links[turn]);
        while (state.Links is [var taken, ..] && taken <= call.Now)
        {
            state.Links.RemoveAt(0);

            // The new friend is usually the last stranger whom the player hasn't dropped. The first strangers are shown as suggestions, and
            // shouldn't vanish while the player looks at them.
            var liked = state.Strangers(call).Where(captain => !state.Dropped.Contains(captain.Id)).Reverse();
            if (liked.Concat(call.Captains).FirstOrDefault(captain => !state.Invited.Contains(captain.Id)) is not { } friend)
                continue;

            state.Befriend(friend.Id);
            state.Invited.Add(friend.Id);
            state.Perks.Add(new Perk(friend.Id, taken));
        }
    }

    bool IsFinalRewardDue(FriendsState state) => !state.HasFinalReward && state.Invited.Count >= numbers.FriendsForFinalReward;

    JsonObject Show(Perk perk, Captain friend)
    {
        var message = numbers.Perk.Show();
        message["_id"] = perk.Id;
        message["date"] = perk.Date;
        message["friendData"] = Friends.Record(friend);
        return message;
    }

    // Links are used one after the other, so that many links don't bring friends faster.
    JsonObject CreateLink(Call call)
    {
        call.RequireOpen(Gate.InviteFriends);
        var state = call.State<FriendsState>();
        if (state.Invited.Count + state.Links.Count < numbers.FriendsForFinalReward)
            state.Links.Add(state.Links.Append(call.Now).Max().AddMinutes(numbers.MinutesToJoin));
        return new JsonObject { ["url"] = numbers.Link + RandomNumberGenerator.GetHexString(12, lowercase: true) };
    }

    JsonObject ClaimPerk(Call call)
    {
        var id = call.Request["_id"].Text;
        call.Require(call.State<FriendsState>().Perks.RemoveAll(perk => perk.Id == id) > 0, "There is no such perk.");

        // The client finds the perk's row by this id.
        foreach (var message in call.Grant(numbers.Perk, "invite_friend_personal", Delivery.Pushed))
            message!["_id"] = id;
        return [];
    }

    JsonObject CollectFinalReward(Call call)
    {
        var state = call.State<FriendsState>();
        call.Require(IsFinalRewardDue(state), "The final reward isn't due.");
        state.HasFinalReward = true;
        call.Grant(numbers.FinalReward, "invite_friend_final", Delivery.Pushed);
        return Wire.Success();
    }
}
