using Pelagon.CrossPromo.InteractiveIconsUI;

namespace Pelagon.CrossPromo.InteractiveIcons;

/// <summary>
/// An advert that is a small picture in the game's own user interface. Its impression is reported when the picture has loaded.
/// </summary>
public sealed class InteractiveIcon : QueuedAd
{
    readonly InteractiveIconsController _controller;
    IconDisplay? _iconDisplay;

    public InteractiveIcon(InteractiveIconsController controller, DisplayedAdInfo info) : base(controller, info) =>
        _controller = controller;

    public bool IsVisible { get; private set; }
    public bool IsUnloaded => isDestroyed;
    public bool IsReady => _iconDisplay is { IsReady: true };

    /// <summary>Ends when the picture has loaded, or has failed to load.</summary>
    public Task Loading => _iconDisplay?.Loading ?? Task.CompletedTask;

    public Texture? Tex
    {
        get
        {
            if (!IsReady)
                Log.Warning(_iconDisplay is null ? "Texture is not available before Show." : "Texture has not been loaded yet.");
            return _iconDisplay?.Tex;
        }
    }

    public override void Show()
    {
        if (isDestroyed)
            return;
        if (IsReady)
            OnIconDisplayed(true);
        else if (Loading.IsCompleted)
            (_iconDisplay = new IconDisplay(FileAddress(ContentPath!))).Load(OnIconDisplayed);
    }

    public override void Hide()
    {
        if (!IsVisible)
            return;
        IsVisible = false;
        RaiseHidden();
    }

    public override void Destroy()
    {
        base.Destroy();
        IsVisible = false;
        _iconDisplay?.Destroy();
        _controller.OnAdUnloaded(Identifier);
    }

    void OnIconDisplayed(bool success) => OnAdExecuted(IsVisible = success);
}
