/*
 * Walks the tutorial as a stage number in TutorialState, which moves on through client reports and
 * guided swaps and becomes 0 when the tutorial is finished or skipped. At puts the player at a
 * stage, optionally with a lesson's board; the tests then post a report, a swap, a skip or a login
 * and read Stage back. Swaps and boards come from the tutorial numbers, so the expected coins
 * depend on those.
 */
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class TutorialTests : ServerFixture
{
    const string MovePath = "match_three_game/move";

    int Stage => State<TutorialState>().Stage;

    [Fact]
    public async Task Only_a_player_who_is_new_gets_the_tutorial()
    {
        var veteran = Server.ReadPlayer();
        // The option is switched on with a saved player already there, who must get no tutorial
        // and keep moves and coins, while the new login starts at stage 1 with 10 moves.
        await Restart(options => options with { NewPlayersGetTutorial = true });

        var user = await LogIn();
        Assert.Empty(user["tutorialForUI"]!.AsArray());
        Assert.Equal($"{veteran.Moves.Total} {veteran.Coins.Total}", Pick(user, "winnings.moves", "winnings.vexoCoins"));
        await AssertRefused("player/skip_tutorial");

        Assert.Equal("1 21 10", Pick(await LogIn("new"), "tutorialForUI.0.stage", "tutorialForUI.0.maxStages", "winnings.moves"));
    }

    /// <summary>
    /// Rows are stage, reported stage and result. 11 to 12 is taken and 20 to 21 ends the tutorial,
    /// giving 0; a jump (1 to 21), a step back (9 to 4) and steps such as 6 to 7 leave the stage
    /// alone, yet the answer still says isSuccess.
    /// </summary>
    [Theory]
    [InlineData(11, 12, 12)]
    [InlineData(20, 21, 0)]
    [InlineData(1, 2, 1)]
    [InlineData(1, 21, 1)]
    [InlineData(6, 7, 6)]
    [InlineData(12, 13, 12)]
    [InlineData(9, 4, 9)]
    public async Task The_clients_word_counts_only_where_no_deed_can(int stage, int word, int expected)
    {
        At(stage);

        var answer = await Post("player/update_tutorial", new { updateTutorial = new[] { new { name = "ftue", stage = word } } });

        Assert.Equal((true, expected), ((bool)answer["isSuccess"]!, Stage));
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(100_000, 2)]
    public async Task The_village_lets_nobody_go_who_can_still_build(long coins, int expected)
    {
        Server.ChangePlayer(player => player.Coins.Set(coins));
        At(2);
        await Post("player/update_tutorial", new { updateTutorial = new[] { new { name = "ftue", stage = 3 } } });
        Assert.Equal(expected, Stage);

        // The same rule holds at login: with 100,000 coins a player already at stage 3 is sent
        // back to 2, with none they stay.
        At(3);
        Assert.Equal($"{expected}", Pick(await LogIn(), "tutorialForUI.0.stage"));
    }

    [Theory]
    [InlineData(1, "4:300 5:300", "1 0 0")]
    [InlineData(8, "8:300 9:300", "0 1 1")]
    [InlineData(13, "13:600 14:1350 15:1000 16:1350 17:1000 18:3200", "0 0 0")]
    public async Task The_guided_swaps_follow_from_each_other_and_earn_what_their_slides_say(int board, string coins, string packs)
    {
        // Board 1 serves the swap of stage 4, so first is 4 there. The board is placed once and
        // each swap is played on what the previous one left, so changing a swap can break those
        // after it.
        var first = Math.Max(board, 4);
        At(first, board);
        List<string> earned = [];
        JsonNode answer = new JsonObject();
        foreach (var swap in Numbers<TutorialNumbers>("tutorial").Swaps.Where(swap => swap.Stage >= first).Take(coins.Split(' ').Length))
        {
            var (from, to) = swap.ToScript().Swap;
            Assert.InRange(PacksBeside(swap.ToCells()[1..]), 0, 1);
            // The swap is sent in the reverse direction of the script and must count all the same.
            // Stage has then gone up by one, so Stage - 1 names the stage just played.
            answer = await Send(MovePath, MoveRequest(new Move(to, from)));
            earned.Add($"{Stage - 1}:{answer["winningsDelta"]!["vexoCoinsDelta"]}");
        }

        Assert.Equal((coins, packs), (string.Join(' ', earned), Pick(answer, "winnings.attack", "winnings.shields", "winnings.steal")));
    }

    [Fact]
    public async Task A_lesson_goes_on_from_whatever_board_an_older_version_has_left()
    {
        List<string> earned = [];
        foreach (var swap in Numbers<TutorialNumbers>("tutorial").Swaps)
        {
            // Stages below 13 get the board of 13 and the others board 1, so the board does not
            // fit the lesson and the login has to put that right before the swap.
            At(swap.Stage, board: swap.Stage < 13 ? 13 : 1);
            await LogIn();
            earned.Add($"{(await Send(MovePath, MoveRequest(swap.ToScript().Swap)))["winningsDelta"]?["vexoCoinsDelta"]}");
        }

        Assert.Equal("300 300 300 300 600 1350 1000 1350 1000 3200", string.Join(' ', earned));
    }

    [Fact]
    public async Task Nothing_out_of_turn_is_taken()
    {
        var swap = Numbers<TutorialNumbers>("tutorial").Swaps[0].ToScript().Swap;
        At(3, board: 1);
        Assert.NotNull((await Send(MovePath, MoveRequest(swap)))["error"]);
        await AssertRefused("player/remove_tutorial");

        At(4, board: 1);
        // This move is legal but starts in a row with a higher number than the guided one, so the
        // refusal comes from the script and not from the matching rules.
        var other = Board.FromRows(Server.ReadPlayer().Board).LegalMoves().First(move => move.From.Row > swap.From.Row);
        Assert.NotNull((await Send(MovePath, MoveRequest(other)))["error"]);
        Assert.Equal(4, Stage);
    }

    /// <summary>
    /// Coins are raised to 30,000 but not lowered: 500 becomes 30,000 and 90,000 stays.
    /// </summary>
    [Theory]
    [InlineData(1, 500, 30_000)]
    [InlineData(6, 90_000, 90_000)]
    public async Task A_skip_finishes_the_first_island_once_and_takes_nothing_but_waiting_raids(int stage, long coins, long expected)
    {
        At(stage);
        Server.ChangePlayer(player =>
        {
            player.Coins.Set(coins);
            player.Attacks = 1;
        });

        Assert.Equal($"2 25 {expected}", Pick(await Post("player/skip_tutorial"), "userLevel", "stars", "vexoCoins"));
        Assert.Equal((0, 0), (Stage, Server.ReadPlayer().Attacks));
        await AssertRefused("player/skip_tutorial");
        Assert.True((bool?)(await Post("player/remove_tutorial"))["isSuccess"]);
    }

    [Theory]
    [InlineData(11)]
    [InlineData(12)]
    public async Task Nobody_keeps_the_stolen_treasure_and_is_given_the_island_too(int stage)
    {
        At(stage);

        await AssertRefused("player/skip_tutorial");
    }

    // A move opens only one card pack, so a guided swap must not make a match beside two packs.
    int PacksBeside(Cell[] line)
    {
        var board = Board.FromRows(Server.ReadPlayer().Board);
        // Distance 1 counts straight neighbours and leaves out diagonals, which are 2 away; a pack
        // touching several cells of the line counts once.
        return Enumerable.Range(0, board.Size).Select(board.CellAt).Count(cell => board[cell].IsPack
            && line.Any(matched => Math.Abs(matched.Row - cell.Row) + Math.Abs(matched.Column - cell.Column) == 1));
    }

    /// <summary>
    /// Without a board, or with a stage that has none, Array.Find gives null and the player's board
    /// is kept.
    /// </summary>
    void At(int stage, int? board = null) => Server.ChangePlayer(player =>
    {
        player.State<TutorialState>().Stage = stage;
        player.Board = Array.Find(Numbers<TutorialNumbers>("tutorial").Boards, each => each.Stage == board)?.ToRows() ?? player.Board;
    });
}
