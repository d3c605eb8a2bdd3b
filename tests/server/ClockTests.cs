/*
 * Checks that a server clock which ran a year ahead and was then put right leaves no player
 * waiting longer than a wait's usual length. The waits sit in one table, where each entry holds
 * its length in hours, an action that begins it and a check on the server or on the next login's
 * user record. A single theory runs once per entry and moves the shared Clock forward, back and
 * forward again, with a login after each move. The small helpers below build the table's actions
 * and read stored states.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class ClockTests : ServerFixture
{
    static readonly object Occasion = new { saleTrigger = nameof(SaleTrigger.OutOfMovesPopups) };

    // For each wait: its usual length in hours, how it begins, and how the next login shows that it is over.
    static readonly Dictionary<string, (double Hours, Action<GameServer> Begin, Func<GameServer, JsonNode, bool> IsOver)> Waits = new()
    {
        ["moves"] = (0.05, server => server.ChangePlayer(player => player.Moves.Set(0)),
            (server, _) => server.ReadPlayer().Moves.Total >= 10),
        ["boost"] = (1, server => server.PushReward(Gift.CoinFrenzo, 60), (_, user) => user["coinFrenzo"] is null),
        ["treat"] = (24, Asks("retention/collect_rewards"), (_, user) => Is(user["isRetentionAvailableToCollect"])),
        ["party"] = (0.5, Asks("party_time/collect_party_time_prize", new { collectIndex = 0 }),
            (_, user) => user["partyTimeNextCollectDate"] is null),
        ["wake-up"] = (8, PlayWakeUp, (_, user) => user["tumboNextDate"] is null),
        ["wheel"] = (20, Asks("rainbow_wheel/spin_wheel"), (_, user) => Is(user["rainbowWheelLoginData"]!["isAvailable"])),
        ["free gift"] = (4, Asks("vexo_store/collect_free_prizes", new { freePrizeId = 1 }),
            (_, user) => user["availableFreePrizeCollectAgainDate"] is null),
        ["sale"] = (4, ForgetTheWheel + Asks("popup/get_sales", Occasion) + Asks("popup/get_sales", Occasion),
            (server, _) => server.Ask("popup/get_sales", Occasion)["salesData"]!.AsArray().Count == 1),
        ["endless sale"] = (72, Asks("popup/collect_endless_stage", new { endlessSalesId = "treasure" }),
            (server, _) => StateOf<EndlessSaleState>(server).Stage == 0),
        ["missions"] = (24, Asks("challenges/get_current_bar_task"), (server, _) => StateOf<MissionState>(server).Period!.Number == 2),
        ["challenges"] = (24, _ => { }, (server, _) => StateOf<ChallengeState>(server).Period!.Number == 2),
        ["tournament"] = (72, _ => { }, (server, _) => StateOf<TournamentState>(server).Period!.Number == 2),
        ["dig"] = (72, _ => { }, (server, _) => StateOf<DigState>(server).Period!.Number == 2),
        ["captains' raids"] = (7, Asks("village/get_history"), (_, user) => !Is(user["isUserHistoryEmpty"])),
        ["friend request"] = (8, server => server.ChangePlayer(player => player.State<FriendsState>().Requests.Clear()),
            (server, _) => StateOf<FriendsState>(server).Requests.Count == 1),
        ["answer to a request"] = (0.01, AskForFriendship, (server, _) => StateOf<FriendsState>(server).Friends.Count == 1),
        ["invited friend"] = (0.17, Asks("coupon/create_friend_invite_coupon"),
            (server, _) => StateOf<FriendsState>(server).Invited.Count == 1),
        ["captains' progress"] = (1, server => server.Run(call => call.Player.Created = call.Now), (server, _) => IsSomeTimeOld(server)),
        ["offer to sign in"] = (72, _ => { }, (_, user) => Pick(user, "popupsFlowSettings.loginPopups").Contains("ConnectToFacebook")),
    };

    /// <summary>
    /// The keys become the test cases, so a new entry in the table is tested without any further
    /// change.
    /// </summary>
    public static TheoryData<string> Names => [.. Waits.Keys];

    /// <summary>
    /// The entry for captains' raids is over once the player's history is no longer empty, so raids
    /// have to happen in this class.
    /// </summary>
    protected override bool HasRaids => true;

    [Theory]
    [MemberData(nameof(Names))]
    public async Task After_a_clock_that_ran_a_year_ahead_nobody_waits_longer_than_usual(string wait)
    {
        // Take the wait for moves, 0.05 hours or 3 minutes. It begins at T plus 365 days, and the
        // clock then returns to T. A stored time left as it was would still lie a year ahead at T
        // plus 3 minutes, and the last assertion would fail.
        var (hours, begin, isOver) = Waits[wait];
        Server.ChangePlayer(player => player.Level = 8);
        Clock.Now += TimeSpan.FromDays(365);
        await LogIn();
        begin(Server);
        Assert.False(isOver(Server, await LogIn()));

        Clock.Now -= TimeSpan.FromDays(365);
        // The wait must not count as over just because the clock went back, so neither ending it
        // early nor stretching it passes.
        Assert.False(isOver(Server, await LogIn()));

        Clock.Now += TimeSpan.FromHours(hours);
        Assert.True(isOver(Server, await LogIn()));
    }

    static T StateOf<T>(GameServer server) where T : class => server.ReadPlayer().State<T>();

    /// <summary>
    /// A missing field makes the cast throw, so it can't pass for false.
    /// </summary>
    static bool Is(JsonNode? flag) => (bool)flag!;

    /// <summary>
    /// The entry sets Created to the advanced time. Unless that time is pulled back along with the
    /// clock, it stays later than Now and this returns false.
    /// </summary>
    static bool IsSomeTimeOld(GameServer server)
    {
        var isOld = false;
        server.Run(call => isOld = call.Player.Created < call.Now);
        return isOld;
    }

    /// <summary>
    /// Returns an action that sends nothing until it is invoked. It asserts that there is no error,
    /// so a refused beginning fails there and not later as a wait that never ends.
    /// </summary>
    static Action<GameServer> Asks(string path, object? fields = null) => server => Assert.Null(server.Ask(path, fields)["error"]);

    // The login has offered the wheel, which keeps sales away for a while.
    static void ForgetTheWheel(GameServer server) => server.ChangePlayer(player => player.State<SalesState>().LastOffer = default);

    static void AskForFriendship(GameServer server)
    {
        // The id comes from the server's own suggestions, since only a player it knows can answer
        // the request.
        var stranger = server.Ask("player/get_friends_and_perks")["friendsSuggestions"]![0]!["_id"]!;
        Asks("player/send_friend_request", new { friendUserId = (long)stranger })(server);
    }

    static void PlayWakeUp(GameServer server)
    {
        // The order counts: the friends are set first, then come two clicks with the same index,
        // and the rewards are collected last.
        server.ChangePlayer(player => player.State<FriendsState>().Friends = [101, 102, 103]);
        for (var stop = 0; stop < 2; stop++)
            Asks("tumbo/click_tumbo", new { clickIndex = 0 })(server);
        Asks("tumbo/collect_tumbo_rewards")(server);
    }
}
