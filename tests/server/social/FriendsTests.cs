/*
 * Plays a player's friend list through the server's endpoints: requests, suggestions, deletions,
 * invite links and the rewards they bring. Both tests post actions, move Clock forward so that
 * pending invitations get answered, then read the lists back through Fetch. The order matters,
 * since an action changes which list a player stands in and so what is refused next.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class FriendsTests : ServerFixture
{
    const string Accept = "player/accept_friend_request", Decline = "player/decline_friend_request", Delete = "player/delete_friend";
    const string Ask = "player/send_friend_request", Invite = "coupon/create_friend_invite_coupon";
    const string Claim = "social/read_message", Final = "player/collect_friends_final_reward";

    InvitationNumbers Invites => Numbers<InvitationNumbers>("invitations");

    [Fact]
    public async Task Each_action_takes_only_the_players_that_it_is_for_and_only_once()
    {
        // The test needs at least three open requests and one suggestion: requests[0] is accepted,
        // requests[1] declined and requests[2] left open, so that deleting or asking a player who
        // still waits can be tried too.
        var (requests, suggested) = (await Ids("friendsRequests"), (await Ids("friendsSuggestions"))[0]);
        var (liked, disliked) = (requests[0], requests[1]);

        Assert.Equal($"{liked}", Pick(await Post(Accept, new { friendUserId = liked }), "friendsListWithInfoDataAfterUpdate.0._id"));
        await Post(Decline, new { friendUserId = disliked });
        await Post(Ask, new { friendUserId = suggested });

        (string, long)[] refused =
        [
            (Accept, liked), (Accept, disliked), (Accept, suggested), (Decline, liked), (Delete, suggested), (Delete, requests[2]),
            (Ask, liked), (Ask, suggested), (Ask, requests[2]), (Ask, Server.ReadPlayer().Id), (Ask, 0),
        ];
        foreach (var (path, id) in refused)
            await AssertRefused(path, new { friendUserId = id });
        Assert.Empty((await Ids("friendsSuggestions")).Intersect([.. requests, suggested]));

        // Within this minute the asked player becomes a friend, so once liked is deleted
        // friendsIds holds suggested alone.
        Clock.Now += TimeSpan.FromMinutes(1);
        await Post(Delete, new { friendUserId = liked });
        Assert.Equal([suggested], await Ids("friendsIds"));
        Assert.Equal(Pick(await Fetch(), "friendsIds.0.name"), Pick(Assert.Single(TakePushes("invite_friend")), "name"));
    }

    [Fact]
    public async Task Many_links_bring_friends_no_faster_and_each_perk_and_the_final_reward_are_paid_once()
    {
        for (var link = 0; link < 3 * Invites.FriendsForFinalReward; link++)
            await Post(Invite);
        Clock.Now += TimeSpan.FromMinutes(Invites.MinutesToJoin);

        var perk = Assert.Single((await Fetch())["perksPrizes"]!.AsArray())!;
        var claim = new { _id = (string?)perk["_id"] };
        await AssertRefused(Final);
        await Post(Claim, claim);
        // With the friend gone a second claim still has to fail, or deleting and claiming again
        // would pay twice.
        await Post(Delete, new { friendUserId = (long)perk["friendData"]!["_id"]! });
        await AssertRefused(Claim, claim);
        Assert.Equal(Pick(perk, "_id"), Pick(Assert.Single(TakePushes()), "readMessagesResult.0._id"));

        Clock.Now += TimeSpan.FromDays(30);
        await Post(Invite);
        await Post(Final);
        Clock.Now += TimeSpan.FromDays(1);
        var data = await Fetch();

        await AssertRefused(Final);
        Assert.Equal(Invites.FriendsForFinalReward - 1, data["perksPrizes"]!.AsArray().Count);
        Assert.Equal("false true", Pick(data, "isFinalRewardAvailableToCollect", "isFinalRewardCollected"));
        // One perk was claimed, so the total is the 50 moves held before plus one perk and the
        // final reward; unclaimed perks add nothing.
        Assert.Equal(50 + Invites.Perk.Amount + Invites.FinalReward.Amount, Server.ReadPlayer().Moves.Total);
    }

    Task<JsonNode> Fetch() => Post("player/get_friends_and_perks");

    async Task<long[]> Ids(string list) => [.. (await Fetch())[list]!.AsArray().Select(friend => (long)friend!["_id"]!)];
}
