/*
 * Loads a picture in the background, turns it into a texture and tells the caller through a
 * callback whether that worked.
 */
using Pelagon.StandIns;

namespace Pelagon.CrossPromo.InteractiveIconsUI;

/// <summary>Loads and holds the picture of one icon.</summary>
public sealed class IconDisplay(string address)
{
    bool _isDestroyed;

    public Task Loading { get; private set; } = Task.CompletedTask;
    public Texture? Tex { get; private set; }
    public bool IsReady => Tex;

    public void Load(Action<bool> shownCallback) => (Loading = LoadAsync(shownCallback)).Forget();

    public void Destroy()
    {
        _isDestroyed = true;
        Tex?.Destroy();
    }

    async Task LoadAsync(Action<bool> shownCallback)
    {
        var pixels = await AdvertPicture.Load(address);
        // Destroy ran during the load, so no texture is created that nobody would release, and the
        // callback is not called.
        if (_isDestroyed)
            return;
        Tex = pixels is null ? null : new Texture(pixels);
        shownCallback(IsReady);
    }
}
