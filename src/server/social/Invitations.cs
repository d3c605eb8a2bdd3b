using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Island">The one that an invited friend is said to have finished.</param>
sealed record InvitationNumbers(string Link, double MinutesToJoin, int Island, Prize Perk, int FriendsForFinalReward, Prize FinalReward);

/// <summary>One of the cast takes each link after a while, becomes a friend and brings a perk, until the final reward is earned.</summary>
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
        // Unreadable friends must not refuse every other command.
        if (call.Player.States.GetValueOrDefault(typeof(FriendsState)) is not FriendsState state)
            return;

        // Each waits for the one before it.
        for (var turn = 0; turn < state.Links.Count; turn++)
            state.Links[turn] = call.Within(TimeSpan.FromMinutes(numbers.MinutesToJoin * (turn + 1)), state.Links[turn]);
        while (state.Links is [var taken, ..] && taken <= call.Now)
        {
            state.Links.RemoveAt(0);

            // From the far end, so that no suggestion on the player's screen turns into a friend meanwhile.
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

    // Links wait their turn, so that many of them bring friends no faster.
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

        // By this id the client knows which row has been paid.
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
