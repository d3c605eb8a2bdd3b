namespace Pelagon;

public sealed class CoreModuleData
{
    public string id = "";

    /// <summary>A version number, optionally followed by a slash and the name of a release stream.</summary>
    public string version = "";
    public string displayName = "";

    public Version Version => Version.Parse(version.Split('/')[0]);
    public string? Stream => version.Split('/', 2) is [_, var stream] ? stream : null;
}

public static class CoreModuleInfo
{
    public const string ResourceLoadPath = "Core/CoreModuleVersions";

    public static IReadOnlyDictionary<string, CoreModuleData> Modules => field ??= Load().ToDictionary(module => module.id);
    public static IEnumerable<CoreModuleData> ModulesSorted => Modules.Values.OrderBy(module => module.id);
    public static IReadOnlyDictionary<string, string> Versions => field ??= Modules.Values.ToDictionary(m => m.id, m => m.version);

    public static bool HasKey(string moduleId) => Versions.ContainsKey(moduleId);

    static List<CoreModuleData> Load()
    {
        if (Resources.Find<string>(ResourceLoadPath) is { } text)
            return Json.DeserializeFromString<List<CoreModuleData>>(text) ?? [];
        Log.Error($"[{nameof(CoreModuleInfo)}] Could not load resource {ResourceLoadPath}");
        return [];
    }
}
