/*
 * Tests the debugging aids: the panel's entries and rows, the profiler and FPS monitor, reports,
 * tree folders and tweens. All but the folder test run inside Isolated.Run with a KitHost, since
 * several of these aids are static classes that keep their state. Most results are read back
 * through DebugPanel.GetEntries by group name, while the row test looks at the objects built on
 * screen.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class DebugToolTests
{
    [Fact]
    public void The_panel_mirrors_the_newest_log_lines_once_each_and_lists_traced_cases() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        DebugPanelUI.Create();
        for (var i = 0; i < 500; i++)
            Log.Warning($"line {i / 2}");
        var lines = DebugPanel.GetEntries("Warning")
            .Select(entry => ((DebugPanelEngineLogHandler.Message)entry.message!).record).ToArray();
        Assert.Equal((200, "line 50", 2), (lines.Length, lines[0].line.Text, lines[^1].count));
        Log.Exception(Record.Exception(() => DebugPanel.Log("", 1))!);
        Assert.EndsWith("DebugPanel.cs", DebugPanel.GetEntries("Exception").Single().logPoint!.path);

        DebugCases.NewCase("swap");
        DebugCases.Milestone("swap", "sent");
        // The 1 is a place counted from zero: "lost" takes the place of "sent", after "Start". The
        // action below is run before the list is read from the panel.
        DebugCases.Milestone("swap", "lost", 1);
        ((ActionMessage)DebugPanel.GetEntry("PanelLog All Cases", null).message!).action();
        Assert.Equal("1. Start\n2. lost", ((TextMessage)DebugPanel.GetEntries("DebugCases").Single().message!).text);
    });

    [Fact]
    public void A_row_shows_any_kind_of_value_even_one_that_the_game_has_added() => Isolated.Run(() =>
    {
        Types.Register(typeof(SideBuilder).Assembly);
        using var host = new KitHost();
        DebugPanelUI.Create();
        DebugPanelUI.Instance!.Lock(false);
        DebugPanelUI.Instance.SetGroupVisible("Kinds", true);
        var (wide, flag) = (90, false);
        (object? Value, string Shown)[] kinds =
        [
            (null, "TextMessageUI null"), (7, "TextMessageUI 7"), ("seven", "TextMessageUI seven"),
            (new DebugVariableRange<int>(() => wide, value => wide = value, 0, 100), "SliderMessageUI 90"),
            (new DebugVariableRange<float>(() => 0.5f, _ => { }, 0, 1), "SliderMessageUI 0.5"),
            (new DebugVariable<Side>(() => Side.Left, _ => { }), "TextMessageUI Left"),
            (new DebugVariable<DateTime>(() => default, _ => { }), " "),
            (new DebugVariable<bool>(() => flag, value => flag = value), "ToggleMessageUI "),
        ];
        // One row name is used again for every value, so the row has to change its view with the
        // kind. DateTime has no view here: both parts of the text are null, which leaves the
        // single space.
        foreach (var (value, shown) in kinds)
        {
            DebugPanel.Log("value", "Kinds", value);
            host.Step(2);
            var view = host.Find("list/value").GetInChildren<MessageUI>();
            Assert.Equal(shown, $"{view?.Name} {view?.label?.Text}");
        }

        host.Tap("box");
        Assert.Equal((90, true), (wide, flag));
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void The_profiler_and_the_monitor_measure_frames_and_areas() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var monitor = new FPSMonitor();
        Assert.Null(ZProfiler.Area("work"));
        ZProfiler.areas["work"] = new AreaProfiler();
        ZProfiler.Update().Run();
        for (var frame = 1; frame <= 60; frame++)
        {
            // A frame lasts 25 ms: 8.33 ms in the area and the 16.67 ms that Step adds. That makes
            // 40 frames a second and a share of 8.33 / 25 = 33.33%. The monitor gives 30 until it
            // has ten frames.
            using (ZProfiler.Area("work"))
                host.Clock.Advance(TimeSpan.FromMilliseconds(25 / 3.0));
            host.Step();
            monitor.Frame();
            Assert.Equal(frame >= 10 ? (true, 40) : (false, 30), (monitor.GetFPS(out var fps), fps));
        }

        var shown = DebugPanel.GetEntries("Profiler").Select(entry => ((IPlainTextMessage)entry.message!).text);
        Assert.Equal(["25.00ms.", "40", "8.33ms. (8.33ms. - 8.33ms.) [33.33%]"], shown);
        Assert.Equal(["1.50s.", "500.00mcs.", "0", "-2.00ms.", "~0"], new[] { 1500, 0.5, 0, -2, 1e-9 }.Select(AreaProfiler.TimeUnits));
    });

    [Fact]
    public void A_report_is_made_anew_each_time() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        Assert.Equal(["Game Data (Player.zs)", "Game Settings"], Reporter.GetActionsList().Order());
        var (text, launches) = ("", new Zentro.App.Data());
        Reporter.AddTextReport("text", () => text);
        SerializableReport.Add("launches", launches);
        Assert.Equal("NULL", Reporter.GetReport("text")!.GetTextReport());

        (text, launches.LaunchCount) = ("a\tb", 7);
        Assert.Equal("a   b", Reporter.GetReport("text")!.GetTextReport());
        Assert.Equal(7, new Reader(((SerializableReport)Reporter.GetReport("launches")!).entry!).Read<int>("launchCount"));
        Assert.Null(Reporter.GetReport("nothing"));

        // The save file is encrypted on the disk, but the panel shows its text to testers.
        var shown = DebugPanel.GetEntries("Reports").ToDictionary(entry => entry.name, entry => ((IPlainTextMessage)entry.message!).text);
        Assert.Contains("\"launchCount\":\"7\"", shown["launches"]);
        Assert.Contains("\"type\":", shown["Game Data (Player.zs)"]);
    });

    /// <summary>
    /// The same path split at different places must count as one folder for Distinct, which needs
    /// equal hash codes as well as Equals.
    /// </summary>
    [Fact]
    public void Folders_with_the_same_full_path_are_equal() =>
        Assert.Equal(["a/b/c", "a"], new TreeFolder[] { new("a/b", "c"), new("a", "b/c"), new("", "a") }
            .Distinct().Select(folder => folder.fullPath));

    [Fact]
    public void A_tween_can_turn_round_and_be_broken_off() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        List<float> values = [];
        var tween = new Zentro.Tweening.Tween(values.Add, speed: 2);
        tween.GoToStart();
        // At speed 2 a frame of 1/60 s moves 1/30, so the way from 1 to 0.5 takes 15 moves. Going
        // back from there takes 15 more, about 30 values in all; starting over from 0 would give
        // about 45.
        host.Step(14);
        Assert.Equal(0.5f, values[^1], 0.001);

        tween.GoToEnd();
        host.Pass(1);
        Assert.Equal(1, values[^1]);
        Assert.InRange(values.Count, 30, 31);

        tween.GoTo(0.2f);
        tween.Break();
        values.Clear();
        host.Step(5);
        Assert.Empty(values);
    });

    sealed class SideBuilder : VariableUIBuilder<Side>
    {
        protected override MessageUI EmitMessage(DebugPanelEntryUI row, DebugVariable<Side> variable) =>
            TextMessageUIBuilder.Show(row, $"{variable.Get()}", Color.White);
    }
}
