/*
 * Exercises the ground that features share: requests that roll back, answers that are stored for
 * repeats, saved states that can't be read, and the checks on the content files. The tests drive a
 * real server through HTTP or Server.Run, then compare the player, the database or the reported
 * failures. Several of them damage a state with StoreState, which writes straight into the
 * server's database, and then show that login and matches still work. Tests that change content
 * files restart the server or call NumberCheck directly, because the files must be read anew.
 */
using System.Net;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Gemtide.Server.Tests;

/// <summary>Tests what every feature relies on, such as refusals and stored states.</summary>
public sealed class FeatureTests : ServerFixture
{
    [Fact]
    public async Task A_refusal_takes_back_grants_pushes_and_rows()
    {
        await Connect();
        // The whole player is compared as text, so any field that a refused call leaves changed is
        // noticed.
        var before = JsonSerializer.Serialize(Server.ReadPlayer());

        // The grant, its push and the log row are all made before Require throws, so each of them
        // has something to take back.
        Assert.Throws<Refusal>(() => Server.Run(call =>
        {
            call.Grant(new Prize(Gift.Coins, 5), null, Delivery.Pushed);
            call.Database.Execute("INSERT INTO log (time, level, message, trace) VALUES ('', 0, '', '')");
            call.Require(false, "No.");
        }));
        // A gift that isn't supported must leave no trace either, as the comparisons below come
        // after both failures.
        Assert.Throws<NotSupportedException>(() => Server.PushReward((Gift)3, 1));

        Assert.Equal(before, JsonSerializer.Serialize(Server.ReadPlayer()));
        Assert.Empty(Server.RemoteLog);
        Assert.Equal(0, Server.PushesSent);
    }

    [Fact]
    public async Task A_stored_answer_outlasts_a_jump_of_the_clock_and_expires_with_later_requests()
    {
        // The same request object is sent three times, which is what makes the later ones copies
        // of the first.
        var request = Request();
        var first = await Send("login/finish_login", request);
        // An answer worked out anew would show 7 coins, so an equal answer can only be the stored
        // one.
        Server.ChangePlayer(player => player.Coins.Set(7));

        Clock.Now += TimeSpan.FromDays(2);
        Assert.Equal(first.ToJsonString(), (await Send("login/finish_login", request)).ToJsonString());
        // Each request has its own tse and so counts as a new one. It takes such later requests,
        // not the two days, to push the stored answer out.
        for (var tse = 1; tse <= 400; tse++)
            Server.Ask("match_three_game/update_moves", new { tse });
        Assert.NotEqual(Pick(first, "user.winnings"), Pick(await Send("login/finish_login", request), "user.winnings"));
    }

    /// <summary>
    /// The first case fails by its version number, the second by a text in hasMovedSinceLogin at
    /// version 1.
    /// </summary>
    [Theory]
    [InlineData(2, "{}")]
    [InlineData(1, """{"hasMovedSinceLogin":"perhaps"}""")]
    public async Task State_that_cannot_be_read_is_kept_and_the_game_goes_on_without_its_feature(int version, string state)
    {
        StoreState("claw", version, state);

        await LogIn();
        Assert.Null((await PlayMatch())["error"]);
        await AssertRefused("match_three_game/collect_claw");

        // The login and the match have saved the player since, yet the unreadable state must still
        // be there with the same version and the same raw text.
        var kept = Server.ReadPlayer().Features["claw"];
        Assert.Equal((version, state), (kept.Version, kept.State.GetRawText()));
        // Single also shows that the failure is reported once, though a login, a match and a
        // refused request came across it.
        Assert.Contains("claw", Assert.Single(Failures).Message);
        Failures.Clear();
    }

    [Fact]
    public async Task A_feature_that_leans_on_an_unreadable_state_locks_nobody_out()
    {
        // Without EditContent the content is used as it is, so features meet the damaged village
        // under the game's own numbers.
        await Restart(options => options with { EditContent = null });
        StoreState("village", 99, "{}");
        Clock.Now += TimeSpan.FromDays(5);

        Assert.NotNull(await LogIn());
        Assert.Null((await PlayMatch())["error"]);
        await AssertRefused("village/get_village_data");
        Failures.Clear();
    }

