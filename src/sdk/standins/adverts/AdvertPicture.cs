namespace Pelagon.StandIns;

/// <summary>Shows a downloaded picture in the image beside it, and frees it again.</summary>
public sealed class AdvertPicture : Component
{
    Texture? _texture;

    /// <summary>From a file's address or a "data:" address, never from the web. Null for what is no picture.</summary>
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
