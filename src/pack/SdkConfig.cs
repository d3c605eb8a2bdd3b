using System.Reflection;
using Pelagon;
using Pelagon.FilteredLoggerConfigurator;

namespace Gemtide.Pack;

/// <summary>Stands in for an editor of the SDK's configuration: a field takes only what its class and its marks allow.</summary>
static class SdkConfig
{
    /// <param name="name">By which the SDK loads the file.</param>
    public static void Check(string name, JsonFile file, Action<Place, string> report)
    {
        if (name == ConfigTools.ConfigResource)
            CheckNodes(file, report);
        else if (name == CoreModuleInfo.ResourceLoadPath)
            CheckModules(file, report);
    }

    static void CheckNodes(JsonFile file, Action<Place, string> report)
    {
        var nodes = ReflectionUtility.GetInheritingTypes(typeof(ConfigNode))
            .ToLookup(type => ((ConfigNode)ReflectionUtility.CreateInstance(type)!).Key)
            .ToDictionary(same => same.Key, same => same.First());
        nodes[LoggerConfiguratorConfigNode.ConfigKey] = typeof(LoggerConfiguratorConfigNode);

        var check = new RecordCheck(file, Fields, report);
        foreach (var (key, part) in file.Root.Parts)
        {
            if (nodes.TryGetValue(key, out var type))
                check.Compare(part, type);
            else
                check.ReportUnknown(part, "record of the SDK with the key", key, nodes.Keys);
        }
    }

    static void CheckModules(JsonFile file, Action<Place, string> report)
    {
        foreach (var same in file.Root.Parts.Values.GroupBy(module => module.Parts.GetValueOrDefault("id")?.Text))
            foreach (var again in same.Skip(1))
                report(file.PlaceOf(again), $"the module \"{same.Key}\" is listed already");
    }

    static IEnumerable<RecordMember> Fields(Type type) =>
        from field in JsonUtility.GetSerializableFields(type)
        let name = field.GetCustomAttribute<SerializeToJsonAsAttribute>()?.Alias ?? field.Name
        select new RecordMember(name, field.FieldType, field.GetCustomAttribute<SelectorAttribute>()?.InsertElements);
}
