using System.Reflection;

namespace Gemtide.Pack;

/// <summary>
/// Checks lists whose entries have a key (<see cref="ListKeyAttribute"/>). Reports keys that are used twice, and missing keys if the list
/// has to be complete.
/// </summary>
static class KeyedLists
{
    public static void Check(Type itemType, Element list, Action<Place, string> report)
    {
        if (Array.Find(itemType.GetMembers(Member.Declared), member => member.IsDefined(typeof(ListKeyAttribute))) is not { } key)
            return;

        var given = list.Children.SelectMany(item => item.Settings)
            .Where(setting => setting.Name.Equals(key.Name, StringComparison.OrdinalIgnoreCase))
            .ToLookup(setting => setting.Value, StringComparer.OrdinalIgnoreCase);
        foreach (var again in given.SelectMany(same => same.Skip(1)))
            report(again.Place, $"\"{again.Value}\" has an entry in line {given[again.Value].First().Place.Line} already");

        if (!key.GetCustomAttribute<ListKeyAttribute>()!.IsComplete)
            return;
        var type = (key as PropertyInfo)?.PropertyType ?? ((FieldInfo)key).FieldType;
        if (Enum.GetNames(type).Where(name => !given.Contains(name)).ToList() is { Count: > 0 } missing)
            report(list.Place, $"no entry for {string.Join(", ", missing)}");
    }
}
