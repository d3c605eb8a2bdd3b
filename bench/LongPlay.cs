namespace Gemtide.Bench;

/// <summary>
/// Measures errors and memory during an hour of game time, in which a robot plays and every frame is painted. In the first minutes the
/// runtime still compiles code, so the memory at the end is compared with the memory after twenty minutes.
/// </summary>
public sealed class LongPlay : Figure
{
    public override IEnumerable<Row> Measure()
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(1_000_000));
        game.Paints = true;
        var robot = new Robot(game);
        var errors = 0;

        var early = PlayUntil(minutes: 20);
        var late = PlayUntil(minutes: 60);
        return
        [
            new Row("Memory held after an hour's play", "MB", late.Held, "after twenty minutes", early.Held, Most: 1.05),
            new Row("The whole process then, its garbage collected", "MB", late.Resident,
                "after twenty minutes", early.Resident, Most: 1.05),
            new Row($"Errors and board resets in its {game.Gameplay.Turns} moves", "", errors + robot.Resets, "allowed", 0),
        ];

        (double Held, double Resident) PlayUntil(int minutes)
        {
            while (Time.UnscaledNow < minutes * 60)
            {
                robot.Play(moves: 1);
                errors += game.Errors.Length;
                game.ForgetRecords();
            }
            game.Pass(5);

            // Clears the tester overlay's console. Its number of lines is limited, but until it is full, its growth would look like a
            // memory leak.
            Pelagon.Core.GetService<Pelagon.TesterGUI.TesterGUIService>()!.Console.Clear();

            // Frees all garbage and unused memory, so that only memory in use is compared.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            return (GC.GetTotalMemory(forceFullCollection: false) / 1e6, Environment.WorkingSet / 1e6);
        }
    }
}
