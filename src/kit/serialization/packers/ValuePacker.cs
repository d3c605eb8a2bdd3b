namespace Zentro;

/// <summary>Converts values of one type to text and back. Classes that implement this are found automatically.</summary>
public interface IValuePacker
{
    bool IsSuitable(object? obj);

    bool IsSuitable<K>();

    void Pack(string? key, object obj, Writer writer);

    K? Unpack<K>(Reader.Entry entry);
}

/// <summary>
/// A packer that first creates an object and then fills it, so that the caller can set it up in between. The packer must not keep the
/// object in a field, because reads can be nested and can run on several threads.
/// </summary>
public interface IValuePackerPreset
{
    object Prepare(Reader.Entry entry);

    void Fill(object prepared, Reader.Entry entry);
}

public abstract class ValuePacker<T> : IValuePacker
{
    public virtual bool IsSuitable(object? obj) => obj is T;

    public virtual bool IsSuitable<K>() => typeof(T).IsAssignableFrom(typeof(K));

    public virtual void Pack(string? key, object obj, Writer writer)
    {
        if (obj is T value)
            Pack(key, value, writer);
        else
            ZDebug.Log.Error("Cast Issue:\n{0}\n{1}".FormatText(typeof(T), obj));
    }

    public void Pack(string? key, T value, Writer writer)
    {
        if (SkipDefaultValue(out var skipped) && EqualityComparer<T?>.Default.Equals(value, skipped))
            return;
        if (!key.IsNullOrEmpty())
            writer.AddKey(key);
        try
        {
            PackValue(value, writer);
        }
        catch (Exception failure)
        {
            ZDebug.Log.Exception(failure);
        }
    }

    public virtual K? Unpack<K>(Reader.Entry entry) => UnpackValue(entry, typeof(K)) is K value ? value : default;

    /// <summary>
    /// Override this to write no entry for a default value: set <paramref name="value"/> to the default, and return true.
    /// </summary>
    public virtual bool SkipDefaultValue(out T? value)
    {
        value = default;
        return false;
    }

    public abstract void PackValue(T value, Writer writer);

    public abstract T? UnpackValue(Reader.Entry entry, Type targetType);
}

/// <summary>Writes and reads objects whose class can't implement <see cref="ISerializable"/> itself.</summary>
public abstract class ExternalValuePacker<T> : ValuePacker<T>, IValuePackerPreset where T : class, new()
{
    public override void PackValue(T value, Writer writer)
    {
        using var nested = writer.Subwriter();
        Serialize(value, nested);
    }

    public override T UnpackValue(Reader.Entry entry, Type targetType)
    {
        var value = new T();
        Fill(value, entry);
        return value;
    }

    public object Prepare(Reader.Entry entry) => new T();

    public void Fill(object prepared, Reader.Entry entry) => Deserialize((T)prepared, new Reader(entry));

    public abstract void Serialize(T value, Writer writer);

    public abstract void Deserialize(T value, Reader reader);
}
