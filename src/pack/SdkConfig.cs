using System.Reflection;
using Pelagon;
using Pelagon.FilteredLoggerConfigurator;

namespace Gemtide.Pack;

/// <summary>Stands in for an editor of the SDK's configuration: a field takes only what its class and its marks allow.</summary>
static class SdkConfig
{
    public static void Check(string path, Action<Place, string> report)
    {
        var nodes = ReflectionUtility.GetInheritingTypes(typeof(ConfigNode))
            .ToLookup(type => ((ConfigNode)ReflectionUtility.CreateInstance(type)!).Key)
            .ToDictionary(same => same.Key, same => same.First());
        nodes[LoggerConfiguratorConfigNode.ConfigKey] = typeof(LoggerConfiguratorConfigNode);

        var file = new JsonFile(path);
        var check = new RecordCheck(file, Fields, report);
        foreach (var (key, part) in file.Root.Parts)
        {
            if (nodes.TryGetValue(key, out var type))
                check.Compare(part, type);
            else
                check.ReportUnknown(part, "record of the SDK with the key", key, nodes.Keys);
        }
    }

    static IEnumerable<RecordMember> Fields(Type type) =>
        from field in JsonUtility.GetSerializableFields(type)
        let name = field.GetCustomAttribute<SerializeToJsonAsAttribute>()?.Alias ?? field.Name
        select new RecordMember(name, field.FieldType, field.GetCustomAttribute<SelectorAttribute>()?.InsertElements);
}
