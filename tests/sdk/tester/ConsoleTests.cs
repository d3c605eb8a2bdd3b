/*
 * Checks the tester overlay's console: its size limit, scrolling, filters and recordings. Most
 * tests call Logged to start the SDK with numbered lines, then work the console through the taps
 * and drags of the Overlay helpers. They look at two things: Held is what the list holds after
 * filtering, and Rows is only what is in view on the screen.
 */
using Pelagon.TesterGUI;
using EngineLog = Gemtide.Engine.Log;

namespace Pelagon.Tests;

public class ConsoleTests
{
    static IEnumerable<string> Held => Overlay.Service.Console.GetList().List.Select(message => message.Message);

    [Fact]
    public void A_full_console_drops_its_oldest_lines_and_builds_only_the_rows_in_view() => Isolated.Run(() =>
    {
        using var sdk = Logged(3098);
        // This line is 2011 characters long, and its row shows 300 of them plus the note that it
        // was trimmed.
        EngineLog.Info($"{{\"data\":\"{new string('x', 2000)}\"}}");
        // The colour tags must vanish from the row, but <int> is no such tag and has to stay.
        EngineLog.Warning("<color=#fd4>careful</color> with List<int>");
        EngineLog.Error("an error");
        sdk.Open();
        sdk.Picture("tester-console");

        Assert.Equal((3002, "line 101"), (Held.Count(), Held.First()));
        Assert.Equal(["careful with List<int>", "an error", "List cleared"], sdk.Rows[^3..].Select(row => row.Text));
        Assert.Equal([UIStyles.warningColor, UIStyles.errorColor], sdk.Rows[^3..^1].Select(row => row.Color));
        Assert.Equal(300 + " (log trimmed)".Length, sdk.Rows[^4].Text.Length);
        Assert.All(sdk.Rows, row => Assert.Equal(1, row.Fit));
        Assert.InRange(sdk.Find("frame/list").Transform.ChildCount, 10, 50);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_list_tells_once_that_it_was_cleared_however_small_the_chunk(int chunk) => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(consent: false);
        var (list, told) = (new MessageList(3, chunk), new List<string>());
        // The notice that the list logs on clearing comes back into the list through this handler,
        // while the clearing Add may still be running. With a chunk of 1 it takes up the very
        // place just freed, and could set off another clearing and another notice without end.
        EngineLog.Written += line =>
        {
            told.Add(line.Text);
            list.Add(new ConsoleMessage(line.Text, line.Type, told.Count));
        };
        for (var number = 0; number < 4 + chunk; number++)
            EngineLog.Info("line");
        // Gives further notices, if there were any, time to appear.
        sdk.Step(10);
        Assert.Single(told, "List cleared");
    });

    [Fact]
    public void The_list_scrolls_from_end_to_end_and_follows_new_lines_only_if_asked_to() => Isolated.Run(() =>
    {
        using var sdk = Logged(100);
        sdk.Open();
        sdk.Wheel("frame/list", 100);
        Assert.Equal("line 1", sdk.Rows[0].Text);
        // The last row in view while the list stands at the top. Finding it in the same place
        // later shows that the view has not moved.
        var lowest = sdk.Rows[^1].Text;

        // Turns following off, so the new line must stay out of view even when the overlay is
        // closed and opened again.
        sdk.Use("Auto Scroll");
        EngineLog.Info("unseen");
        sdk.Tap("CloseButton");
        sdk.Open();
        Assert.Equal(lowest, sdk.Rows[^1].Text);
        sdk.Drag(sdk.PixelOf(sdk.Find("frame/list")), sdk.PixelOf(sdk.Find("frame/list")) + new Vector2(0, 400));
        // The range [5..] cuts off "line " and leaves the number. Dragging upwards by 400 pixels
        // moves the first few lines out at the top.
        Assert.InRange(int.Parse(sdk.Rows[0].Text[5..]), 8, 11);
        sdk.Wheel("frame/list", -100);
        Assert.Equal("unseen", sdk.Rows[^1].Text);

        sdk.Use("More");
        sdk.Use("Auto scroll");
        EngineLog.Info("followed");
        sdk.Step();
        Assert.Equal("followed", sdk.Rows[^1].Text);
        sdk.Use("Clear 2/3rd of messages");
        // 100 numbered lines, "unseen" and "followed" make 102, of which a third is 34.
        Assert.Equal(34, Held.Count());
        sdk.Use("top/Clear");
        Assert.Empty(sdk.Rows);
    });

