namespace Zentro;

/// <summary>Collects the milestones of a process, so that they can be logged as one entry.</summary>
public static class DebugCases
{
    static readonly Dictionary<object, List<string>> cases = [];

    public static void NewCase(object key)
    {
        DebugPanel.Log("Log All Cases", () => cases.Keys.ForEach(Log));
        DebugPanel.Log("PanelLog All Cases", () => cases.Keys.ForEach(PanelLog));
        cases[key] = ["Start"];
    }

    public static int Milestone(object key, string text)
    {
        cases[key].Add(text);
        return cases[key].Count;
    }

    /// <summary>Replaces the milestone at the index, and removes all after it.</summary>
    public static void Milestone(object key, string text, int index) => cases[key] = [.. cases[key].Take(index), text];

    public static void RemoveCase(object key) => cases.Remove(key);

    public static string Release(object key) => string.Join('\n', cases[key].Select((text, index) => $"{index + 1}. {text}"));

    public static void Log(object key) => Gemtide.Engine.Log.Info(Release(key));

    public static void PanelLog(object key) => DebugPanel.Log($"case #{key.GetHashCode()}", "DebugCases", Release(key));
}
