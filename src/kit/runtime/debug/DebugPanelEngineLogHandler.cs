/*
 * Copies log lines into the debug panel. OnLog counts equal lines in one record, then logs that
 * record under a name and group derived from the line, so a repeat updates the existing entry.
 * When there are too many records, the oldest leaves both this class and the panel. Message and
 * Builder decide how a record is shown, and LogPoint extracts the source position from the stack.
 */
using System.Text.RegularExpressions;

namespace Zentro;

/// <summary>Shows the newest lines of the log in the debug panel, equal lines as one entry.</summary>
public static partial class DebugPanelEngineLogHandler
{
    const int MostRecords = 200;

    /// <summary>
    /// Ordered by first appearance. A repeated line keeps its place, so a frequent but old line can
    /// still be the first to go.
    /// </summary>
    static readonly OrderedDictionary<LogLine, EngineLogMessage> records = [];

    public static void Initialize()
    {
        // Each new panel calls Initialize, and removing the handler first keeps a line from being
        // counted twice.
        Log.Written -= OnLog;
        Log.Written += OnLog;
    }

    /// <summary>
    /// The hash code gives different lines of one type different names, so that they don't share an
    /// entry.
    /// </summary>
    static string NameOf(LogLine line) => $"~{line.Type} ({line.GetHashCode()})";

    static string GroupOf(LogLine line) =>
        line.Type is LogType.Error or LogType.Warning or LogType.Exception ? line.Type.ToString() : "Log";

    static void OnLog(LogLine line)
    {
        if (!records.TryGetValue(line, out var record))
            records[line] = record = new EngineLogMessage(line);
        record.count++;
        DebugPanel.Log(NameOf(line), GroupOf(line), record);
        // Log has just created or updated this entry, so GetEntry finds it. A position that is
        // already known isn't parsed again.
        DebugPanel.GetEntry(NameOf(line), GroupOf(line)).logPoint ??= LogPoint.Parse(line.Stack);
        if (records.Count <= MostRecords)
            return;

        // The 201st different line pushes out the first. The entry's name is computed from the
        // line, so the key is read before the record is removed.
        var oldest = records.GetAt(0).Key;
        records.RemoveAt(0);
        DebugPanel.RemoveEntry(NameOf(oldest), GroupOf(oldest));
    }

    [GeneratedRegex(@"[\w\d_-]*\.cs:(line )?\d+")]
    private static partial Regex CodePlace();

    public sealed class EngineLogMessage(LogLine line)
    {
        public readonly LogLine line = line;
        public int count;
    }

    public sealed class Message : Message<Message>
    {
        public EngineLogMessage record { get; private set; } = null!;

        /// <summary>
        /// The first record offered is adopted. After that, the message accepts that same object
        /// and refuses others, so it can't switch to another line.
        /// </summary>
        public override bool Update(object? value) => value is EngineLogMessage offered && (record ??= offered) == offered;

        public override bool IsExtendable() => record.line.Text.Length + record.line.Stack.Length > IPlainTextMessage.ShortText;
    }

    sealed class Builder : MessageUIBuilder
    {
        public override bool IsSuitableFor(Type messageType) => messageType == typeof(Message);

        public override MessageUI EmitMessageUI(DebugPanelEntryUI row, DebugPanel.Entry entry)
        {
            var line = ((Message)entry.message!).record.line;
            // A row shows the text in its group's colour; the expanded view adds the stack.
            if (!row.extendMode)
                return TextMessageUIBuilder.Show(row, line.Text, DebugPanel.GroupToColor(entry.group));

            var head = line.Text.Bold().Colorize(new Color(1, 235 / 255f, 4 / 255f));
            var stack = CodePlace().Replace(line.Stack, place => place.Value.Colorize(new Color(0, 1, 1)));
            return TextMessageUIBuilder.Show(row, $"{head}\n\n{stack}".Trim(), Color.White);
        }
    }
}

/// <summary>The first source file and line in a stack trace.</summary>
public sealed partial record LogPoint(string path, int line)
{
    [GeneratedRegex(@" in (?<path>.+):(line )?(?<line>[0-9]{1,9})")]
    static partial Regex lineParser { get; }

    public static LogPoint? Parse(string stack) => lineParser.Match(stack) is { Success: true, Groups: var found }
        ? new LogPoint(found["path"].Value, int.Parse(found["line"].Value))
        : null;
}
