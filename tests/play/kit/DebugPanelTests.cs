/*
 * Drives the debug panel and its console with real presses, drags and typing, inside an isolated
 * run. One test starts as a developer, fills the panel with entries that change in each frame, and
 * then works through its controls, groups and console. The other starts as an ordinary player and
 * checks that the panel is absent and that frames settle to allocating nothing.
 */
using Zentro;
using Zentro.Terminal;

namespace Gemtide.Play.Tests;

public sealed class DebugPanelTests
{
    [Fact]
    public void Buttons_sliders_and_fields_work_while_values_change_in_every_frame() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        var (clicks, level, name) = (0, 0, "");
        DebugPanel.Log("click", "Load", () => clicks++);
        DebugPanel.Log("level", "Load", new DebugVariableRange<int>(() => level, value => level = value, 0, 10));
        DebugPanel.Log("name", "Load", new DebugVariable<string>(() => name, value => name = value));
        Frame.UpdatePass += () =>
        {
            // Even frames log a number and odd frames a text, so the entry changes its type from
            // frame to frame while the other controls are in use.
            DebugPanel.Log("frame", "Load", Time.Frame % 2 == 0 ? Time.Frame : $"frame {Time.Frame}, which is an odd one");
            Log.Info($"frame {Time.Frame}");
        };
        game.RunDebugAction("Load", "click");

        // The press is held for 20 frames, so the button has to survive the updates between press
        // and release. It is the second click, after the one from RunDebugAction.
        game.Press(game.PixelOf(game.Find("click/content")));
        game.Step(20);
        game.Release();
        var track = game.PixelOf(game.Find("level/content/SliderMessageUI/track"));
        game.Drag(track, track + new Vector2(400, 0), frames: 20);
        game.Tap("name/content");
        // The name is typed in two parts with five frames between them, so the field must keep its
        // focus and its text "Pip" before "pa" and the return complete it.
        game.Type("Pip");
        game.Step(5);
        game.Type("pa\r");
        Assert.Equal((2, 10, "Pippa"), (clicks, level, name));

        foreach (var group in new[] { "Profiler", "UI", "Session", "DebugPanel Settings", "Lives" })
            game.Tap($"groups/{group}");
        game.Pass(1);
        game.Picture("debug-panel");
        game.Tap("Safe Area Offset/more");
        Assert.Contains("Bottom:0", game.Find("open/Safe Area Offset/content").GetInChildren<Label>()!.Text);
        game.Picture("debug-expanded");
        game.Tap("open/Safe Area Offset/more");

        game.Tap("controls/clear");
        game.RunDebugAction("System", "ZConsole");
        game.Step(2);
        // Each \r sends a command. The last one, "set vsy", has none, so it is still being typed
        // when the picture is taken.
        game.Type("help\rwhat <b>now\rset framerate 5\rscene select @1\rscene details\rset vsy");
        game.Step(2);
        game.Picture("debug-console");
        Assert.Contains("This command is not found", ZConsole.Instance.Transform.Find("output").Get<Label>()!.Text);

        game.Tap("ZConsole/close");
        game.Tap("show-all");
        game.Step(2);
        game.Tap("controls/close");
        game.Step(2);
        Assert.False(DebugPanel.IsActive);
    });

    [Fact]
    public void A_player_gets_no_panel_no_events_in_the_log_and_no_garbage() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Pass(5);

        Assert.Equal((null, false), (DebugPanelUI.Instance, DebugPanel.IsActive));
        Assert.Empty(DebugPanel.GetEntries("Session"));
        Assert.DoesNotContain(game.Log, line => line.StartsWith("event: "));
        Assert.DoesNotContain(AppDomain.CurrentDomain.GetAssemblies(), assembly => assembly.FullName!.StartsWith("NCalc"));
        // Index 50 of the 60 sorted samples is zero only if at least 51 frames allocated nothing,
        // which leaves room for up to nine odd frames.
        Assert.Equal(0, Enumerable.Range(0, 60).Select(_ => GarbageOfAFrame()).Order().ElementAt(50));

        // Counts only what the calling thread allocates during the step; garbage from other
        // threads does not show here.
        long GarbageOfAFrame()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    });
}
