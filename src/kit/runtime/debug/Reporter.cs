namespace Zentro;

/// <summary>Named reports for developers. Each report is refreshed whenever it is requested.</summary>
public static class Reporter
{
    static readonly Dictionary<string, Report> actions = [];

    /// <summary>Adds the report and shows it in the debug panel too.</summary>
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

    /// <summary>The text that the debug panel shows.</summary>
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

/// <summary>Shows an object in its serialized form.</summary>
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

/// <summary>A folder in a tree list. <c>path</c> is the full path of its parent folder.</summary>
public sealed record TreeFolder(string path, string name)
{
    public string fullPath => path == "" ? name : $"{path}/{name}";

    public bool Equals(TreeFolder? other) => fullPath == other?.fullPath;

    public override int GetHashCode() => fullPath.GetHashCode();
}
