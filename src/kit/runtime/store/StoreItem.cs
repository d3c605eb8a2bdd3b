/*
 * Holds the store's catalogue, in which goods, packs and currencies share one storage and are
 * picked out by type. At launch, Initialize runs on the stored items, which lets a subclass
 * connect itself before it is shown. Each currency also registers two reference values, its
 * balance and its symbol.
 */
using System.Collections;
using ZMatchThree.Meta;

namespace Zentro.Store;

/// <summary>An entry in the store's catalogue.</summary>
public class StoreItem : ISerializableID, IStorageElementExtraData
{
    public static Storage<StoreItem> storage => field ??= new("Store", TextCatalog.StreamingAssets, encrypted: true);

    public string ID { get; set; } = "";

    public StorageElementFlags storageElementFlags { get; set; }

    [LocalizationKeysProvider]
    public static IEnumerable<ILocalized> GetKeys() => storage.Items<ILocalized>();

    public virtual void Initialize() { }

    /// <summary>
    /// Overrides must call the base method here and in Deserialize, or the ID by which items are
    /// looked up is lost.
    /// </summary>
    public virtual void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        writer.Write("storageElementFlags", storageElementFlags);
    }

    public virtual void Deserialize(Reader reader)
    {
        ID = reader.Read<string>("ID") ?? "";
        storageElementFlags = reader.Read<StorageElementFlags>("storageElementFlags");
    }

    [OnLaunch]
    static void InitializeOnLoad()
    {
        if (OnceAccess.GetAccess("StoreItem"))
            storage.ForEach(item => item.Initialize());
    }
}

public class InventoryItem : StoreItem, ILocalized
{
    /// <summary>
    /// Returns no keys, but the interface still makes GetKeys include these items.
    /// </summary>
    public IEnumerable GetLocalizationKeys() => Array.Empty<string>();
}

public sealed class Currency : InventoryItem
{
    public string symbol = "";

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("symbol", symbol);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        symbol = reader.Read<string>("symbol") ?? "";
    }

    [ReferenceValueLoader]
    static void AddReferences()
    {
        // The delegates read the balance and symbol when they are called, so the values stay
        // current. A currency with the ID "gold" registers "gold" and "gold_symbol".
        foreach (var currency in storage.Items<Currency>())
        {
            ReferenceValues.Add(currency.ID, () => PlayerData.inventory.GetItemCount(currency.ID));
            ReferenceValues.Add($"{currency.ID}_symbol", () => currency.symbol);
        }
    }
}
