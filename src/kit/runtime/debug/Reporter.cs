namespace Zentro;

/// <summary>Named reports for tools, each made anew when it is asked for.</summary>
public static class Reporter
{
    static readonly Dictionary<string, Report> actions = [];

    /// <summary>It also gets a row in the debug panel.</summary>
    public static void AddReport(string name, Report report) => DebugPanel.Log(name, "Reports", actions[name] = report);

    public static void AddTextReport(string name, Func<string?> function) => AddReport(name, new TextReport(function));

    public static IEnumerable<string> GetActionsList() => actions.Keys;

    public static Report? GetReport(string name)
    {
        if (actions.TryGetValue(name, out var report) && report.Refresh())
            return report;

        actions.Remove(name);
        return null;
    }
}

public abstract class Report
{
    /// <returns>False when the report can no longer be made.</returns>
    public abstract bool Refresh();

    public abstract string GetTextReport();

    /// <summary>For the debug panel.</summary>
    public virtual string Describe() => GetTextReport();
}

public sealed class TextReport(Func<string?> refresher) : Report
{
    string snapshot = "";

    public override bool Refresh()
    {
        snapshot = refresher() is { Length: > 0 } text ? text.Replace("\t", "   ") : "NULL";
        return true;
    }

    public override string GetTextReport() => snapshot;
}

/// <summary>An object as the tree of its stored entries.</summary>
public sealed class SerializableReport(ISerializable target) : Report
{
    public Reader.Entry? entry { get; private set; }

    public static void Add(string name, ISerializable target) => Reporter.AddReport(name, new SerializableReport(target));

    public override bool Refresh()
    {
        entry = Reader.Parse(Serializator.ToTextData(target));
        return true;
    }

    public override string GetTextReport() => "";

    public override string Describe() => Serializator.ToTextData(target).Replace("\t", "   ");
}

/// <summary>A folder in a tool's tree list; the path is that of its parent.</summary>
public sealed record TreeFolder(string path, string name)
{
    public string fullPath => path == "" ? name : $"{path}/{name}";

    public bool Equals(TreeFolder? other) => fullPath == other?.fullPath;

    public override int GetHashCode() => fullPath.GetHashCode();
}
