namespace Pelagon;

public enum JsonObjectType { String, Object, Number, Boolean, Array, Null }

/// <summary>A property that remembers the type of its JSON value, so that it is written back in the same way.</summary>
public sealed class JsonProperty(string? value = null, JsonObjectType objectType = JsonObjectType.String) : SmartProperty<string>(value)
{
    public const string NullText = "null";

    public JsonObjectType ObjectType { get; set; } = objectType;
    public bool EnquoteValue => ObjectType == JsonObjectType.String;

    internal static JsonObjectType KindOf(SmartProperty<string> leaf) => (leaf as JsonProperty)?.ObjectType ?? JsonObjectType.String;

    /// <summary>Copies a property. Returns JSON's null if there is none to copy.</summary>
    internal static JsonProperty CopyOf(SmartProperty<string>? leaf) =>
        leaf is null ? new JsonProperty(NullText, JsonObjectType.Null) : new JsonProperty(leaf.Value, KindOf(leaf));
}
