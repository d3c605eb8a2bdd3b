namespace Pelagon.CrossPromo.InteractiveIconsUI;

/// <summary>The frame around a group of icons. It is visible as long as at least one icon is.</summary>
public sealed class IconContainer : Component
{
    CanvasGroup canvasGroup = null!;

    public InteractiveIconsUiSingleDisplay[] Icons { get; private set; } = [];

    protected override void OnCreated() => Icons = [.. this.GetAllInChildren<InteractiveIconsUiSingleDisplay>()];

    protected override void OnEnabled()
    {
        foreach (var icon in Icons)
        {
            icon.Shown += Follow;
            icon.Hidden += Follow;
        }
    }

    protected override void OnDisabled()
    {
        foreach (var icon in Icons)
        {
            icon.Shown -= Follow;
            icon.Hidden -= Follow;
        }
    }

    void Follow(InteractiveIconsUiSingleDisplay changed) => canvasGroup.SetVisible(Array.Exists(Icons, icon => icon.IsVisible));
}
