/*
 * Sells a pack for an in-game currency: SetupBuyButton picks the label and action, and Purchase
 * takes the price and redeems the pack.
 */
using ZMatchThree.Meta;

namespace Zentro.Store;

public sealed class StorePackCurrency : StorePack
{
    public string currencyID = "";
    public int currencyCount;

    public bool IsEnough() => PlayerData.inventory.GetItemCount(currencyID) >= currencyCount;

    public string? BuildPrice() => storage.GetItemByID<Currency>(currencyID) is { } currency ? $"{currencyCount}{currency.symbol}" : null;

    public override void SetupBuyButton(StoreGoodButton button)
    {
        // A price below 1 makes the pack free, so the button redeems it directly.
        if (currencyCount < 1)
            SetAction(button, takeKey.localized(), Redeem);
        else
            SetAction(button, BuildPrice(), IsEnough() ? Purchase : null);
    }

    public override void OnClick() => Confirm(Purchase);

    public void Purchase()
    {
        // The balance may have dropped since the button was set up. SpendItems stops at 0, so
        // without this check a player with 30 could buy a pack for 50.
        if (PlayerData.IsSilentMode() || !IsEnough())
            return;

        // Redeem refreshes the UI, so the price must be taken first for the new balance to show.
        PlayerData.inventory.SpendItems(currencyID, currencyCount);
        Redeem();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("currencyID", currencyID);
        writer.Write("currencyCount", currencyCount);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        currencyID = reader.Read<string>("currencyID") ?? "";
        reader.Read("currencyCount", ref currencyCount);
    }
}
