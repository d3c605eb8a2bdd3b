/*
 * Checks what the player's gestures do to the board and which moves reach the server. The tests
 * draw a small board, swap, tap or drag on it, and compare the requests that Sent reads back from
 * the network with the expected cells, type and bet. Several stop in the middle of a swap or hold
 * back moves and answers, because the rules on locking, counting and swapping back show only
 * there. The last two look at hints and at the local search for moves.
 */
using Vexo.Play;
using Vexo.UI;
using ZMatchThree.Core;
using Zentro;
using static Vexo.Play.MatchData;

namespace Gemtide.Play.Tests;

public sealed class SwapTests
{
    static readonly int2 Above = new(2, 1);
    static readonly int2 Gap = new(2, 0);
    /// <summary>
    /// The last string is row 0. Swapping Above, the r at (2, 1), with Gap below it completes the
    /// line of three r in the bottom row.
    /// </summary>
    static readonly string[] OneLine = ["..r...S", "rr....."];

    [Fact]
    public void A_chip_follows_the_finger_and_only_a_swap_that_makes_a_line_is_sent() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard(OneLine);
        game.Pass(0.5f);
        var chip = ChipAt(game, Above);
        var (start, down) = (game.PixelOf(Above), game.PixelOf(Gap) - game.PixelOf(Above));

        // The finger touches the chip near its corner. If the drag were measured from the chip's centre, it would already be a swap.
        var grip = start + 0.42f * new Vector2(down.Y, down.Y);
        game.Press(grip);
        // Against the direction of down, so the chip rises by 0.3 of a cell, too little for a
        // swap.
        game.Move(grip - 0.3f * down);
        Assert.Equal(0.3f * Slot.Offset, chip.localPosition.Y, 0.01f);
        game.Picture("swap-held");
        game.Move(grip);
        game.Release();
        // Letting go where the drag began must put the chip back exactly, without a rest of the
        // offset.
        Assert.Equal(Vector2.Zero, chip.localPosition);

        (int2 From, int2 To)[] refused = [(Above, new(3, 1)), (new(6, 1), new(5, 1)), (new(6, 0), new(6, 1)), (new(0, 0), new(-1, 0))];
        // In turn: a swap that makes no line, two swaps that involve the S at (6, 1), and one that
        // leads off the board. None of them may cost a request.
        foreach (var (from, to) in refused)
        {
            game.Swap(from, to);
            game.Pass(1);
            new Robot(game).AssertAgreement();
        }
        Assert.Empty(Sent(game));

        // The board moves away under the finger, because the window is resized.
        game.Press(start);
        game.Resize(1920, 1080);
        game.Release();
        Assert.True(game.Gameplay.IsReadyForMove);
        game.Resize(1080, 1920);