    [Fact]
    public async Task Damaged_sales_take_neither_the_wheel_nor_the_endless_sale_along()
    {
        Server.ChangePlayer(player => player.Level = 2);
        StoreState("sales", 99, "{}");

        var user = await LogIn();

        Assert.Equal("true", Pick(user, "rainbowWheelLoginData.isAvailable"));
        // The id is taken from the login's answer, so this also fails if the login leaves the
        // endless sale out.
        Assert.Null((await Post("popup/get_endless_sale", new { endlessSalesId = (string?)user["endlessSales"]![0]!["id"] }))["error"]);
        Failures.Clear();
    }

    [Fact]
    public async Task A_report_that_overtakes_the_login_brings_no_news_to_the_loading_game()
    {
        Server.ChangePlayer(player => player.Level = 5);
        await LogIn();
        Clock.Now += TimeSpan.FromDays(5);

        // The report arrives between the two halves of a login. Whatever five days have brought
        // must not be queued for a game that is still loading.
        await Post("login/login_as_guest", new { mobileGuest = new { uid = Device } });
        await Post("player/client_events");
        await Post("login/finish_login");
        Assert.Empty(Server.ReadPlayer().Outbox);

        // The same gap and the same report after a finished login do fill the outbox, which proves
        // that the empty one above was no accident.
        Clock.Now += TimeSpan.FromDays(5);
        await Post("player/client_events");
        Assert.NotEmpty(Server.ReadPlayer().Outbox);
    }

    [Fact]
    public void Older_state_is_upgraded_version_by_version()
    {
        // The upgrade step runs once for each version below 3. It starts with one entry, so from1
        // becomes 1. Now there are two entries, so from2 becomes 2. A skipped or swapped step
        // would change these numbers.
        var kind = new StateKind(null!, "any", typeof(Dictionary<string, int>), null!, 3,
            (state, from) => state[$"from{from}"] = state.Count);

        var state = kind.Read(new StoredState(1, JsonElement.Parse("""{"kept":5}""")));

        Assert.Equal("""{"kept":5,"from1":1,"from2":2}""", JsonSerializer.Serialize(state));
    }

    [Fact]
    public async Task A_features_file_adds_to_the_records_of_the_client()
    {
        // The file has to be there before the restart, since it is at the start that content is
        // read.
        WriteContent("server/zebra.json", """
            { "user": { "popupsFlowSettings": { "outOfCoinsPopups": ["Zebra"] }, "enableBySwitch": { "zebra": true } } }
            """);
        await Restart();

        var user = await LogIn();

        Assert.Contains("OutOfCoins", Pick(user, "popupsFlowSettings.outOfCoinsPopups"));
        // Zebra comes after the list's existing entries instead of replacing them, and a
        // neighbouring switch that the file doesn't mention keeps its value.
        Assert.EndsWith("\"Zebra\"] true false", Pick(user, "popupsFlowSettings.outOfCoinsPopups", "enableBySwitch.zebra",
            "enableBySwitch.smartlookRecord"));
    }

