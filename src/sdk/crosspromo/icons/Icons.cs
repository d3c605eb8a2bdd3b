using Pelagon.CrossPromo.InteractiveIcons;

namespace Pelagon.CrossPromo.InteractiveIconsUI;

static class Icons
{
    public static CrossPromoService? Service => Core.GetService<CrossPromoService>();
    public static bool AreAvailable => Service?.IsAdAvailable<InteractiveIcon>() == true;

    /// <summary>Shows or hides icons. Hidden icons must not accept taps, because a tap opens the store.</summary>
    public static void SetVisible(this CanvasGroup group, bool visible) =>
        (group.Alpha, group.Interactable, group.BlocksTaps) = (visible ? 1 : 0, visible, visible);
}
