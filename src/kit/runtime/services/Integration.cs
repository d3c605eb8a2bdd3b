namespace Zentro;

/// <summary>
/// An adapter to a service, such as adverts or analytics. It is configured in the file of <see cref="storage"/>, and started at launch.
/// </summary>
public abstract class Integration : ISerializable, IStorageElementExtraData
{
    public const int INITIALIZE_ORDER = -900;

    public bool active = true;

    public static Storage<Integration> storage => field ??= new("Integrations", TextCatalog.StreamingAssets, encrypted: true);

    public StorageElementFlags storageElementFlags { get; set; }

    bool IsUsable => active && HasAllNecessarySDK();

    public static I? Get<I>() where I : Integration => storage.GetItem<I>(static integration => integration.IsUsable);

    public abstract string GetName();

    public virtual void Initialize()
    {
    }

    /// <summary>Whether the outside library that the adapter needs is part of the build.</summary>
    public virtual bool HasAllNecessarySDK() => true;

    public virtual void Serialize(Writer writer)
    {
        writer.Write("active", active);
        writer.Write("storageElementFlags", storageElementFlags);
    }

    public virtual void Deserialize(Reader reader)
    {
        reader.Read("active", ref active);
        storageElementFlags = reader.Read<StorageElementFlags>("storageElementFlags");
    }

    [OnLaunch(INITIALIZE_ORDER)]
    static void InitializeOnLoad()
    {
        if (!OnceAccess.GetAccess("Integration"))
            return;
        // If one service fails to start, the others and the game must start anyway.
        foreach (var integration in storage.Where(integration => integration.IsUsable))
            Guarded.Run(integration, static integration => integration.Initialize());
    }
}
