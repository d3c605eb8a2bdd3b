/*
 * Fills a set of tagged images with advert icons and shows them as one group. ShowAll starts
 * ShowWhenReady, which waits for adverts, requests one per image, waits for the pictures and then
 * makes the group visible. _isWanted records the latest wish and is checked again after each wait,
 * because HideAll, UnloadAll or destruction can happen in between.
 */
using Pelagon.CrossPromo.InteractiveIcons;

namespace Pelagon.CrossPromo.InteractiveIconsUI;

/// <summary>
/// Shows advert icons in the child images that have the tag "icon". Each icon promotes a different game, and all icons appear together.
/// </summary>
public sealed class InteractiveIconsUiOverlay : Component
{
    public const string IconClassname = "icon";
    const float MmInInch = 25.4f;

    bool showIconsOnStart;
    bool overrideIconSizeInLayout;
    float iconSizeInMm = 15;

    List<Image> _icons = [];
    InteractiveIcon?[]? _ads;
    bool _isPreparing;
    bool _isWanted;

    public static event Action? Init;

    /// <summary>The overlay that was created last.</summary>
    public static InteractiveIconsUiOverlay? Instance { get; private set; }

    /// <summary>
    /// Converts millimetres to canvas units. At 254 dpi, 15 mm is 254 * 15 / 25.4 = 150 pixels,
    /// which is 75 units at a scale factor of 2.
    /// </summary>
    float IconSide => Screen.Dpi * iconSizeInMm / MmInInch / this.GetInParent<Canvas>()!.ScaleFactor;

    public void ShowAll()
    {
        _isWanted = true;
        // A run that is already preparing will see _isWanted, so a second one would only request
        // icons twice.
        if (!_isPreparing)
            ShowWhenReady().Forget();
    }

    public void HideAll() => ToggleVisibility(_isWanted = false);

    public void UnloadAll()
    {
        DestroyAds();
        HideAll();
    }

    public void ToggleVisibility(bool visible) => this.GetOrAdd<CanvasGroup>().SetVisible(visible);

    protected override void OnCreated()
    {
        Instance = this;
        _icons = this.GetAllInChildren<Image>().FindAll(image => image.Object.Tag == IconClassname);
        // _ads is read at the time of the tap, so the handler also works after the icons are
        // replaced and does nothing after UnloadAll.
        foreach (var (slot, icon) in _icons.Index())
            icon.GetOrAdd<UiButton>().Clicked.Add(() => _ads?[slot]?.Click());
    }

    protected override void OnEnabled()
    {
        if (overrideIconSizeInLayout)
            _icons.ForEach(icon => icon.Rect.Size = new Vector2(IconSide));
        // Must come before Init, because it clears _isWanted and would undo a ShowAll made by a
        // listener.
        HideAll();
        Guarded.Each(Init);
        if (_ads != null)
            ShowAll();
    }

    protected override void OnStart()
    {
        if (showIconsOnStart)
            ShowAll();
    }

    protected override void OnDestroyed() => DestroyAds();

    async Task ShowWhenReady()
    {
        _isPreparing = true;
        // Also ends when the overlay is destroyed or no longer wanted, so that the wait does not
        // go on without need.
        await Until.True(() => !this || !_isWanted || _ads != null || Icons.AreAvailable);
        if (this && _isWanted && _ads is null)
            Array.ForEach(_ads = Icons.Service!.GetAdsInBulk<InteractiveIcon>(_icons.Count), ad => ad?.Show());
        await Task.WhenAll(_ads?.OfType<InteractiveIcon>().Select(ad => ad.Loading) ?? []);
        _isPreparing = false;
        if (!this || !_isWanted)
            return;
        if (_ads is null)
        {
            // UnloadAll and ShowAll were called while the pictures were loading, so new icons are needed.
            ShowAll();
            return;
        }
        // Images whose advert is missing or failed to load are switched off. The group appears
        // only if at least one image is left.
        foreach (var (icon, ad) in _icons.Zip(_ads))
            icon.Sprite = (icon.Enabled = ad is { IsReady: true }) ? new Sprite(ad!.Tex!) : null;
        ToggleVisibility(_icons.Exists(icon => icon.Enabled));
    }

    void DestroyAds()
    {
        Array.ForEach(_ads ?? [], ad => ad?.Destroy());
        _ads = null;
    }
}
