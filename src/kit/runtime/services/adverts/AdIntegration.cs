namespace Zentro.Advertising;

public enum AdPlatform { Android = 1, iOS = 2 }

public interface IAdIntegrationPreloadable
{
    bool IsReadyToPreload(AdType type);

    void Preload(AdType type);

    bool IsLoading(AdType type);

    bool IsReady(AdType type);
}

/// <summary>
/// Marks an adapter whose adverts only replace real ones. Even if it is ready, the game still tries to load a real advert.
/// </summary>
public interface IAdIntegrtaionUseless;

public abstract class AdIntegration : Integration
{
    public AdType typeMask = (AdType)~0;

    /// <summary>If several adapters are ready, the one with the highest weight shows the advert.</summary>
    public int weight;

    public List<AppKey> appKeys = [];
    public List<AdKey> adKeys = [];

    public static AdPlatform GetPlatform() => AdPlatform.Android;

    public override void Initialize()
    {
        if (typeMask != 0)
            Adverts.Register(this);
    }

    /// <summary>Is called every ten seconds.</summary>
    public virtual void OnUpdate() { }

    public abstract bool IsReady(AdType type);

    public virtual string? LogState(AdType type) => IsReady(type).ToString();

    /// <summary>
    /// Shows an advert. Calls <paramref name="onComplete"/> when the player has earned the reward, and <paramref name="callback"/> when the
    /// advert has ended.
    /// </summary>
    public abstract void Show(AdType type, Action onComplete, Action<Adverts.Callback> callback);

    /// <summary>Returns the key for this place in the game or, if there is none, the key without a place.</summary>
    public AdKey? GetAdKey(AdType type, string? placeID = null) => adKeys
        .Where(key => key.platform == GetPlatform() && key.type == type)
        .FirstOrDefaultFiltered(key => key.placeID == placeID, key => string.IsNullOrEmpty(key.placeID));

    public IEnumerable<AdKey> GetSuitableAdKeys() => adKeys.Where(key => key.platform == GetPlatform() && (key.type & typeMask) != 0);

    public AppKey? GetAppKey() => appKeys.Find(key => key.platform == GetPlatform());

    public bool IsUseless() => this is IAdIntegrtaionUseless;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("mask", typeMask);
        writer.Write("weight", weight);
        writer.Write("appKeys", appKeys);
        writer.Write("adKeys", adKeys);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("mask", ref typeMask);
        reader.Read("weight", ref weight);
        appKeys = [.. reader.ReadCollection<AppKey>("appKeys").NotNull()];
        adKeys = [.. reader.ReadCollection<AdKey>("adKeys").NotNull()];
    }
}

public sealed class AppKey : ISerializable
{
    public string? key;
    public AdPlatform platform;

    public void Serialize(Writer writer)
    {
        writer.Write("key", key);
        writer.Write("platform", platform);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("key", ref key);
        reader.Read("platform", ref platform);
    }
}

public sealed class AdKey : ISerializable
{
    public string? key;
    public string? placeID;
    public AdPlatform platform;
    public AdType type;

    public void Serialize(Writer writer)
    {
        writer.Write("key", key);
        writer.Write("placeID", placeID);
        writer.Write("platform", platform);
        writer.Write("adType", type);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("key", ref key);
        reader.Read("placeID", ref placeID);
        reader.Read("platform", ref platform);
        reader.Read("adType", ref type);
    }
}
