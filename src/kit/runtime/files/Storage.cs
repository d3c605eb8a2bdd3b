/*
 * Holds a list of items from a file and finds them by type, ID or flag. The constructor that takes
 * a file name loads at once through LoadFast, which then removes unwanted items and sorts the rest
 * if they can be compared. Lookups go through the list in order, so the first match wins. Changes
 * to the list reach the file only through Apply.
 */
using System.Collections;

namespace Zentro;

/// <summary>
/// Each value is a bit of its own, so flags can be combined: DefaultElement with DebugOnly is 2 + 8
/// = 10.
/// </summary>
[Flags]
public enum StorageElementFlags
{
    DefaultElement = 2,
    WorkInProgress = 4,
    DebugOnly = 8,
    ReleaseOnly = 16,
}

public interface IStorageElementExtraData
{
    StorageElementFlags storageElementFlags { get; set; }
}

public interface ISerializableID : ISerializable
{
    string ID { get; set; }
}

/// <summary>A catalogue of items of one kind, read from a file. If the file is missing, the catalogue is empty.</summary>
public sealed class Storage<S> : ISerializable, IEnumerable<S> where S : class, ISerializable
{
    readonly TextCatalog catalog;
    readonly bool encrypted;
    Func<S, bool>? filter;

    /// <summary>Creates an empty catalogue that has no file.</summary>
    public Storage()
    {
    }

    public Storage(string fileName, TextCatalog catalog, bool encrypted = false)
    {
        // The extension is added here, so callers pass the name without it.
        Name = fileName + ".zs";
        this.catalog = catalog;
        this.encrypted = encrypted;
        LoadFast();
    }

    public string Name { get; } = "";
    public bool IsLoaded { get; private set; }
    public List<S> items { get; } = [];

    CryptKey? Key => encrypted ? CryptKey.Get(KeyTexts.Catalogues) : null;

    public static Storage<S> Load(string fileName, TextCatalog catalog) => new(fileName, catalog);

    public void LoadFast()
    {
        IsLoaded = true;
        TextData.LoadInto(this, Name, catalog, Key);
        // A debug build drops items flagged ReleaseOnly, and other builds drop those flagged
        // DebugOnly. Items with neither flag stay in both.
        var otherBuild = Device.IsDebugBuild ? StorageElementFlags.ReleaseOnly : StorageElementFlags.DebugOnly;
        // Without a filter the comparison is null == false, which isn't true, so no item is
        // dropped for it.
        items.RemoveAll(item => Has(item, otherBuild) || filter?.Invoke(item) == false);
        // Sort can throw for items that can't be compared, so other kinds keep their order.
        if (typeof(S).IsAssignableTo(typeof(IComparable)) || typeof(S).IsAssignableTo(typeof(IComparable<S>)))
            items.Sort();
    }

    /// <summary>Writes the file. This works only for <see cref="TextCatalog.Persistent"/>, the player's own folder.</summary>
    public void Apply() => TextData.SaveFrom(this, Name, catalog, Key);

    /// <summary>
    /// Filters the present items at once, because the constructor may have loaded them already, and
    /// keeps the filter for later loads. Passing null doesn't bring removed items back; that takes
    /// another LoadFast.
    /// </summary>
    public void SetLoadFilter(Func<S, bool>? filter)
    {
        this.filter = filter;
        if (IsLoaded && filter != null)
            items.RemoveAll(item => !filter(item));
    }

    public IEnumerable<T> Items<T>() => items.OfType<T>();

    public T? GetItem<T>(Func<T, bool>? filter = null) where T : class
    {
        foreach (var item in items)
        {
            if (item is T wanted && filter?.Invoke(wanted) != false)
                return wanted;
        }
        return null;
    }

    public S? GetItemByID(string? ID) => GetItemByID<S>(ID);

    public T? GetItemByID<T>(string? ID) where T : class
    {
        foreach (var item in items)
        {
            // Items without an ID property from ISerializableID never match. The comparison is
            // exact, including upper and lower case.
            if (item is T wanted and ISerializableID named && named.ID == ID)
                return wanted;
        }
        return null;
    }

    /// <summary>Returns the first item that is flagged as default or, if none is, the first item.</summary>
    public T? GetDefault<T>() where T : class => GetAllDefault<T>().FirstOrDefault() ?? GetItem<T>();

    /// <summary>
    /// The query runs when it is enumerated, so it sees the list as it is then. Changing the list
    /// during the enumeration throws an exception.
    /// </summary>
    public IEnumerable<T> GetAllDefault<T>() => items.Where(item => Has(item, StorageElementFlags.DefaultElement)).OfType<T>();

    public void Serialize(Writer writer) => writer.Write("items", items);

    public void Deserialize(Reader reader) => items.Reuse(reader.ReadCollection<S>("items").NotNull());

    public IEnumerator<S> GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// An item without extra data counts as having no flags.
    /// </summary>
    static bool Has(S item, StorageElementFlags flag) => item is IStorageElementExtraData extra && extra.storageElementFlags.HasFlag(flag);
}
