namespace Pelagon;

public enum StringNullTreatment
{
    /// <summary>The text "null" is read as null.</summary>
    Default,
    NullToString,
}

/// <summary>A type that converts itself to and from a tree, instead of having its fields written and read.</summary>
public interface ICustomJsonSerialization
{
    PropertyTree Serialize();
    void Deserialize(PropertyTree tree);
}

/// <summary>Includes a field although it isn't public.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializeToJsonAttribute : Attribute;

[AttributeUsage(AttributeTargets.Field)]
public sealed class DontSerializeToJsonAttribute : Attribute;

/// <summary>Writes the field with <paramref name="alias"/> as its key. Reading accepts the field's own name too.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializeToJsonAsAttribute(string alias) : Attribute
{
    public string Alias => alias;
}

/// <summary>Writes an enum value by its name, not as a number.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializeToJsonAsStringAttribute : Attribute;

/// <summary>For a field whose value is a collection class with fields of its own: writes those fields, not the elements.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializeToJsonDirectlyAttribute : Attribute;

/// <summary>Writes the name of the value's class too, so that an object of the same class is created on reading.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class EncodeInstanceTypeToJsonAttribute : Attribute;

/// <summary>
/// If the enclosing <see cref="IGenericDataProvider"/> has data for this field, the data are written instead of the field's value.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GenericObjectAttribute : Attribute;