        game.Swap(Above, Gap);
        game.Pass(0.05f);
        game.Picture("swap-gliding");
        // The request must go out soon after the swap, not only when the matching is over.
        game.Until(() => Sent(game).Count > 0, 0.25f);
        game.Pass(0.3f);
        game.Picture("swap-matching");
        new Robot(game).AssertAgreement();
        Assert.Equal([(Above, Gap, MoveType.BoardBestMove, 1)], Sent(game));
    });

    [Fact]
    public void Taps_select_swap_and_set_off_and_no_gesture_works_during_a_running_move() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var robot = new Robot(game);
        var bomb = new int2(6, 8);
        // One row, six empty ones and the two of OneLine make nine, which puts the o into the top
        // row at (6, 8).
        string[] board = ["......o", "", "", "", "", "", "", .. OneLine];
        game.SetBoard(board);

        // The two cells are not neighbours, so the second tap doesn't swap but moves the selection
        // to Above. The tap on Gap further down is next to it and does swap.
        game.Swap(new int2(4, 4), Above, Gesture.Taps);
        Assert.Same(ChipAt(game, Above), game.Gameplay.selectedChip);
        game.Pass(0.3f);
        game.Picture("swap-selected");
        game.Tap(game.PixelOf(Gap));
        // Tries a swap, an activation and the best move button in every frame until the move is
        // over. Had one of them worked, the list of sent moves at the end would be longer.
        while (!game.Gameplay.IsReadyForMove)
        {
            game.Gameplay.SwapByPlayer(game.Field.slots.all[bomb], Side.Left);
            game.Gameplay.Activate(BombActivationType.DoubleTap, null, game.Field.slots.all[bomb]).Run(game.Field.coroutine);
            MatchManager.Instance.OnBestMoveButtonClicked();
            game.Step();
        }
        robot.AssertAgreement();

        game.SetBoard(board);
        // The same cell as start and goal sets off the special where it stands, and it is sent in
        // that form.
        game.PlayMove(bomb, bomb);
        game.SetBoard(OneLine);
        DataLayer.Instance.UpdateCurrentBetValue(3);
        MatchManager.Instance.OnBestMoveButtonClicked();
        // The second press comes before any time has passed and must be ignored: only one move
        // with the bet of 3 is expected.
        MatchManager.Instance.OnBestMoveButtonClicked();
        robot.AssertAgreement();

        Assert.Equal(
            [(Above, Gap, MoveType.Board, 1), (bomb, bomb, MoveType.Board, 1), (Gap, Above, MoveType.Match, 3)], Sent(game));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_special_swaps_back_if_the_board_is_locked_during_the_swap() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr*");
        var before = game.ShownBoard();

        game.Swap(new int2(2, 1), new int2(2, 0));
        // Locks the board only after the swap has begun, since a lock set earlier would stop the
        // gesture itself.
        game.Gameplay.allowInteraction = false;
        game.Pass(2);

        Assert.Equal(before, game.ShownBoard());
        Assert.Empty(game.Network.To("move"));
    });

    [Fact]
    public void Two_specials_mix_or_swap_back_no_matter_when_new_moves_arrive() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var (robot, isHudOn) = (new Robot(game), false);
        MatchManager.ToggleUIInteractionEvent += state => isHudOn = state;
        // Each round returns the moves one frame later than the round before, from 0 to 15 frames
        // after the swap, so that they arrive at a different stage of it.
        for (var frames = 0; frames < 16; frames++)
        {
            game.SetBoard("o|");
            // A copy, because the next line sets the client's moves to zero while the server keeps
            // its own.
            var (moves, resets) = (DataLayer.Instance.Winnings!.Clone(), robot.Resets);
            DataLayer.Instance.UpdateMovesAmount(0, 0);
            game.Swap(new int2(0, 0), new int2(1, 0));
            game.Step(frames);
            DataLayer.Instance.UpdateMovesAmount(moves.moves!.Value, moves.movesUpdateCount!.Value);
            // Also ends when the HUD comes back, so a board that stays locked under a working HUD
            // fails in the next line instead of in a timeout.
            game.Until(() => game.Gameplay.IsReadyForMove || isHudOn);
            Assert.True(game.Gameplay.IsReadyForMove);
            // Here the moves came too late and the popup was already queued, so later frames would
            // add nothing new.
            if (PopupManager.IsAnyPopupInQueue())
                break;

            robot.AssertAgreement();
            Assert.Equal(resets, robot.Resets);
        }

        Assert.NotEmpty(Sent(game));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_last_move_is_counted_at_once_and_after_it_chips_swap_back() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(1));
        var (flows, isHudOn) = (0, false);
        MatchManager.OnOutOfMovesEvent += () => flows++;
        MatchManager.ToggleUIInteractionEvent += state => isHudOn = state;
        game.SetBoard("..r", "rr.");
        game.Network.Next("game/move", Faults.Late(1));

        game.Swap(Above, Gap);
        game.Pass(0.5f);
        // The answer takes a second, so after half of it the zero can only come from the client's
        // own count.
        Assert.Equal((0, false), (DataLayer.Instance.Winnings!.moves, isHudOn));
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        game.Tap("panel/close");
        game.UntilBoard();
        Assert.Equal((1, true), (flows, isHudOn));

        game.SetBoard("oo");
        game.Swap(new int2(0, 0), new int2(1, 0));
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        game.Tap("panel/close");
        game.Pass(1);
        new Robot(game).AssertAgreement();
        Assert.Equal((2, true), (flows, isHudOn));
        // The second swap was made without moves: it opens the popup again but sends nothing.
        Assert.Single(Sent(game));
    });

    [Fact]
    public void A_hesitating_player_is_shown_the_best_move_until_the_next_move() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.", "", "");
        var delay = GameManager.GetBoardSettingDesign().timeForHint;
        var best = MatchManager.FindMovesByServer().Select(slot => slot.GetCurrentContent()!).ToHashSet();

        game.Pass(delay - 0.5f);
        Assert.Empty(Flashing());
        // Together with the step before, this ends 0.1 seconds after the delay for the hint.
        game.Pass(0.6f);
        Assert.Equal(best, Flashing());

        // The node looks for its layer by this ID, so the layer is added to the level before the
        // node runs.
        game.Field.level.layers.Add(new SlotLayer { ID = "help" });
        var node = new MatchThreeSwapHelpNode { layerID = "help", handName = "HelperHand", system = new LevelScriptOrdered() };
        node.Logic([game.Field]).Run(game.Field.coroutine);
        var hand = game.Shows("HelperHand");
        var handStart = hand.Transform.Position;
        game.Pass(0.5f);
        game.Picture("swap-hint");
        Assert.NotEqual(handStart, hand.Transform.Position);

        // A move must clear all traces of the hint: the flashing chips, the hand and the lockers
        // that the node may have left.
        game.PlayBestMove();
        Assert.Empty(Flashing());
        Assert.Null(game.Shown("HelperHand"));
        Assert.Empty(game.Gameplay.hintLockers);

        HashSet<SlotContent> Flashing() => [.. game.Field.fieldContext.GetAll<SlotContent>().Where(content => content.IsFlashing)];
    });

    [Fact]
    public void The_local_search_finds_the_same_swaps_as_the_server() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        new Robot(game).Play(12);
        var (gameplay, board) = (game.Gameplay, game.Server.ReadPlayer().Board);

        // Setting off a special has the same start and goal and is no swap, so it is left out. The
        // pairs keep their direction, so both searches must also agree on which cell comes first.
        var allowed = Server.Rules.Board.FromRows(board).LegalMoves().Where(move => move.From != move.To)
            .Select(move => (new int2(move.From.Column, move.From.Row), new int2(move.To.Column, move.To.Row)));
        Assert.Equal(allowed.ToHashSet(), gameplay.LocalMoves().Select(move => (move.A, move.B)).ToHashSet());
        Assert.False(gameplay.IsThereAnySolutions());
    });

    static Chip ChipAt(PlayedGame game, int2 cell) => game.Field.slots.all[cell].GetContent<Chip>()!;

    /// <summary>
    /// One entry per request in the order of sending, with the column as X and the row as Y.
    /// Requests sent again would show up as further entries.
    /// </summary>
    static List<(int2 From, int2 To, MoveType Type, int Bet)> Sent(PlayedGame game) =>
    [
        .. game.Network.To("game/move").Select(request => Json.Read<MoveData>(request.Body)!).Select(move =>
            (new int2(move.fromCell.colIndex, move.fromCell.rowIndex), new int2(move.toCell.colIndex, move.toCell.rowIndex),
                move.moveType, move.amountOfMoves)),
    ];
}
