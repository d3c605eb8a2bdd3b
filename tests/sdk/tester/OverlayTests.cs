/*
 * Checks the tester overlay as a whole: the gesture that opens it, its layout, its tools, its
 * stored settings, restarts and the frame-time graph. A test starts an SdkHost, opens panels by
 * name and works them through the Overlay helpers. It then reads the status line, the scene
 * objects or the SDK's own state. The helpers scroll a control into view before they tap it, so
 * the order of the panels does not matter here.
 */
using Pelagon.TesterGUI;
using Pelagon.TesterGUI.FpsCounter;

namespace Pelagon.Tests;

public class OverlayTests
{
    [Fact]
    public void Only_one_unbroken_drag_through_the_right_corners_opens_the_overlay() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.Resize(900, 600);
        // Each digit is a place in the window, as on a number pad: 7 is the top left corner. A blank lifts the finger.
        (string, bool)[] ways = [("71397", true), ("7751535957", true), ("713 97", false), ("71937", false), ("7151397", false)];
        foreach (var (way, opens) in ways)
        {
            foreach (var stroke in way.Split(' '))
            {
                sdk.Press(Screen.Size / 2);
                // Subtracting '1' gives 0 to 8, whose remainder by 3 is the column and whose
                // quotient is the row, counted from the bottom. The places lie at 0.15, 0.5 and
                // 0.85 of the window: digit 7 becomes 6, column 0 and row 2, which is (135, 510)
                // in 900 by 600.
                foreach (var key in stroke.Select(digit => digit - '1'))
                    sdk.Move(Screen.Size * (new Vector2(key % 3, key / 3) * 0.35f + new Vector2(0.15f)));
                sdk.Release();
            }
            // The way is part of the compared pair only so that a failure names it.
            Assert.Equal((way, opens), (way, Overlay.Service.IsVisible));
            sdk.Pass(0.4f);
            // Closes the overlay if it has opened, so that the next way starts from a closed one.
            sdk.Strike(Key.Escape);
        }
        Assert.Null(sdk.Shown("TesterGUI"));
    });

    [Fact]
    public void Every_panel_can_be_read_in_a_small_window_at_every_scale() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.Resize(540, 960);
        sdk.Open();
        sdk.Picture("tester-panels");
        var names = sdk.Find("panels").Transform.Children.Select(panel => panel.Name).ToList();
        Assert.Equal(names.Order(StringComparer.OrdinalIgnoreCase), names);
        // No object in this scene offers a custom parameter, so the panel is left out. The next
        // test adds a Knob and finds it.
        Assert.DoesNotContain("Custom Params", names);

        Scene.FindAll<Foldout>().ForEach(foldout => foldout.IsOpen = true);
        sdk.Step(2);
        foreach (var name in names)
        {
            sdk.Find("ToolbarPanel").Get<ScrollView>()!.ScrollTo(sdk.Find($"panels/{name}").Rect);
            sdk.Picture($"tester-{name}");
        }
        // The two ends of the slider give the smallest and the largest scale.
        foreach (var share in new[] { 0f, 1f })
        {
            sdk.Slide("ScreenScaleSlider", share);
            sdk.Picture($"tester-dpi-{new FloatParam("TESTERGUI_DPI").Value}");
            Assert.All(sdk.Find("TesterGUI").GetAllInChildren<Label>(), label => Assert.True(label.Fit > 0.7f, label.Text));
        }

        // When the panels are folded, their column must scroll back, or it would lie above the visible area.
        sdk.Wheel("ToolbarPanel", -200);
        Scene.FindAll<Foldout>().ForEach(foldout => foldout.IsOpen = false);
        sdk.Step(2);
        Assert.Equal(0, sdk.Find("panels").Rect.AnchoredPosition.Y, tolerance: 0.1);
        Assert.Empty(sdk.Errors);
    });

    [Fact]
    public void The_tools_do_what_they_say() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        // Must exist before the overlay opens, or there would be no Custom Params panel to unfold.
        var knob = new SceneObject("knob").Add<Knob>();
        sdk.Open("Time", "Firebase", "Custom Params", "Application Metadata", "Cleanup", "Quit");

        sdk.Use("Time Scale=4");
        Assert.Equal((4, "Time Scale=4 clicked"), (Time.Scale, sdk.Status));
        sdk.Slide("Time/content/Target Frame Rate", 0.593f);
        Assert.Equal((37, "Set target frame rate = 37 "), (Frame.TargetRate, sdk.Status));
        sdk.Slide("Custom Params/content/", 0);
        // The left end of the track stands for the lower bound of the knob's Range, which is 2.
        Assert.Equal(2, knob.Value, tolerance: 0.01);
        sdk.Use("App identifier :/row/Copy");
        Assert.Equal(Device.AppId, Device.Clipboard);
        Assert.NotNull(sdk.Shown("AppStore Id (meta) :/no value"));
        // An empty value must still get its Copy button.
        Assert.NotNull(new ElementFactory(knob).GetValueLabel("Empty", "", copyable: true).Transform.Find("Copy"));
        sdk.Use("Quit/content/Cancel");
        Assert.Null(sdk.Shown("Quit/content"));
        sdk.Use("Test Event");
        Assert.Contains("Analytics stand-in: event testEvent keyA=1 keyB=val2 keyC=15", sdk.Log);

        // Invoked directly, because Use would step the host before the overlay is closed. The
        // answer to the fetch has to be logged even though its panel is already hidden.
        sdk.Find("Fetch Remote Config").Get<UiButton>()!.Clicked.Invoke();
        sdk.Tap("CloseButton");
        Assert.Contains("[FirebaseTester]: Config Received :\n", sdk.Log);
        Assert.Empty(sdk.Errors);
    });

    [Fact]
    public void The_overlay_opens_as_it_was_left_until_the_settings_are_cleared() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.Open("Time", "Cleanup");
        sdk.Slide("ConsolePosSlider", 2 / 3f);

        sdk.Restart();
        Assert.Equal(0.6f, sdk.Find("ToolbarPanel").Rect.AnchorMax.X);
        // Two panels were unfolded before the restart, but only the last one opened is restored.
        Assert.Equal("Cleanup", Assert.Single(OpenPanels(sdk)));

        sdk.Open("Clear Stored Prefs");
        sdk.Use("Confirm");
        sdk.Tap("CloseButton");
        // The defaults are read after closing and opening again: the width is back from 0.6 to
        // 0.34 and no panel is unfolded.
        sdk.Open();
        Assert.Equal(0.34f, sdk.Find("ToolbarPanel").Rect.AnchorMax.X);
        Assert.Empty(OpenPanels(sdk));
    });

    [Fact]
    public void Two_restarts_by_the_overlays_button_leave_nothing_doubled_or_running() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.Open("FPS Counter", "Console Log Files", "Cleanup");
        // Taken before the counter is shown and the recording begins, so after the restarts both
        // must have left no object behind.
        var objects = Scene.Roots.Select(root => root.Name).Order().ToList();
        sdk.Use("Show Fps Counter");
        sdk.Use("Record from now on");
        // Kept to show that the console from before the restarts no longer receives log lines.
        var oldConsole = Overlay.Service.Console;

        for (var round = 0; round < 2; round++)
        {
            sdk.Use("Core Reinit");
            // The restart runs over several frames, and the button can be used again only when the
            // new SDK is ready.
            sdk.Until(() => Core.IsInitialized);
            sdk.Step(5);
        }
        Gemtide.Engine.Log.Info("afterwards");

        Assert.Equal(objects, Scene.Roots.Select(root => root.Name).Order());
        Assert.Single(Overlay.Service.Console.GetList().List, message => message.Message == "afterwards");
        Assert.DoesNotContain(oldConsole.GetList().List, message => message.Message == "afterwards");
        // The restart has to end the recording properly, with its closing line. Single also shows
        // that the second restart began no new file.
        Assert.Equal("Log closed normally", File.ReadLines(Directory.GetFiles(Folders.Data, "Partial *.log").Single()).Last());
        Assert.StartsWith("TesterGUI started with", sdk.Status);
        Assert.Empty(sdk.Errors);
    });

    [Fact]
    public void The_graph_shows_a_hitch_at_its_real_length_and_takes_no_taps() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        sdk.Open("FPS Counter", "Positioning");
        sdk.Use("Show Fps Counter");
        sdk.Use("Place marker");
        sdk.Step(200);
        // One frame of 0.25 seconds gives the low of 250 ms, and 1 / 0.25 = 4 FPS. The high is an
        // ordinary frame of 1/60 second, rounded to 17 ms.
        sdk.Stall(0.25f);
        sdk.Use("Position on top");
        sdk.Step(10);
        sdk.Picture("tester-graph");

        Assert.Equal("Low: 250ms/4 FPS High: 17ms/60 FPS", sdk.Find("extremes").Get<Label>()!.Text);
        float[] samples = [1 / 120f, 1 / 90f, 1 / 60f, 1 / 30f, 0.1f, 0.11f, FrameTimeBuffer.SpecialMarkerValue];
        // The second argument is the full height of 40 rows, reached at 0.11 seconds. A frame of
        // 0.1 seconds stays one row below it, as does the special marker.
        Assert.Equal([2, 3, 6, 12, 39, 40, 39], samples.Select(seconds => FpsGraph.RowsFor(seconds, 40)));
        // The overlap is what gives the next tap its meaning: it lands on the graph and must still
        // reach the button beneath. The graph stays when the overlay closes.
        Assert.True(sdk.Find("graph/graph").Rect.WorldArea.Overlaps(sdk.Find("CloseButton").Rect.WorldArea));
        sdk.Tap("CloseButton");
        Assert.Equal((false, true), (Overlay.Service.IsVisible, sdk.Shown("graph") != null));
    });

    [Fact]
    public void A_closed_overlay_allocates_nothing() => Isolated.Run(() =>
    {
        // Painting is switched on so that its allocations are measured as well.
        using var sdk = new SdkHost { Paints = true };
        sdk.Open("Console");
        sdk.Tap("CloseButton");
        // Lets the work that follows the closing run out before the count begins.
        sdk.Pass(1);

        // Counts this thread's allocations only, which is enough because Step runs the frames
        // here. A single allocated byte in 300 frames fails the test.
        var before = GC.GetAllocatedBytesForCurrentThread();
        sdk.Step(300);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    });

    static IEnumerable<string> OpenPanels(SdkHost sdk) =>
        sdk.Find("panels").Transform.Children.Where(panel => panel.Get<Foldout>()!.IsOpen).Select(panel => panel.Name);

    sealed class Knob : Component, ICustomParameter
    {
        public string ParameterName => "speed";
        /// <summary>
        /// Starts outside Range, so the 2 expected after the slide cannot be the starting value.
        /// </summary>
        public float Value { get; set; } = 9;
        public Vector2 Range => new(2, 5);
    }
}
