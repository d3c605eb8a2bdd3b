/*
 * Finds the class that belongs to a JSON file by the name it is loaded under, and lets RecordCheck
 * compare the two with members found by reflection.
 */
using System.Reflection;
using Pelagon;
using Pelagon.FilteredLoggerConfigurator;
using Pelagon.StandIns;

namespace Gemtide.Pack;

/// <summary>Checks the SDK's JSON files: each entry must fit the field that it is read into.</summary>
static class SdkConfig
{
    static readonly Dictionary<string, Type> Files = new()
    {
        [ConfigTools.ConfigResource] = typeof(Config),
        [CoreModuleInfo.ResourceLoadPath] = typeof(List<CoreModuleData>),
        [LocalRemoteConfig.Resource] = typeof(Dictionary<string, string>),
    };

    /// <param name="name">The name under which the SDK loads the file.</param>
    public static void Check(string name, JsonFile file, Action<Place, string> report)
    {
        // The entries of Config are named by the keys of its nodes, and those of other classes by
        // their fields.
        var check = new RecordCheck(file, type => type == typeof(Config) ? Nodes() : Fields(type), report);
        // A name that isn't listed is a mistake only below "Core/"; other JSON files pass
        // unchecked.
        if (Files.TryGetValue(name, out var type))
            check.Compare(file.Root, type);
        else if (name.StartsWith("Core/"))
            check.ReportUnknown(file.Root, "file of the SDK named", name, Files.Keys);
        if (name == CoreModuleInfo.ResourceLoadPath)
            CheckIds(file, report);
    }

    static void CheckIds(JsonFile file, Action<Place, string> report)
    {
        // The first module with an id is accepted and each later one reported: of the ids a, b, a,
        // the third.
        foreach (var same in file.Root.Parts.Values.GroupBy(module => module.Parts.GetValueOrDefault("id")?.Text))
            foreach (var again in same.Skip(1))
                report(file.PlaceOf(again), $"the module \"{same.Key}\" is listed already");
    }

    /// <summary>
    /// A node's key is known only to an instance, so one of each type is created to read it.
    /// </summary>
    static IEnumerable<RecordMember> Nodes() => ReflectionUtility.GetInheritingTypes(typeof(ConfigNode))
        .Select(type => new RecordMember(((ConfigNode)ReflectionUtility.CreateInstance(type)!).Key, type))
        .Append(new RecordMember(LoggerConfiguratorConfigNode.ConfigKey, typeof(LoggerConfiguratorConfigNode)));

    /// <summary>
    /// An alias replaces the field's name. Without a selector the choices are null, and any text is
    /// allowed.
    /// </summary>
    static IEnumerable<RecordMember> Fields(Type type) =>
        from field in JsonUtility.GetSerializableFields(type)
        let name = field.GetCustomAttribute<SerializeToJsonAsAttribute>()?.Alias ?? field.Name
        select new RecordMember(name, field.FieldType, field.GetCustomAttribute<SelectorAttribute>()?.InsertElements);
}
