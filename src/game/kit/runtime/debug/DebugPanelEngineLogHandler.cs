/*
 * Listens to the log and keeps one record per distinct line, whose count grows when the line is
 * repeated. Each record is sent to the panel under a name and group derived from the line, and the
 * same derivation finds the entry again for removal.
 */
using System.Text.RegularExpressions;

namespace Zentro;

/// <summary>Mirrors the newest lines of the log into the debug panel, each distinct line once.</summary>
public static partial class DebugPanelEngineLogHandler
{
    const int MostRecords = 200;

    static readonly OrderedDictionary<LogLine, Message> records = [];

    public static void Initialize()
    {
        // Unsubscribing first makes repeated calls harmless: otherwise each line would be counted
        // twice.
        Log.Written -= OnLog;
        Log.Written += OnLog;
    }

    static string NameOf(LogLine line) => $"~{line.Type} ({line.GetHashCode()})";

    static string GroupOf(LogLine line) =>
        line.Type is LogType.Error or LogType.Warning or LogType.Exception ? line.Type.ToString() : "Log";

    static void OnLog(LogLine line)
    {
        if (!records.TryGetValue(line, out var record))
            records[line] = record = new Message(line);
        record.count++;
        DebugPanel.Log(NameOf(line), GroupOf(line), record);
        if (records.Count <= MostRecords)
            return;

        // The 201st distinct line pushes out the one that was first seen longest ago. Repeats
        // don't renew a line's place, and a removed line that returns starts again at a count of
        // 1.
        var oldest = records.GetAt(0).Key;
        records.RemoveAt(0);
        DebugPanel.RemoveEntry(NameOf(oldest), GroupOf(oldest));
    }

    [GeneratedRegex(@"[\w\d_-]*\.cs:(line )?\d+")]
    private static partial Regex CodePlace();

    public sealed class Message : PlainTextMessage
    {
        public int count;

        readonly LogLine _line;

        public Message(LogLine line) => (_line, text) = (line, line.Text + line.Stack);

        public override bool Update(object? value) => value == this;

        public override void Show(MessageUI view, Color groupColor, bool extendMode)
        {
            if (!extendMode)
            {
                Show(view, groupColor, Shortened(_line.Text));
                return;
            }

            var stack = CodePlace().Replace(_line.Stack, place => place.Value.Colorize(new Color(0, 1, 1)));
            Show(view, Color.White, $"{_line.Text.Bold().Colorize(new Color(1, 235 / 255f, 4 / 255f))}\n\n{stack}".Trim());
        }
    }
}
