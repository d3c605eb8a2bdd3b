/*
 * Plays matches through the move command and checks what the client is told against what the
 * server has stored. Most tests first set the board, moves or shields directly, so that a known
 * move has a known result, and then compare the answer with ReadPlayer. Others cover repeated and
 * refused moves, the schedule on which moves come back, and boards that are set or replaced.
 * Expected amounts are worked out from the loaded tuning where they depend on it.
 */
using System.Text.Json;
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class PlayTests : ServerFixture
{
    const string MovePath = "match_three_game/move";

    /// <summary>
    /// Read from the tuning, so the schedule test still holds when the refill numbers change.
    /// </summary>
    static readonly MovesTuning Refill = Boards.Tuning.Game.Moves;

    [Fact]
    public async Task A_move_is_answered_in_the_clients_terms()
    {
        Server.ChangePlayer(player => player.Board = Boards.Draw("..p./pp.p").ToRows());
        var before = Server.ReadPlayer();

        var answer = await Send(MovePath, MoveRequest(Boards.Move("12-02"), bet: 3));

        // The move's own match is the first feature of the first step. Chips that fall afterwards
        // can match too, so the coins are summed over all steps.
        var features = answer["steps"]!.AsArray().SelectMany(step => step!["gameFeaturesData"]!.AsArray()).ToList();
        var coins = features.Sum(feature => (long)feature!["value"]!);
        // The value is the bet of 3 times 4 chips times the coins per chip. The same cell is row 0
        // in locUI and row 8 in loc, because the two count the rows from opposite ends.
        Assert.Equal(
            $"\"Match4\" \"LineVertical\" \"0102\" [0,2] [8,2] -999 {3 * 4 * Boards.Tuning.Game.Board.CoinsPerChip[FeatureKind.Match4]}",
            Pick(features[0], "gameFeature", "reward", "form", "locUI", "loc", "relatedSymbol", "value"));
        Assert.Equal(
            $"{coins} {before.Coins.Total + coins} 2 {before.Moves.Total - 3} 2 null",
            Pick(answer, "winningsDelta.vexoCoinsDelta", "winnings.vexoCoins", "winnings.vexoCoinsUpdateCount", "winnings.moves",
                "winnings.movesUpdateCount", "tableTopWins"));
        Assert.Equal(Server.ReadPlayer().Board, answer["boardUI"].Deserialize<int[][]>());
        // The client gets the board twice, and "board" has the rows in reverse order.
        Assert.Equal(Enumerable.Reverse(Server.ReadPlayer().Board), answer["board"].Deserialize<int[][]>());
    }

    /// <summary>
    /// Bets of 5 and 50 are refused although 50 moves would cover them, so they fail as bets. The
    /// bet of 3 fails only because 2 moves are left. The last two moves fail by their cells.
    /// </summary>
    [Theory]
    [InlineData("12-02", 0)]
    [InlineData("12-02", -1)]
    [InlineData("12-02", 5)]
    [InlineData("12-02", 3, 2)]
    [InlineData("12-02", 50)]
    [InlineData("00-01", 1)]
    [InlineData("99-99", 1)]
    public async Task A_refused_move_changes_nothing(string move, int bet, int moves = 50)
    {
        Server.ChangePlayer(player =>
        {
            player.Board = Boards.Draw("..p/pp.").ToRows();
            player.Moves.Set(moves);
        });
        var before = JsonSerializer.Serialize(Server.ReadPlayer());

        Assert.NotNull((await Send(MovePath, MoveRequest(Boards.Move(move), bet)))["error"]);
        Assert.Equal(before, JsonSerializer.Serialize(Server.ReadPlayer()));
    }

    [Fact]
    public async Task Copies_of_a_move_are_played_once_even_across_a_restart()
    {
        var bombs = Boards.Draw("o").ToRows();
        Server.ChangePlayer(player => player.Board = bombs);
        var request = MoveRequest(Boards.Move("00-00"));
        var refused = MoveRequest(Boards.Move("00-00"), bet: 100);
        // The refused request goes first, so that its copy can be tried again at the end.
        await Send(MovePath, refused);

        var copies = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Send(MovePath, request)));
        await Restart();
        // The board and plenty of moves are put back, so a late copy would be playable and would
        // cost moves if it weren't recognised.
        Server.ChangePlayer(player =>
        {
            player.Board = bombs;
            player.Moves.Set(500);
        });
        var late = await Send(MovePath, request);

        Assert.Single(copies.Append(late).Select(answer => answer.ToJsonString()).Distinct());
        // A refusal is repeated as well, even though 500 moves would now cover the bet of 100.
        Assert.NotNull((await Send(MovePath, refused))["error"]);
        Assert.Equal(500, Server.ReadPlayer().Moves.Total);
    }

    // The player has one move left, and room for one more shield.
    [Theory]
    [InlineData(Symbol.Shield, "shield", """{"shield":3,"shieldsConvertedToMoves":2}""", "2 1 2", "2 3 0 0 false")]
    [InlineData(Symbol.FreeMove, "freeMove", """{"freeMove":3}""", "0 0 0", "3 2 0 0 false")]
    [InlineData(Symbol.Claw, "claw", """{"claw":3}""", "0 0 0", "0 2 1 0 true")]
    [InlineData(Symbol.Attack, "attack", """{"attack":3}""", "0 0 0", "0 2 0 3 true")]
    public async Task A_pack_beside_a_match_is_collected(Symbol kind, string name, string wins, string gains, string totals)
    {
        // The match spends the only move. Of 3 shields, one fits under the maximum and two become
        // moves: 1 - 1 + 2 = 2 moves and 3 shields. Three free moves give 1 - 1 + 3 = 3, yet
        // movesDelta stays 0 for them. A claw pack adds one claw whatever its amount, while an
        // attack pack adds 3.
        Server.ChangePlayer(player =>
        {
            player.Moves.Set(1);
            player.Shields.Set(2);
            player.MaxShields = 3;
        });

        var answer = await PlayMatch(pack: Chip.Pack(kind, 3));

        var won = answer["tableTopWins"]!.AsObject().Where(win => (int)win.Value! != 0).ToDictionary();
        // Index 0 is the match itself, and the pack it collects follows.
        var record = answer["steps"]![0]!["gameFeaturesData"]![1];
        Assert.Equal($"\"{name}\" \"{name}\" \"0000\"", Pick(record, "gameFeature", "reward", "form"));
        Assert.Equal(wins, JsonSerializer.Serialize(won));
        Assert.Equal(gains, Pick(answer, "winningsDelta.movesDelta", "winningsDelta.shieldsDelta", "shieldsConvertedToMoves"));
        Assert.Equal(totals, Pick(answer, "winnings.moves", "winnings.shields", "winnings.claw", "winnings.attack", "isOutOfMoves"));
    }

    /// <summary>
    /// At 0.999 of an interval the refill is already paid, and the next is due at 2, so a client
    /// slightly ahead isn't turned away. When the clock goes back 1000 intervals, nothing is paid
    /// and the next refill is due one interval after the new time, at -999.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0, 1)]
    [InlineData(0.999, 1, 2)]
    [InlineData(3.5, 3, 4)]
    [InlineData(-1000, 0, -999)]
    public async Task Moves_come_back_on_schedule(double intervalsPassed, int refills, int nextAfterIntervals)
    {
        var (start, interval) = (Clock.Now, TimeSpan.FromMinutes(Refill.MinutesPerRefill));
        // The match uses up this one move, so afterwards the total equals the gain. The second
        // request must gain nothing more.
        Server.ChangePlayer(player => player.Moves.Set(1));
        await PlayMatch();
        Clock.Now += interval * intervalsPassed;

        var first = await Post("match_three_game/update_moves");
        var second = await Post("match_three_game/update_moves");

        var gain = refills * Refill.MovesPerRefill;
        Assert.Equal($"{gain} {gain} 0 {gain}", $"{Pick(first, "movesDelta", "moves")} {Pick(second, "movesDelta", "moves")}");
        Assert.Equal($"\"{start + interval * nextAfterIntervals:s}Z\"", Pick(second, "dateToCollectNextTime"));
    }

    [Fact]
    public async Task A_long_absence_fills_the_moves_and_no_more()
    {
        await PlayMatch(bet: 3);
        Clock.Now += TimeSpan.FromDays(400);

        var user = await LogIn();

        // With the moves full there is nothing left to wait for, so the next date is null.
        Assert.Equal($"{user["maxMoves"]} null", Pick(user, "winnings.moves", "collectMovesResult.dateToCollectNextTime"));
    }

    [Fact]
    public async Task Only_a_developer_sets_a_board_and_only_a_playable_one()
    {
        var rows = Boards.Draw("o").ToRows();
        // The command takes the rows in the order of "board", the reverse of the stored one.
        var request = new { board = Enumerable.Reverse(rows) };
        Assert.NotNull((await Post("match_three_game/set_board", request))["error"]);
        Assert.NotNull((await Post("match_three_game/reset_board"))["error"]);
        Server.ChangePlayer(player => player.IsDev = true);

        await Post("match_three_game/set_board", request);

        // Among these are a board without rows, one with a row missing and one with a chip of an
        // unknown number. The stored board must survive all of them.
        int[][][] unplayable = [[], rows[1..], Boards.Draw("").ToRows(), Boards.Draw("o#", new Chip(13)).ToRows()];
        foreach (var board in unplayable)
            Assert.NotNull((await Post("match_three_game/set_board", new { board }))["error"]);
        Assert.Equal(rows, Server.ReadPlayer().Board);
    }

    [Fact]
    public async Task A_board_of_another_size_is_replaced_once()
    {
        Server.ChangePlayer(player => player.Board = [[1, 2], [8, 3]]);

        var answer = await Post("match_three_game/get_board");

        Assert.Equal(Boards.Tuning.Rules.Rows, answer["boardUI"]!.AsArray().Count);
        // An equal second answer shows that the new board was stored and isn't drawn again on each
        // request.
        Assert.Equal(answer.ToJsonString(), (await Post("match_three_game/get_board")).ToJsonString());
    }
}
