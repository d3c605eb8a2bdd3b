using System.IO.Enumeration;
using System.Text.Json;

namespace Gemtide.Pack;

/// <summary>Finds misspelt entries and misspelt names of sounds in the rules for sounds. The game would ignore them.</summary>
static class SoundCheck
{
    /// <param name="clips">
    /// The names of all sound files. If there are none, as in some tests, the names in the rules are not checked.
    /// </param>
    public static void Run(JsonFile rules, IReadOnlyCollection<string> clips, Action<Place, string> report)
    {
        var check = new RecordCheck(rules, Members, report);
        check.Compare(rules.Root, typeof(SoundRules));
        if (clips.Count == 0)
            return;

        var groups = PartsOf(rules.Root, "groups").SelectMany(group => PartsOf(group, "clips"));
        foreach (var pattern in PartsOf(rules.Root, "loud").Concat(groups))
            if (!clips.Any(clip => FileSystemName.MatchesSimpleExpression(pattern.Text, clip)))
                check.ReportUnknown(pattern, "sound", pattern.Text, clips);
    }

    static IEnumerable<JsonPart> PartsOf(JsonPart part, string name) => part.Parts.TryGetValue(name, out var list) ? list.Parts.Values : [];

    static IEnumerable<RecordMember> Members(Type type) =>
        from property in type.GetProperties()
        where property.CanWrite
        select new RecordMember(JsonNamingPolicy.CamelCase.ConvertName(property.Name), property.PropertyType);
}
