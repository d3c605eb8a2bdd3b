using System.Diagnostics;
using System.Runtime.InteropServices;
using Gemtide.Server;
using Gemtide.Server.Rules;
using Zentro;

namespace Gemtide.Bench;

/// <summary>
/// Measures the frames of a ten-step cascade with all effects, early and late in a long game. The graphics driver's work isn't included.
/// </summary>
public sealed class Cascades : Figure
{
    const int Seed = 1;
    const int Steps = 10;
    const int Rounds = 7;
    const int MovesBetween = 100;
    const int ThreadClock = 3;
    const double Budget = 4;

    // The opening move swaps a rocket with a bomb. Their blast sets off a rainbow, another bomb and another rocket.
    static readonly (int X, int Y, char Letter)[] Specials = [(2, 4, '-'), (3, 4, 'o'), (6, 4, '*'), (3, 0, 'o'), (0, 5, '|')];
    static readonly Move Opening = new(new Cell(4, 2), new Cell(4, 3));

    public override IEnumerable<Row> Measure()
    {
        GameStart.WarmUp();
        using var game = PlayedGame.Start(player => player.Moves.Set(100_000), server: options => options with { Seed = Seed });
        game.Paints = true;
        var board = FindBoard();
        var rounds = new List<Round>();
        for (var i = 0; i < Rounds; i++)
        {
            rounds.Add(Play(game, board));
            for (var move = 0; move < MovesBetween; move++)
                game.PlayBestMove();
        }

        var (first, early, late, later) = (rounds[0], rounds[2], rounds[^1], rounds[1..]);
        var moves = (Rounds - 3) * MovesBetween;
        return
        [
            new Row("Ten-step cascade: longest frame", "ms", Median(later.Select(round => round.LongestFrame)), "budget", Budget),
            new Row("Ten-step cascade: mean frame", "ms", Median(later.Select(round => round.MeanFrame)), "budget", Budget),
            new Row("The same as a session's first move: longest frame", "ms", first.LongestFrame, "budget", Budget),
            new Row($"Allocated in it, {moves} moves later", "kB", late.Allocated, "before", early.Allocated, Most: 1.05),
            new Row($"Memory held after it, {moves} moves later", "kB", late.Held, "before", early.Held, Most: 1.05),
        ];
    }

    /// <summary>
    /// Finds a board on which the move <see cref="Opening"/> sets off ten steps. When the game plays that move later, the same gems fall in
    /// as in this search, because <see cref="Play"/> restarts the server, which then deals from the same <see cref="Seed"/> again.
    /// </summary>
    static int[][] FindBoard()
    {
        var tuning = Tuning.Load(Folders.Shipped);
        var source = new Dealer(tuning.Rules, tuning.Game.Board, new Random(Seed));
        while (true)
        {
            var rows = source.Deal().ToRows();
            foreach (var (x, y, letter) in Specials)
                rows[y][x] = Boards.IdOf(letter);
            var outcome = new Dealer(tuning.Rules, tuning.Game.Board, new Random(Seed)).Play(Board.FromRows(rows), Opening, bet: 1);
            if (outcome is { Waves.Count: Steps, Pack: null })
                return rows;
        }
    }

    static Round Play(PlayedGame game, int[][] board)
    {
        game.SetBoard(board);
        game.StopServer();
        game.StartServer();
        game.Until(() => game.Server.IsConnected());
        game.Pass(5);

        // The five seconds of game time above pass in an instant. This real pause lets background threads finish their warm-up, as they
        // would in a real game.
        Thread.Sleep(TimeSpan.FromSeconds(2));
        game.Step();

        var turns = game.Gameplay.Turns;
        game.Swap(new int2(Opening.From.Column, Opening.From.Row), new int2(Opening.To.Column, Opening.To.Row));
        var (longest, total, frames, bytes) = (0.0, 0.0, 0, GC.GetAllocatedBytesForCurrentThread());
        for (; game.Gameplay.Turns == turns || !game.Gameplay.IsReadyForMove; frames++)
        {
            // Waits for the server outside the measured time.
            SpinWait.SpinUntil(() => !Background.IsBusy);
            var start = ProcessorMilliseconds();
            game.Step();
            var spent = ProcessorMilliseconds() - start;
            (longest, total) = (Math.Max(longest, spent), total + spent);
        }

        var allocated = GC.GetAllocatedBytesForCurrentThread() - bytes;
        if (DataLayer.Instance.BoardData!.steps.Count != Steps || game.Errors.Length > 0)
            throw new InvalidOperationException($"The cascade did not go as foreseen. {string.Join('\n', game.Errors)}");

        // The test host keeps every request and log line, which the real game doesn't. Both are left out of the held memory.
        game.Network.Requests.Clear();
        var held = GC.GetTotalMemory(forceFullCollection: true) - game.Log.Sum(line => sizeof(char) * line.Length);
        return new Round(longest, total / frames, allocated / 1e3, held / 1e3);
    }

    // On Linux the processor time of this thread, which other programs don't lengthen; elsewhere the elapsed time.
    static double ProcessorMilliseconds() => OperatingSystem.IsLinux() && clock_gettime(ThreadClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out TimeSpec time);

    readonly record struct TimeSpec(long Seconds, long Nanoseconds);

    sealed record Round(double LongestFrame, double MeanFrame, double Allocated, double Held);
}
