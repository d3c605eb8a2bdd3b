using Pelagon.CrossPromo.InteractiveIcons;

namespace Pelagon.CrossPromo.InteractiveIconsUI;

static class Icons
{
    public static CrossPromoService? Service => Core.GetService<CrossPromoService>();
    public static bool AreAvailable => Service?.IsAdAvailable<InteractiveIcon>() == true;

    /// <summary>An icon that can't be seen takes no tap either: it would open the store.</summary>
    public static void SetVisible(this CanvasGroup group, bool visible) =>
        (group.Alpha, group.Interactable, group.BlocksTaps) = (visible ? 1 : 0, visible, visible);
}
