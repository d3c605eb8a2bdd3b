namespace Zentro.Services;

public sealed class PurchaseWindow : ServiceSheet
{
    const string Template = "services/PurchaseWindow";

    Label item = null!;
    Label price = null!;
    Action<bool> answer = null!;

    /// <summary>
    /// Shows the window, and calls <paramref name="answer"/> with the player's decision. Returns false if the window can't be shown.
    /// </summary>
    public static bool Ask(StoreProduct product, Action<bool> answer)
    {
        if (Resources.Load<PurchaseWindow>(Template)?.Instantiate(null) is not { } window)
            return false;
        window.item.Text = product.localizedTitle;
        if (product.localizedPrice >= 0)
            window.price.Text = product.localizedPriceString;
        window.answer = answer;
        return true;
    }

    void Confirm() => Leave(() => answer(true));

    void Cancel() => Leave(() => answer(false));
}
