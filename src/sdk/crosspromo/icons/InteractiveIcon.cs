using Pelagon.StandIns;

namespace Pelagon.CrossPromo.InteractiveIcons;

/// <summary>A small picture for the game's own interface. It counts as seen once the picture has been loaded.</summary>
public sealed class InteractiveIcon : QueuedAd
{
    readonly InteractiveIconsController _controller;
    Texture? _texture;
    Task? _loading;

    public InteractiveIcon(InteractiveIconsController controller, DisplayedAdInfo info) : base(controller, info) =>
        _controller = controller;

    public bool IsVisible { get; private set; }
    public bool IsUnloaded => isDestroyed;
    public bool IsReady => _texture;

    /// <summary>Ends when the picture is there, or has turned out to be none.</summary>
    public Task Loading => _loading ?? Task.CompletedTask;

    public Texture? Tex
    {
        get
        {
            if (!_texture)
                Log.Warning(_loading is null ? "Texture is not available before Show." : "Texture has not been loaded yet.");
            return _texture;
        }
    }

    public override void Show() => (_loading = Load()).Forget();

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
        _texture?.Destroy();
        _controller.OnAdUnloaded(Identifier);
    }

    async Task Load()
    {
        var pixels = await AdvertPicture.Load(FileAddress(ContentPath!));
        if (isDestroyed)
            return;
        if (pixels != null)
            _texture ??= new Texture(pixels);
        OnAdExecuted(IsVisible = pixels != null);
    }
}
