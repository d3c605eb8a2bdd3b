namespace Zentro;

/// <summary>An object that stores itself as kit text. It must be creatable without arguments.</summary>
public interface ISerializable
{
    void Serialize(Writer writer);

    void Deserialize(Reader reader);
}

/// <summary>Lets a text name the class without its namespace. It is still written in full.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public class SerializeShort : Attribute;

/// <summary>Lets a text name the class by an alias. It is still written in full.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class SerializeAs(string key) : SerializeShort
{
    public readonly string key = key.IsNullOrEmpty() ? throw new NullReferenceException(nameof(key)) : key;
}

public static class ISerializableExtensions
{
    /// <summary>A copy as deep as the object's text: what it doesn't store starts fresh.</summary>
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
