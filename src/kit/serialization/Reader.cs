using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentro;

/// <summary>
/// Reads the values of one object, by their keys, from a text that <see cref="Writer"/> has written. An empty value is read as the default
/// of its type, so an empty string becomes null.
/// </summary>
public sealed class Reader(Reader.Entry data)
{
    public readonly Entry data = data;

    public Reader(string textData) : this(Parse(textData))
    {
    }

    public static Entry Parse(string text) => new Parser(text).Parse();

    public Entry? FindEntry(string key) => data.Find(key ?? throw new NullReferenceException(nameof(key)));

    /// <summary>Fills an existing object. If the text names a class, the name is ignored.</summary>
    public bool Deserialize(string key, ISerializable serializable)
    {
        if (FindEntry(key) is not { } entry)
            return false;
        serializable.Deserialize(new Reader(entry));
        return true;
    }

    public T? Read<T>(string key, Action<T>? setup = null)
    {
        T value = default!;
        Read(key, ref value, setup);
        return value;
    }

    /// <summary>
    /// If the key is missing, <paramref name="value"/> isn't changed. If the entry is empty or can't be read, <paramref name="value"/>
    /// becomes the default of its type.
    /// </summary>
    public bool Read<T>(string key, ref T value, Action<T>? setup = null) =>
        FindEntry(key) is { } entry && Serializator.GetPacker<T>() is { } packer && Unpack(entry, setup, packer, out value!);

    /// <summary>
    /// Use this for properties, which can't be passed by reference. If the key is missing, <paramref name="present"/> is returned.
    /// </summary>
    public T ReadOr<T>(string key, T present)
    {
        Read(key, ref present);
        return present;
    }

    public IEnumerable<T?> ReadCollection<T>(string key, Action<T>? setup = null)
    {
        if (FindEntry(key) is not { HasChilds: true } list || Serializator.GetPacker<T>() is not { } packer)
            yield break;
        foreach (var item in list.childs)
        {
            if (Unpack(item, setup, packer, out var value))
                yield return value;
        }
    }

    /// <summary>An entry without a key gets an empty string as its key, because a dictionary allows no null.</summary>
    public IEnumerable<KeyValuePair<string, T?>> ReadDictionary<T>(string key, Action<T>? setup = null)
    {
        if (FindEntry(key) is not { HasChilds: true } dictionary || Serializator.GetPacker<T>() is not { } packer)
            yield break;
        foreach (var item in dictionary.childs)
        {
            if (Unpack(item, setup, packer, out var value))
                yield return new(item.key ?? "", value);
        }
    }

    /// <summary>Creates an object of the class that this reader's data names, and fills it with the data.</summary>
    public ISerializable? ReadSerializable(Action<ISerializable>? setup = null) =>
        Unpack(data, setup, Serializator.GetPacker<ISerializable>()!, out var value) ? value : null;

    static bool Unpack<T>(Entry entry, Action<T>? setup, IValuePacker packer, out T? value)
    {
        value = default;
        if (!entry.HasChilds && entry.value.IsNullOrEmpty())
            return true;
        try
        {
            if (packer is IValuePackerPreset preset)
            {
                RuntimeHelpers.EnsureSufficientExecutionStack();
                var prepared = preset.Prepare(entry);
                setup?.Invoke((T)prepared);
                preset.Fill(prepared, entry);
                if (prepared is not T filled)
                    return false;
                value = filled;
            }
            else
            {
                value = packer is ValuePacker<T> exact ? exact.UnpackValue(entry, typeof(T)) : packer.Unpack<T>(entry);
            }
            return value is not null;
        }
        catch (Exception failure)
        {
            ZDebug.Log.Exception(failure);
            return false;
        }
    }

    /// <summary>A node of the parsed text: a single value, or an object with children.</summary>
    public sealed class Entry(string? key = null, string? value = null)
    {
        public readonly string? key = key;
        public readonly string? value = value;

        // Created on first use, because most entries are single values and have no children.
        List<Entry>? list;

        public List<Entry> childs => list ??= [];

        public bool HasChilds => list is { Count: > 0 };

        public override string ToString() => $"{key ?? "<null>"}: {value ?? "<null>"} (+{list?.Count ?? 0})";

        internal void SetChilds(ReadOnlySpan<Entry> entries)
        {
            if (!entries.IsEmpty)
                list = [.. entries];
        }

        internal Entry? Find(string key)
        {
            foreach (var child in CollectionsMarshal.AsSpan(list))
            {
                if (child.key == key)
                    return child;
            }
            return null;
        }
    }
}
