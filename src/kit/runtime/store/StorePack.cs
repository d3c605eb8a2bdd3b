using System.Collections;
using Zentro.Analytics;
using Zentro.ComposedPages;
using ZMatchThree.Meta;

namespace Zentro.Store;

/// <summary>
/// An item of the store that gives the player several things at once: the access keys in <see cref="unlocks"/> and the contents of
/// <see cref="items"/>.
/// </summary>
public abstract class StorePack : StoreGood
{
    protected const string takeKey = "Store/take";
    protected const string messageKey = "Popups/PackConflict/text";
    protected const string okKey = "Popups/PackConflict/ok";

    const string ownKey = "Store/own";
    const string savingsKey = "Store/savings";

    public int offerOrder;
    public List<string> unlocks = [];
    public List<StorePackItem> items = [];

    /// <summary>The share of the price that the player saves, from 0 to 1. It is shown on a badge.</summary>
    public float savings;

    public abstract void SetupBuyButton(StoreGoodButton button);

    public abstract void OnClick();

    public virtual IEnumerable<string> GetAccessKeys() => unlocks;

    public virtual bool IsOwned() => unlocks.TrueForAll(PlayerData.store.HasAccess) && items.TrueForAll(item => item.Has());

    public void Redeem()
    {
        PlayerData.store.AddKeychain(ID, unlocks);
        items.ForEach(item => item.Redeem());
        Analytic.Event("StorePack_Redeem", Segment.New("storeItemID", ID));
        PlayerData.SetDirty();
        UIRefresh.Invoke();
    }

    public override void SetupBody(VirtualizedScrollItemBody body)
    {
        base.SetupBody(body);
        if (body is not StoreGoodButton button)
            return;

        if (IsOwned())
            SetAction(button, ownKey.localized(), null);
        else
            SetupBuyButton(button);

        button.savings?.SetActive(savings > 0);
        if (savings > 0)
            button.savings.GetInChildren<Label>()?.Text = savingsKey.localized().FormatText((int)MathF.Round(savings * 100));
    }

    public override IEnumerable GetLocalizationKeys() =>
        new object[] { base.GetLocalizationKeys(), ownKey, savingsKey, takeKey, messageKey, okKey };

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("offerOrder", offerOrder);
        writer.Write("unlocks", unlocks);
        writer.Write("items", items);
        writer.Write("savings", savings);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("offerOrder", ref offerOrder);
        unlocks = [.. reader.ReadCollection<string>("unlocks").NotNull()];
        items = [.. reader.ReadCollection<StorePackItem>("items").NotNull()];
        reader.Read("savings", ref savings);
    }

    /// <summary>
    /// Starts the purchase. If the player already has some of the keys that the pack unlocks, asks for a confirmation first.
    /// </summary>
    protected void Confirm(Action purchase)
    {
        if (unlocks.Exists(PlayerData.store.HasAccess))
            ComposedPage.ByID("Popup")?.Show(new AcceptPage(messageKey.localized(), okKey.localized(), purchase));
        else
            purchase();
    }
}

public abstract class StorePackItem : ISerializable
{
    public abstract void Redeem();

    /// <summary>Whether the player already has what this item gives.</summary>
    public abstract bool Has();

    public virtual void Serialize(Writer writer) { }

    public virtual void Deserialize(Reader reader) { }
}

public sealed class StorePackItemCount : StorePackItem
{
    public string itemID = "";
    public int count = 100;

    public override void Redeem() => PlayerData.inventory.EarnItems(itemID, count);

    public override bool Has() => false;

    public override void Serialize(Writer writer)
    {
        writer.Write("itemID", itemID);
        writer.Write("count", count);
    }

    public override void Deserialize(Reader reader)
    {
        itemID = reader.Read<string>("itemID") ?? "";
        reader.Read("count", ref count);
    }
}
