/*
 * Follows the loop of tasks that runs a field: matching, gravity, reactions and waiting for the
 * player. The tests hook into it through events, reactions and external tasks, then play a move
 * and check the order of tasks or the state of the board. The others cover listeners that throw,
 * reshuffles with good and bad layouts, and a level script that builds one field after another.
 * ToldReaction writes its priority into the same story as the tasks, so the order can be read as
 * one line.
 */
using System.Collections;
using Vexo.Play;
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public class TurnLoopTests
{
    [Fact]
    public void Reactions_follow_a_move_by_priority_and_may_ask_for_gravity_in_between() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        List<string> story = [];
        game.Field.events.onStartTask += task => story.Add($"{task}".Replace("Task", ""));
        // Added in the order 3, 1, 2, so that only sorting by priority can give the expected
        // story.
        game.Field.AddContent(new ToldReaction(story, 3, Reaction.Type.Match | Reaction.Type.Gravity));
        game.Field.AddContent(new ToldReaction(story, 1, Reaction.Type.Match, Reactor.Result.GravityToRepeate));
        game.Field.AddContent(new ToldReaction(story, 2, Reaction.Type.Gravity, Reactor.Result.CompleteToGravity));

        game.PlayBestMove();

        // Reaction 1 asks to repeat, so after gravity and matching the reactions begin again with
        // 1, which is now silent. Reaction 2 then completes with gravity, and the next pass goes
        // on with 3 alone before the loop waits.
        Assert.Matches(
            "^(Matching Gravity )+Matching Reaction 1 Gravity Matching Reaction 1 2 Gravity Matching Reaction 3 Wait$",
            string.Join(' ', story));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Outside_code_gets_the_board_between_turns_one_at_a_time() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r", "rr.");
        var gameplay = game.Gameplay;
        game.Swap(new int2(2, 1), new int2(2, 0));

        // At this moment the two chips are still swapping places.
        var (first, abandoned, last) = (gameplay.NewExternalTask(), gameplay.NewExternalTask(), gameplay.NewExternalTask());
        // Given up before its turn, so the loop has to pass over it, or the last task would never
        // start.
        abandoned.Dispose();
        game.Until(() => gameplay.GetCurrentTask() is MatchingTask);
        game.Until(() => first.state == ExternalTask.State.Started);
        // The first task keeps the board for as long as it isn't disposed: the loop waits, the
        // last task hasn't started, and the player has no turn.
        game.Pass(1);
        Assert.IsType<WaitTask>(gameplay.GetCurrentTask());
        Assert.Equal((ExternalTask.State.None, false), (last.state, gameplay.IsWaitingForPlayerTurn()));

        first.Dispose();
        game.Until(() => last.state == ExternalTask.State.Started);
        last.Dispose();
        // Shows that the board has gone back to the player once no external task is left.
        game.PlayBestMove();
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_failing_listener_leaves_no_chip_half_destroyed_and_stops_no_loop() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("InvalidOperationException: listener");
        game.UntilBoard();
        // These four events are raised at different points of a turn. An exception from any of
        // them must end up among the errors and not cut off the work around it.
        game.Field.events.onStartDestroying += (_, _) => throw new InvalidOperationException("listener");
        game.Field.events.onStartTask += _ => throw new InvalidOperationException("listener");
        game.Field.events.onGameplayChangedState += _ => throw new InvalidOperationException("listener");
        game.Field.events.onSlotContentDestroyed += _ => throw new InvalidOperationException("listener");

        game.PlayBestMove();

        Assert.Equal(game.Server.ReadPlayer().Board, game.ShownBoard());
        Assert.NotEmpty(game.Errors);
        Assert.All(game.Errors, error => Assert.Contains("listener", error));
    });

    [Fact]
    public void A_reshuffle_takes_the_servers_layout_or_leaves_every_chip_where_it_was() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var dealt = Boards.Draw("y.r", "rry");
        game.SetBoard(dealt);
        var record = DataLayer.Instance.BoardData!;
        // The client's own record is changed in place, so each layout below stands in it as if the
        // server had sent it.
        record.isBoardReshuffle = true;

        (string Why, int[][] Layout)[] refused =
        [
            ("it holds a line", Boards.Draw("y.y", "rrr")),
            ("it wants colours that are not there", Boards.Draw("y.y", "rry")),
            ("it is too small", dealt[..^1]),
        ];
        foreach (var (why, layout) in refused)
        {
            record.boardUI = [.. layout.Select(row => row.ToList())];
            Assert.False(game.Gameplay.Shuffle(false), why);
            // A refusal has to come before the first chip moves, otherwise a later layout would
            // start from a half changed board.
            Assert.Equal(dealt, game.ShownBoard());
        }

        // Uses the same drawn chips as the dealt board, three r and two y, and holds no line, so
        // it can be laid out by moving chips alone.
        var shuffled = Boards.Draw("r.y", "yrr");
        record.boardUI = [.. shuffled.Select(row => row.ToList())];
        Assert.True(game.Gameplay.Shuffle(true));
        Assert.Equal(shuffled, game.ShownBoard());
        Assert.All(game.Field.fieldContext.GetAll<Chip>(), chip => Assert.Equal(Vector2.Zero, chip.localPosition));
    });

    [Fact]
    public void A_script_counts_moves_replaces_its_field_and_fails_when_the_moves_are_gone() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var shipped = LevelWorld.all[0].levels[0];
        var level = shipped.nodes.OfType<BuildLevelNode>().Single().level;
        var (start, first, wait, second) =
            (new LevelStartNode(), new BuildLevelNode { ID = 1, level = level }, new WaitTurnNode { ID = 2, turnsCount = 2 },
                new BuildLevelNode { ID = 3, level = level });
        var written = new LevelScriptOrdered { colorSettings = shipped.colorSettings };
        written.nodes.AddRange(start, first, wait, second);
        written.connections.AddRange(
            new(start.outputPort, first.triggerPort), new(first.outputPort, wait.triggerPort), new(wait.outputPort, second.triggerPort));
        List<Field> fields = [];
        BuildLevelNode.OnCreatedFieldEvent += fields.Add;

        // The script is written to text and loaded from it, so the test also needs its nodes and
        // connections to survive that.
        PuzzleSpace.Start(LevelScriptBase.Load<LevelScriptBase>(Serializator.ToTextData(written), preview: true)!);
        game.Until(() => fields.Count == 1);
        // Of the three moves, the first leaves the field in place, the second completes the two
        // turns of the wait node and brings the second field, and the third is the last, after
        // which that field counts as failed.
        game.Field.space.AddItem(new LevelMovements { movesLeft = 3 });
        game.PlayBestMove();
        Assert.Single(fields);
        PlayBestMoveUntil(() => fields.Count == 2);
        Assert.False(fields[0].IsAlive());

        game.UntilBoard();
        Assert.Equal(game.Server.ReadPlayer().Board, game.ShownBoard());
        PlayBestMoveUntil(() => !fields[1].IsAlive());
        Assert.True(fields[1].gameplay.IsLevelFailed());
        // Both fields were built from this level, and playing on them must leave no content in its
        // slots.
        Assert.All(level.slots, slot => Assert.False(slot.HasContent()));

        PuzzleSpace.Restart();
        game.Until(() => fields.Count == 3);
        game.PlayBestMove();
        Assert.Empty(game.Errors);

        // Waits for the given condition instead of for the end of a turn, because the field that
        // the move is made on is replaced or removed by it.
        void PlayBestMoveUntil(Func<bool> done)
        {
            game.UntilBoard();
            var cells = MatchManager.FindMovesByServer();
            game.Swap(cells[0].coordinate, cells[^1].coordinate);
            game.Until(done);
        }
    });

    sealed class ToldReaction(List<string> story, int priority, Reaction.Type type, params Reactor.Result[] results) : Reaction
    {
        readonly Queue<Reactor.Result> _results = new(results);

        public override int GetPriority() => priority;

        public override Type GetReactionType() => type;

        public override IEnumerator React()
        {
            story.Add($"{priority}");
            // Each result is handed out once. When the queue is empty the reaction ends without a
            // request, which is what stops a repeating one from going round forever.
            if (_results.TryDequeue(out var result))
                yield return result;
        }
    }
}
