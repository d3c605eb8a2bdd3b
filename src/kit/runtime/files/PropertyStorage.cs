namespace Zentro;

/// <summary>A settings object with a file of its own.</summary>
public interface IPropertyStorage : ISerializable
{
    string FileName { get; }
    TextCatalog Catalog { get; }
    bool Encrypted { get; }
}

public static class PropertyStorage
{
    static readonly Dictionary<Type, IPropertyStorage> loadedStorages = [];

    /// <summary>
    /// Reads the object from its file on the first call, and returns the same object after that. If reading fails, returns an object with
    /// default values, and the next call tries again.
    /// </summary>
    public static T Load<T>() where T : IPropertyStorage, new()
    {
        if (loadedStorages.TryGetValue(typeof(T), out var loaded))
            return (T)loaded;
        var storage = new T();
        try
        {
            Load(storage);
            loadedStorages[typeof(T)] = storage;
        }
        catch (Exception failure)
        {
            Log.Exception(failure, $"loading {storage.FileName}");
        }
        return storage;
    }

    public static void Load(IPropertyStorage storage) => TextData.LoadInto(storage, storage.FileName, storage.Catalog, KeyOf(storage));

    public static void Save(IPropertyStorage storage) => TextData.SaveFrom(storage, storage.FileName, storage.Catalog, KeyOf(storage));

    public static CryptKey? KeyOf(IPropertyStorage storage) => storage.Encrypted ? CryptKey.Get(KeyTexts.Properties) : null;
}
