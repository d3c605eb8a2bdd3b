/*
 * Shows the console window, takes typed lines and prints what the commands answer. OnSubmit echoes
 * a line, then runs it as a routine through Commands.Execute, which hands its texts back to
 * WriteLine. The running routines are kept in a list so that OnCancel can stop them. Nothing is
 * loaded until Instance is first read, for example by the action that OnLaunch adds to the debug
 * panel.
 */
using System.Collections;

namespace Zentro.Terminal;

/// <summary>The console's window, opened from the debug panel.</summary>
public sealed class ZConsole : Component
{
    const int MostLines = 200;

    readonly Queue<string> _lines = [];
    readonly List<CoroutineCore.Routine> _running = [];
    Label output = null!;
    TextField input = null!;
    Button enter = null!;
    Button cancel = null!;

    /// <summary>
    /// The window is created from its prefab on first use, and again if the earlier one was
    /// destroyed.
    /// </summary>
    public static ZConsole Instance => field ? field : field = Resources.Load<SceneObject>("ZConsole")!.Instantiate(null).Get<ZConsole>()!;

    public static string ColorizeText(string text, Color? color = null, bool bold = false, bool italic = false)
    {
        text = italic ? text.Italic() : text;
        text = bold ? text.Bold() : text;
        return color is { } shown ? text.Colorize(shown) : text;
    }

    public static string Error(string text) => ColorizeText(text, new Color(1, 0, 0), italic: true);

    public static string Success(string text) => ColorizeText(text, new Color(0, 1, 0), bold: true);

    public static string Warning(string text) => ColorizeText(text, new Color(1, 235 / 255f, 4 / 255f), italic: true);

    public static string Alias(string text) => ColorizeText(text, new Color(0, 1, 1));

    /// <summary>Replaces angle brackets, because a tag that isn't closed would change how all later lines look.</summary>
    public static string Plain(string text) => text.Replace('<', '‹').Replace('>', '›');

    public void Hello()
    {
        WriteLine(Alias("Write 'help' to see the command list."));
        WriteLine(Alias("Write 'hide' to close the console."));
    }

    public void WriteLine(string text)
    {
        foreach (var line in text.Split('\n'))
            _lines.Enqueue(line);
        // The limit counts lines, not answers, so an answer of 250 lines keeps its last 200.
        while (_lines.Count > MostLines)
            _lines.Dequeue();

        output.Text = string.Join('\n', _lines);
        output.Rect.AnchoredPosition = output.Rect.AnchoredPosition with { Y = 0 };
    }

    public void Clear()
    {
        // Hello follows, so a cleared console still shows its two hints.
        _lines.Clear();
        Hello();
    }

    public void Hide() => Object.SetActive(false);

    public void OnSubmit()
    {
        var line = input.Text;
        // The field is emptied before the command runs, so the user can type the next line while a
        // long command is still going.
        input.Text = "";
        input.Focus();
        OnSubmit(line);
    }

    public void OnSubmit(string line)
    {
        if (string.IsNullOrWhiteSpace(line))
            return;

        // Plain affects the echo alone; the command receives the line as it was typed.
        WriteLine($"<i>> {Plain(line.Trim())}</i>");
        // Finished routines are dropped here, or the list would grow with each submitted line.
        _running.RemoveAll(routine => routine.isComplete);
        _running.Add(Execute(line).Run());
    }

    public void OnCancel()
    {
        // Stops the commands that are still running; lines already printed stay.
        _running.ForEach(routine => routine.Destroy());
        _running.Clear();
        input.Text = "";
        input.Focus();
    }

    public IEnumerator Execute(string line) => Commands.Execute(line, WriteLine);

    protected override void OnCreated()
    {
        enter.SetAction(OnSubmit);
        cancel.SetAction(OnCancel);
        input.Submitted.Set(_ => OnSubmit());
    }

    protected override void OnEnabled()
    {
        Hello();
        // The input field is enabled after this component, so it can't take the focus yet.
        Jobs.After(0, input.Focus, this);
    }

    /// <summary>
    /// Instance is read inside the action, so registering it doesn't load the window.
    /// </summary>
    [OnLaunch]
    static void OnLaunch() => DebugPanel.Log("ZConsole", "System", () => Instance.Object.SetActive(true));
}
