namespace Pelagon.StandIns;

/// <summary>Shows a picture in this object's Image component, and frees the picture's memory when the object is destroyed.</summary>
public sealed class AdvertPicture : Component
{
    Texture? _texture;

    /// <summary>Loads a picture from a "file:" or "data:" URL, never from the web. Returns null if that fails.</summary>
    public static Task<Pixels?> Load(string? address) => Background.RunAsync(() => Task.FromResult(Decode(address ?? "")));

    public void Show(Pixels pixels)
    {
        _texture?.Destroy();
        var image = this.Get<Image>()!;
        (image.Sprite, image.Enabled) = (new Sprite(_texture = new Texture(pixels)), true);
    }

    protected override void OnDestroyed() => _texture?.Destroy();

    static Pixels? Decode(string address)
    {
        try
        {
            if (address.StartsWith("data:", StringComparison.Ordinal))
                return Pixels.Decode(Convert.FromBase64String(address[(address.IndexOf(',') + 1)..]));
            return Uri.TryCreate(address, UriKind.Absolute, out var file) && file is { IsFile: true, IsUnc: false }
                ? Pixels.Decode(File.ReadAllBytes(file.LocalPath))
                : null;
        }
        catch (Exception failure)
        {
            EngineLog.Warning($"An advert's picture can't be read: {failure.Message}");
            return null;
        }
    }
}
