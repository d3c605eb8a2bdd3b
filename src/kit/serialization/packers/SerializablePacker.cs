using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Serialization;
using Zentro.Utilities;

namespace Zentro;

/// <summary>Writes an object with the name of its class as the first entry, and reads it back as an object of that class.</summary>
public sealed class SerializablePacker : ValuePacker<ISerializable>, IValuePackerPreset
{
    const string TypeKey = "type";

    static readonly ConcurrentDictionary<string, Type?> incomingTypes = KnownNames();

    public override void PackValue(ISerializable value, Writer writer)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        using var nested = writer.Subwriter();
        nested.Write(TypeKey, TypeNamePacker.PackType(value.GetType()));
        value.Serialize(nested);
    }

    public override ISerializable UnpackValue(Reader.Entry entry, Type targetType)
    {
        var value = (ISerializable)Prepare(entry);
        Fill(value, entry);
        return value;
    }

    public object Prepare(Reader.Entry entry)
    {
        var name = entry.Find(TypeKey)?.value;
        if (name.IsNullOrEmpty())
            throw new SerializationException("'type' parameter is empty or doesn't exist");
        var type = FindType(name) ?? throw new SerializationException($"Uknown type for deserialization: {name}");
        return Activator.CreateInstance(type, nonPublic: true)!;
    }

    public void Fill(object prepared, Reader.Entry entry) => ((ISerializable)prepared).Deserialize(new Reader(entry));

    /// <summary>
    /// Finds only classes that implement <see cref="ISerializable"/>. Otherwise a text could name any class, and reading the text would run
    /// the constructor of that class.
    /// </summary>
    public static Type? FindType(string key) => incomingTypes.GetOrAdd(key, static name =>
        TypeNamePacker.UnpackType(name) is { } type && type.IsAssignableTo(typeof(ISerializable)) ? type : null);

    static ConcurrentDictionary<string, Type?> KnownNames()
    {
        var names = new ConcurrentDictionary<string, Type?>();
        foreach (var type in Utils.FindInheritorTypes<ISerializable>(exclude: true, wholeApplication: true))
        {
            if (!type.IsInstanceReadyType())
                continue;
            names[type.FullName!] = type;
            if (type.GetCustomAttribute<SerializeShort>(inherit: false) is { } mark)
                names[mark is SerializeAs alias ? alias.key : type.Name] = type;
        }
        return names;
    }
}
