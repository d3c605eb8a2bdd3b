/*
 * Turns an object graph into compact JSON text by recursion. Write handles one value: it swaps in
 * a replacement if there is one, appends simple values as the text from Scalar, and hands the rest
 * to WriteComposite. That picks the members and passes them to WriteMembers, which calls Write
 * again for each. The text grows in one shared builder that isn't cleared, so an instance serves
 * one Serialize call. JsonSerializationArgs carries the field, whose attributes steer the output,
 * the data provider, the path and the depth down the recursion.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Pelagon;

/// <summary>Converts objects to JSON by writing their fields. Values that can't be written are logged and left out.</summary>
sealed class JsonSerializer
{
    readonly StringBuilder _text = new();
    readonly Dictionary<Type, List<FieldInfo>> _fieldCache = [];

    public string Serialize(object? value)
    {
        // The root has no field, so only attributes on its class count. If the root itself is
        // refused, the result is an empty text.
        Write(value, new JsonSerializationArgs(Field: null, DataProvider: null, CurrentPath: "", Depth: 0));
        return _text.ToString();
    }

    static string Quoted(string? text) => Json.Enquote(Json.Escape(text));

    /// <summary>
    /// A null result means that the value isn't simple and must be written as a composite. The
    /// unquoted JsonProperty case comes before SmartProperty&lt;string&gt;, which would match it
    /// too and add quotes.
    /// </summary>
    static string? Scalar(object? value, JsonSerializationArgs args) => value switch
    {
        null => JsonProperty.NullText,
        bool flag => flag ? "true" : "false",
        Enum member => args.Bears<SerializeToJsonAsStringAttribute>() ? Quoted(member.ToString()) : member.ToString("D"),
        JsonProperty { EnquoteValue: false } leaf => leaf.Value,
        SmartProperty<string> leaf => Quoted(leaf.Value),
        string or char or Color or Color32 => Quoted(value.ToString()),
        Rect area => Quoted(FormattableString.Invariant($"{area.X} {area.Y} {area.Width} {area.Height}")),
        DateTime moment => Quoted(moment.ToString("s")),
        TimeSpan span => Quoted(span.ToString("c")),
        _ => JsonUtility.IsNumber(value.GetType()) ? Convert.ToString(value, CultureInfo.InvariantCulture) : null,
    };

    /// <summary>Converts an array with several dimensions to a list of lists.</summary>
    static List<object?> Rows(Array array, int[] above) =>
    [
        .. Enumerable.Range(0, array.GetLength(above.Length))
            .Select(i => above.Length + 1 == array.Rank ? array.GetValue([.. above, i]) : Rows(array, [.. above, i])),
    ];

    /// <summary>
    /// A subtree wins over a property with the same key.
    /// </summary>
    static object? MemberOf(PropertyTree tree, string key) => (object?)tree.PropertyTrees.GetValueOrDefault(key) ?? tree.Properties[key];

    /// <summary>
    /// Returns null if the dictionary is acceptable. Dictionary&lt;int, string&gt; passes, but
    /// Dictionary&lt;decimal, string&gt; is refused, because decimal is neither string, an enum nor
    /// a primitive.
    /// </summary>
    static string? RefusalOf(IDictionary map) => map.GetType().GenericTypeArguments switch
    {
        [] => "Can't serialize non-generic dictionary",
        [var key, _] => JsonUtility.IsKeyType(key) ? null : $"Type {key} can't be used as a key in serialized dictionary!",
        _ => "Can't serialize dictionary of different number of args than 2!",
    };

    /// <summary>Returns false if the value can't be written.</summary>
    bool Write(object? value, JsonSerializationArgs args)
    {
        if (args.Bears<GenericObjectAttribute>() && args.DataProvider?.GetGenericData(args.CurrentPath) is { } generic)
            value = (object?)generic.GetProperty(JsonUtility.InstanceValueKey) ?? generic;
        if (value is ICustomJsonSerialization custom)
            value = custom.Serialize();
        // Scalar returns a text for null, so value can't be null after this block.
        if (Scalar(value, args) is { } scalar)
        {
            _text.Append(scalar);
            return true;
        }
        var refusal = value is IDictionary map ? RefusalOf(map) : null;
        // Simple values are already written, so the depth limit stops only objects and
        // collections. It also ends the recursion for an object that contains itself.
        if (refusal != null || args.Depth >= JsonParser.MaxDepth || JsonUtility.IsNotSerializable(value!.GetType()))
        {
            Log.Error(refusal ?? $"Unable to parse object {value} of type {value!.GetType()} with key {args.CurrentPath}");
            return false;
        }
        WriteComposite(value, args);
        return true;
    }

    void WriteComposite(object value, JsonSerializationArgs args)
    {
        switch (value)
        {
            case PropertyTree tree:
                WriteMembers(tree.Keys.Select(key => (key, MemberOf(tree, key), (FieldInfo?)null)), tree.HasSequentialLayout, args);
                break;
            // A dictionary is also IEnumerable, so this case must come before the one for
            // sequences. If the field bears SerializeToJsonDirectlyAttribute, neither applies and
            // the collection is written by its fields.
            case IDictionary map when !args.Bears<SerializeToJsonDirectlyAttribute>():
                var keys = map.Keys.Cast<object>();
                WriteMembers(keys.Select(key => (FormattableString.Invariant($"{key}"), map[key], args.Field)), asArray: false, args);
                break;
            case IEnumerable items when !args.Bears<SerializeToJsonDirectlyAttribute>():
                // Enumerating a two-dimensional array would flatten it. Rows keeps the shape, so
                // an int[2, 3] becomes two lists of three.
                var elements = items is Array { Rank: > 1 } array ? Rows(array, []) : items.Cast<object?>();
                // Elements inherit the collection's field, so an attribute on a list of enums
                // applies to each enum in it.
                WriteMembers(elements.Select((element, index) => ($"{index}", element, args.Field)), asArray: true, args);
                break;
            default:
                (value as ConfigNode)?.OnWillSerialize();
                // Paths are relative to the nearest provider above the value, so they start again
                // from "" here.
                var inside = value is IGenericDataProvider provider ? args with { DataProvider = provider, CurrentPath = "" } : args;
                WriteMembers(FieldsOf(value, args), asArray: false, inside);
                break;
        }
    }

    IEnumerable<(string, object?, FieldInfo?)> FieldsOf(object record, JsonSerializationArgs args)
    {
        var type = record.GetType();
        if (JsonUtility.EncodesInstanceType(type) || args.HidesTheType)
            yield return (JsonUtility.InstanceTypeKey, type.FullName, null);
        if (!_fieldCache.TryGetValue(type, out var fields))
            _fieldCache[type] = fields = JsonUtility.GetSerializableFields(type);
        foreach (var field in fields)
            yield return (JsonUtility.AliasOf(field) ?? field.Name, field.GetValue(record), field);
    }

    void WriteMembers(IEnumerable<(string Key, object? Value, FieldInfo? Field)> members, bool asArray, JsonSerializationArgs args)
    {
        // A comma is needed only if text has been added since the bracket. For a list with a
        // delegate and 5, start is 1. The delegate is refused and the length goes back to 1, so 5
        // gets no comma and the result is [5].
        var start = _text.Append(asArray ? '[' : '{').Length;
        foreach (var (key, value, field) in members)
        {
            var before = _text.Length;
            _text.Append(before > start ? "," : "").Append(asArray ? "" : Quoted(key) + ":");
            if (!Write(value, args.GoDeeper(key, field)))
                _text.Length = before;
        }
        _text.Append(asArray ? ']' : '}');
    }

    /// <param name="Field">The field that contains the value to be written, or the collection with that value.</param>
    readonly record struct JsonSerializationArgs(FieldInfo? Field, IGenericDataProvider? DataProvider, string CurrentPath, int Depth)
    {
        /// <summary>Whether the name of the value's class must be written too.</summary>
        public bool HidesTheType => JsonUtility.EncodesInstanceType(Field)
            || (Field is { FieldType: var type } && (ReflectionUtility.GetArrayTypeElementType(type) ?? type).IsAbstract);

        public bool Bears<T>() where T : Attribute => Field?.IsDefined(typeof(T)) == true;

        /// <summary>
        /// From the root, the steps "items" and "0" give the paths "items" and "items/0".
        /// </summary>
        public JsonSerializationArgs GoDeeper(string step, FieldInfo? field) =>
            new(field, DataProvider, CurrentPath == "" ? step : $"{CurrentPath}/{step}", Depth + 1);
    }
}