    [Fact]
    public void Filters_choose_colour_and_cut_the_lines() => Isolated.Run(() =>
    {
        using var sdk = Logged(12);
        Array.ForEach(["an ERROR here", "an error in the Engine", "the end of a line that is long"], EngineLog.Info);
        sdk.Open("Console", "Text match", "Custom colors", "Substring zoom");

        sdk.Use("Text match/content/Enabled");
        Assert.Equal(["an error in the Engine"], Held);
        sdk.Use("Case insensitive");
        sdk.Use("Custom:/field");
        sdk.Type("E 12\e");
        Assert.Equal(["line 12", "an ERROR here", "an error in the Engine"], Held);
        Assert.StartsWith("Filtered 3 vs 15 (NvsdkSelector, ", sdk.Status);

        sdk.Use("Custom colors/content/Enabled");
        sdk.Use("Line numbers");
        sdk.Picture("tester-filters");
        Assert.Equal([("13 an ERROR here", UIStyles.dimColor), ("14 an error in the Engine", new Color(0.8f, 0.2f, 0.7f))],
            sdk.Rows[1..].Select(row => (row.Text, row.Color)));

        sdk.Use("Exclude (invert)");
        sdk.Use("Substring zoom/content/Enabled");
        // Inverting the filter keeps the other 12 of the 15 lines, and the zoom shows only a piece
        // of the last one between its brackets.
        Assert.Equal((12, "15 〖  at is long 〗"), (Held.Count(), sdk.Rows[^1].Text));
    });

    [Fact]
    public void A_recording_outlasts_the_overlay_and_is_replayed_whole() => Isolated.Run(() =>
    {
        using var sdk = Logged(3000);
        sdk.Open("Console Log Files");
        sdk.Use("Save current and record");
        Assert.StartsWith("Wrote 3000 messages to Log ", sdk.Status);
        sdk.Tap("CloseButton");
        // The recording must go on without the overlay, so this line is expected in the file.
        EngineLog.Info("while closed");
        sdk.Open();
        sdk.Use("Log a marker");
        sdk.Use("Stop and back to live");
        EngineLog.Info("too late");

        var file = Directory.GetFiles(Folders.Data, "*.log").Single();
        sdk.Use(Path.GetFileName(file));
        // 3000 saved lines, the notice of the start, "while closed" and the marker make 3003. "too
        // late" came after the stop and is missing.
        Assert.Equal((3003, "line 1"), (Held.Count(), sdk.Rows[0].Text));
        Assert.Equal(["line 3000", "Started writing log", "while closed"], Held.ToArray()[^4..^1]);
        Assert.StartsWith("[Manual log marker placed] ", Held.Last());

        sdk.Use("Switch to live console");
        // The file's button is still there after the deletion, so tapping it must lead to an error
        // line in the live console.
        File.Delete(file);
        sdk.Use(Path.GetFileName(file));
        Assert.Equal(["too late", $"File not found: {file}"], sdk.Rows[^2..].Select(row => row.Text));
    });

    [Fact]
    public void A_recording_that_cannot_be_written_ends_with_one_error() => Isolated.Run(() =>
    {
        using var sdk = Logged(1);
        // A plain file now occupies the folder's path, so no log can be created below it.
        File.WriteAllText(Folders.Data, "where the folder should be");
        sdk.Open("Console Log Files");
        sdk.Use("Record from now on");
        EngineLog.Info("another line");
        sdk.Step(2);

        // The line logged after the failure must not bring a second error, and the button must be
        // free for another try.
        Assert.Contains("has ended", Assert.Single(sdk.Errors));
        Assert.True(sdk.Find("Record from now on").Get<UiButton>()!.Interactable);
    });

    /// <summary>Starts the SDK and logs this many numbered lines.</summary>
    static SdkHost Logged(int lines)
    {
        // The expected counts rely on a log that is empty at this point. The caller owns the host
        // and disposes it.
        var sdk = new SdkHost(consent: false);
        for (var number = 1; number <= lines; number++)
            EngineLog.Info($"line {number}");
        return sdk;
    }
}
