namespace Zentro.Services;

/// <summary>Stands in for the sheet that a phone's store lays over the game.</summary>
public sealed class PurchaseWindow : Component
{
    const string Template = "services/PurchaseWindow";

    Animator popup = null!;
    CanvasGroup taps = null!;
    Label item = null!;
    Label price = null!;
    Action<bool>? answer;

    /// <summary>False when the window can't be shown; otherwise the answer comes once.</summary>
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

    void Confirm() => Close(confirmed: true);

    void Cancel() => Close(confirmed: false);

    void Close(bool confirmed)
    {
        if (answer is not { } tell)
            return;
        answer = null;

        // What comes next may be tapped while the window still leaves.
        taps.BlocksTaps = false;
        popup.SetTrigger("End");
        Jobs.After(popup.ClipLength("popup-out"), Object.Destroy, this);
        tell(confirmed);
    }
}
