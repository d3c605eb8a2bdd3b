using System.Text.RegularExpressions;

namespace Gemtide.Engine;

public enum LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 }

public readonly record struct LogLine(string Text, string Stack, LogType Type, bool IsMilestone = false, bool IsDetail = false);

/// <summary>Writes messages. Can be used on any thread.</summary>
public static partial class Log
{
    static bool _announcing;

    /// <summary>Raised for each line that is written on the main thread, but not for lines that a handler of this event writes.</summary>
    public static event Action<LogLine>? Written;

    /// <summary>Called with each line, without its formatting tags.</summary>
    internal static Action<LogLine> Output { get; set; } = ToTerminal;

    public static void Info(string text) => Write(new LogLine(text, "", LogType.Log));

    /// <summary>Writes one of the few plain lines that are shown in the terminal even without --debug.</summary>
    public static void Milestone(string text) => Write(new LogLine(text, "", LogType.Log, IsMilestone: true));

    /// <summary>
    /// Writes one of many small lines. Only the developer panels in the game show it, because such lines would flood the terminal.
    /// </summary>
    public static void Detail(string text) => Write(new LogLine(text, "", LogType.Log, IsDetail: true));

    public static void Warning(string text) => Write(new LogLine(text, "", LogType.Warning));

    public static void Error(string text) => Write(new LogLine(text, "", LogType.Error));

    public static void Exception(Exception failure, string? during = null)
    {
        var text = $"{failure.GetType().Name}: {failure.Message}";
        var stack = failure.InnerException is null ? failure.StackTrace ?? "" : $"{failure.StackTrace}\n{failure.InnerException}";
        Write(new LogLine(during is null ? text : $"{text} ({during})", stack, LogType.Exception));
    }

    public static string WithoutTags(string text) => text.Contains('<') ? Tags().Replace(text, "") : text;

    /// <summary>Without --debug, only warnings, errors and milestones are printed.</summary>
    internal static void ToTerminal(LogLine line)
    {
        if (line.Type != LogType.Log || line.IsMilestone || (Device.IsDebugBuild && !line.IsDetail))
            Print(line);
    }

    internal static void Print(LogLine line)
    {
        var kind = line.Type switch { LogType.Log => "", LogType.Warning => "warning: ", _ => "error: " };
        Console.Out.WriteLine(line.Stack == "" ? kind + line.Text : $"{kind}{line.Text}\n{line.Stack}");
    }

    static void Write(LogLine line)
    {
        Output(line with { Text = WithoutTags(line.Text) });
        if (!MainThread.IsCurrent || _announcing)
            return;

        _announcing = true;
        Guarded.Run(line, static written => Written?.Invoke(written));
        _announcing = false;
    }

    [GeneratedRegex("</?(b|i|s|u|color|size|sprite|align|mspace|voffset)([= ][^<>]*)?>")]
    private static partial Regex Tags();
}
