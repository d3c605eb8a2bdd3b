/*
 * Walks through a JSON file and a C# type side by side. Compare chooses the route by type: single
 * values are tested at once, while dictionaries, lists and objects lead back to Compare for each
 * part inside. Which entries an object may have is decided by the function passed in as membersOf,
 * so the same walk serves the server's records and the SDK's files. A mismatch is reported at its
 * place and the walk goes on beside it, so one run can find several mistakes.
 */
using System.Text.Json;
using Newtonsoft.Json.Serialization;
using Pelagon;

namespace Gemtide.Pack;

/// <summary>An entry that a class reads from JSON, with the type of its value.</summary>
/// <param name="Choices">The allowed texts, or null if any text is allowed.</param>
readonly record struct RecordMember(string Name, Type Type, IReadOnlyList<string>? Choices = null);

/// <summary>
/// Compares a JSON file with the class that it is read into. In the running game, entries that don't fit are left out, often without an
/// error.
/// </summary>
sealed class RecordCheck(JsonFile file, Func<Type, IEnumerable<RecordMember>> membersOf, Action<Place, string> report)
{
    /// <summary>
    /// The resolver remembers the contracts it has built, so one instance is shared.
    /// </summary>
    static readonly DefaultContractResolver Contracts = new();

    /// <summary>The entries that a class of the game reads from the server's JSON.</summary>
    public static IEnumerable<RecordMember> Properties(Type type) =>
        from property in ((JsonObjectContract)Contracts.ResolveContract(type)).Properties
        where property is { Ignored: false, Writable: true }
        select new RecordMember(property.PropertyName!, property.PropertyType!);

    /// <summary>The type in plain words, for error messages.</summary>
    public static string Wanted(Type type) => Type.GetTypeCode(type) switch
    {
        _ when type.IsEnum => $"one of {string.Join(", ", Enum.GetNames(type))}",
        TypeCode.Boolean => "true or false",
        TypeCode.String => "a text",
        >= TypeCode.SByte and <= TypeCode.UInt64 => "a whole number",
        TypeCode.Single or TypeCode.Double or TypeCode.Decimal => "a number",
        _ => $"a {type.Name}",
    };

    /// <summary>
    /// Checks only what the file contains: an entry that the class knows but the file lacks isn't
    /// reported.
    /// </summary>
    public void Compare(JsonPart part, Type type, IReadOnlyList<string>? choices = null)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // Null passes for every type, and for types that take anything or read themselves there is
        // nothing to compare with.
        if (part.Kind == JsonTokenType.Null || type == typeof(object) || type.IsAssignableTo(typeof(ICustomJsonSerialization)))
            return;
        // Values go first. For a dictionary the last type argument counts, so Dictionary<string,
        // int> has each value compared with int and its keys left unchecked.
        if (IsValue(type))
            CompareValue(part, type, choices);
        else if (ReflectionUtility.IsDictionary(type))
            CompareAll(part, JsonTokenType.StartObject, type.GenericTypeArguments[^1]);
        else if (ReflectionUtility.GetArrayTypeElementType(type) is { } element)
            CompareAll(part, JsonTokenType.StartArray, element);
        else if (Is(part, JsonTokenType.StartObject))
            CompareMembers(part, type);
    }

    public void ReportUnknown(JsonPart part, string what, string name, IEnumerable<string> known) =>
        report(file.PlaceOf(part), ContentException.Unknown(what, name, known).Message);

    /// <summary>
    /// An enum has the type code of its number and so counts as a value. The structs named here
    /// share the code Object with classes and would otherwise be searched for members; IsKind
    /// accepts only a text for them.
    /// </summary>
    static bool IsValue(Type type) => Type.GetTypeCode(type) != TypeCode.Object
        || type == typeof(TimeSpan) || type == typeof(Color) || type == typeof(Color32) || type == typeof(Rect);

    void CompareMembers(JsonPart part, Type type)
    {
        var members = membersOf(type).ToList();
        foreach (var (name, value) in part.Parts)
        {
            // Members are structs, so a failed search gives a default one, recognized by its null
            // name. Upper and lower case must match.
            if (members.Find(member => member.Name == name) is { Name: not null } member)
                Compare(value, member.Type, member.Choices);
            else
                ReportUnknown(value, $"entry of {type.Name} named", name, members.Select(each => each.Name));
        }
    }

    void CompareAll(JsonPart part, JsonTokenType kind, Type element)
    {
        if (!Is(part, kind))
            return;
        foreach (var inner in part.Parts.Values)
            Compare(inner, element);
    }

    void CompareValue(JsonPart part, Type type, IReadOnlyList<string>? choices)
    {
        // Only texts are looked up among an enum's names. A number goes to the second test, which
        // refuses it if no name has that value, except for flags, where 3 may combine 1 and 2.
        if (type.IsEnum && part.Kind == JsonTokenType.String)
            choices = Enum.GetNames(type);
        // An empty text skips the list of choices and is judged by the second test alone.
        if (choices != null && part.Text != "" && !choices.Contains(part.Text))
            ReportUnknown(part, type.IsEnum ? type.Name : "class for this", part.Text, choices);
        else if (!IsKind(part.Kind, type) || !JsonDeserializer.TryParseValueType(type, part.Text, out var value)
            || (value is Enum && !type.IsDefined(typeof(FlagsAttribute), false) && !Enum.IsDefined(type, value)))
            report(file.PlaceOf(part), $"{Wanted(type)} belongs here, not {Shown(part)}");
    }

    /// <summary>
    /// Relies on the order of TypeCode, where the numeric types run from SByte to Decimal and
    /// DateTime and String follow. A quoted "5" is refused for an int, and a bare 5 for a string.
    /// </summary>
    static bool IsKind(JsonTokenType kind, Type type) => kind switch
    {
        JsonTokenType.Number => type.IsEnum || Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.Decimal,
        JsonTokenType.True or JsonTokenType.False => type == typeof(bool),
        JsonTokenType.String => type.IsEnum || Type.GetTypeCode(type) is TypeCode.Object or TypeCode.Char or >= TypeCode.DateTime,
        _ => false,
    };

    static string Shown(JsonPart part) => part.Kind switch
    {
        JsonTokenType.StartObject => "{ }",
        JsonTokenType.StartArray => "a list",
        JsonTokenType.String => $"\"{part.Text}\"",
        _ => part.Text,
    };

    /// <summary>
    /// Reports a wrong kind and also returns the answer, so that callers don't go into a part of
    /// the wrong shape.
    /// </summary>
    bool Is(JsonPart part, JsonTokenType kind)
    {
        if (part.Kind != kind)
            report(file.PlaceOf(part), $"{(kind == JsonTokenType.StartArray ? "a list" : "{ }")} belongs here, not {Shown(part)}");
        return part.Kind == kind;
    }
}
