using System.Reflection;
using Pelagon;
using Pelagon.FilteredLoggerConfigurator;

namespace Gemtide.Pack;

/// <summary>Stands in for an editor of the SDK's configuration: a field takes only what its class and its marks allow.</summary>
static class SdkConfig
{
    public static void Check(string path, Action<Place, string> report)
    {
        var nodes = ReflectionUtility.GetInheritingTypes(typeof(ConfigNode)).Select(type => (ConfigNode)ReflectionUtility.CreateInstance(type)!)
            .Select(node => (node.Key, Type: node.GetType()))
            .Append((LoggerConfiguratorConfigNode.ConfigKey, typeof(LoggerConfiguratorConfigNode)))
            .ToLookup(node => node.Item1, node => node.Item2);
        var file = new JsonFile(path);
        var check = new RecordCheck(file, Fields, report);
        foreach (var (key, part) in file.Root.Parts)
        {
            if (nodes[key].FirstOrDefault() is { } type)
                check.Compare(part, type);
            else
                check.ReportUnknown(part, "record of the SDK with the key", key, nodes.Select(node => node.Key));
        }
    }

    static IEnumerable<RecordMember> Fields(Type type) =>
        from field in JsonUtility.GetSerializableFields(type)
        let name = field.GetCustomAttribute<SerializeToJsonAsAttribute>()?.Alias ?? field.Name
        select new RecordMember(name, field.FieldType, field.GetCustomAttribute<SelectorAttribute>()?.InsertElements);
}
