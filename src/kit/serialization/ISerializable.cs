namespace Zentro;

/// <summary>An object that can be written as text and read again. Its class needs a constructor without parameters.</summary>
public interface ISerializable
{
    void Serialize(Writer writer);

    void Deserialize(Reader reader);
}

/// <summary>The class can also be read under its name without the namespace. It is always written with its full name.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public class SerializeShort : Attribute;

/// <summary>The class can also be read under the name <c>key</c>. It is always written with its full name.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class SerializeAs(string key) : SerializeShort
{
    public readonly string key = key.IsNullOrEmpty() ? throw new NullReferenceException(nameof(key)) : key;
}

public static class ISerializableExtensions
{
    /// <summary>
    /// Copies an object by writing it to a text and reading that text. Values that the object doesn't write have their defaults in the
    /// copy.
    /// </summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(serializable))]
    public static S? Clone<S>(this S? serializable) where S : ISerializable
    {
        if (serializable is null)
            return default;
        var copy = (ISerializable)Activator.CreateInstance(serializable.GetType(), nonPublic: true)!;
        Serializator.FromTextData(copy, Serializator.ToTextData(serializable));
        return (S)copy;
    }
}