    [Theory]
    [InlineData("\"Match3\"", "\"Mach3\"", "board.coinsPerChip.Mach3")]
    [InlineData("\"Match3\": 100,", "", "board.coinsPerChip.Match3")]
    [InlineData("\"minutesPerRefill\"", "\"minutes\"", "moves.minutes")]
    [InlineData("\"clawPrizes\": [", "\"clawPrizes\": [{ \"gift\": \"Claw\", \"amount\": 1 },", "clawPrizes[0].gift")]
    [InlineData("\"clawPrizes\": [", "\"clawPrizes\": [{ \"gift\": \"Coins\", \"amount\": 0 },", "clawPrizes[0]: the amount")]
    [InlineData("\"Bomb\": 1,", "\"Bomb\": 9,", "featureLevels.Bomb")]
    public void A_mistake_in_the_numbers_is_found_with_its_file_and_entry(string right, string wrong, string entry)
    {
        // Missing pictures don't count, because this test's content folder has none.
        List<string> Mistakes() => [.. NumberCheck.Run(ContentFolder).Where(mistake => !mistake.Contains("picture"))];
        // The untouched numbers must be free of mistakes first, so that the single one found below
        // comes from the replacement.
        Assert.Empty(Mistakes());

        // If the text to replace no longer occurs in game.json, nothing changes and Single fails.
        // The cases therefore have to follow the wording and spacing of that file.
        WriteContent("server/game.json", File.ReadAllText($"{ContentFolder}/server/game.json").Replace(right, wrong));

        Assert.StartsWith($"server/game.json: {entry}", Assert.Single(Mistakes()));
    }

    [Theory]
    [InlineData("columns", 8, "server/tutorial.json: boards[0]")]
    [InlineData("colors", 4, "server/missions.json: rounds[0][4]")]
    public void What_no_longer_fits_a_changed_board_is_found(string entry, int number, string mistake)
    {
        // The callback edits the numbers as they are read, so no file is written. One changed
        // number can upset several files, hence Contains and not Single.
        var mistakes = NumberCheck.Run(ContentFolder, (file, numbers) =>
        {
            if (file == "board")
                numbers[entry] = number;
        });

        Assert.Contains(mistakes, found => found.StartsWith(mistake));
    }

    [Fact]
    public async Task Pictures_are_served_by_name_and_nothing_else_is()
    {
        WriteContent("server/pictures/dig/icon.png", "picture");
        // This picture exists just outside the served folder, so the 404 below is a refusal.
        WriteContent("server/outside.png", "secret");
        var address = "";
        Server.Run(call => address = call.Picture("dig/icon"));

        var answer = await Http.GetAsync(address);

        Assert.Equal("image/png picture", $"{answer.Content.Headers.ContentType} {await answer.Content.ReadAsStringAsync()}");
        Assert.Equal(HttpStatusCode.NotFound, (await Http.GetAsync($"{Server.Address}pictures/..%2Foutside.png")).StatusCode);
    }

    [Fact]
    public async Task The_captains_stay_who_they_are_and_their_stars_grow()
    {
        var first = Captains();
        await Restart();
        Assert.Equal(first, Captains());
        // At least one captain has to start at the lowest level, so not everybody is at the top
        // from the beginning.
        Assert.Contains(first, captain => captain.Level == 1);

        Clock.Now += TimeSpan.FromDays(40);

        Assert.All(first.Zip(Captains()), pair =>
        {
            // Level and stars are set back to their first values, so this compares everything
            // else. Stars must have grown strictly, while a level may stay the same but never fall
            // or pass the number of islands.
            Assert.Equal(pair.First, pair.Second with { Level = pair.First.Level, Stars = pair.First.Stars });
            Assert.True(pair.Second.Stars > pair.First.Stars);
            Assert.InRange(pair.Second.Level, pair.First.Level, Boards.Tuning.Game.Islands);
        });

        IReadOnlyList<Captain> Captains()
        {
            IReadOnlyList<Captain> captains = [];
            Server.Run(call => captains = call.Captains);
            return captains;
        }
    }

    /// <summary>
    /// Replaces one feature's state in every stored player, behind the server's back. Pooling is
    /// off so that the file is released on return. The json call stores an object and not a string.
    /// The text is placed between single quotes in the SQL, so it must not contain any.
    /// </summary>
    void StoreState(string name, int version, string state)
    {
        using var database = new SqliteConnection($"Data Source={DataFolder}/server.db;Pooling=false");
        database.Open();
        var stored = $$"""{"version":{{version}},"state":{{state}}}""";
        new SqliteCommand($"UPDATE players SET state = json_set(state, '$.features.{name}', json('{stored}'))", database).ExecuteNonQuery();
    }
}
