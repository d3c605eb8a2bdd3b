namespace Gemtide.Bench;

/// <summary>
/// An hour of game time: the robot plays with HUD, effects and popups, and every frame is painted. The runtime compiles what it has
/// seen often well into the first minutes, so the yardstick is taken after twenty.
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

            // The tester's console is bounded, but takes half an hour to fill.
            Pelagon.Core.GetService<Pelagon.TesterGUI.TesterGUIService>()!.Console.Clear();

            // Garbage and the collector's spare room come and go by some percent; what stays is what counts.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            return (GC.GetTotalMemory(forceFullCollection: false) / 1e6, Environment.WorkingSet / 1e6);
        }
    }
}
