/*
 * Turns a picture file into a texture and reports the outcome as an asset request. Load takes the
 * file's path, has Decode read it, and ends through the base class's Finish or Fail. The
 * OnProgress and OnFinished overrides pass the request itself to the listeners of its typed
 * events.
 */
namespace Pelagon.Assets;

/// <summary>Loading a texture ignores these values.</summary>
public sealed record TextureLoadArgs(int Format = 72, int MipCount = -1, bool Linear = false);

public interface ITextureRequest : IAssetRequest
{
    event Action<ITextureRequest>? ProgressUpdated;
    event Action<ITextureRequest>? Finished;

    Texture? LoadedTexture { get; set; }
    TextureLoadArgs TextureLoadArgs { get; }
}

public sealed class TextureRequest(TextureLoadArgs? loadArgs = null) : AssetRequest, ITextureRequest
{
    public event Action<ITextureRequest>? ProgressUpdated;
    public event Action<ITextureRequest>? Finished;

    public Texture? LoadedTexture { get; set; }
    public TextureLoadArgs TextureLoadArgs { get; } = loadArgs ?? new();

    internal override void Load(string path)
    {
        // Assigned before Finish is called, so LoadedTexture is set by the time success is
        // reported.
        if ((LoadedTexture = Decode(path)) is null)
        {
            Fail(AssetsRequestStatusCode.ResourceLoadFailed, "Requested texture cannot be loaded. Make sure it is encoded as jpg or png.");
            return;
        }
        Log.Info($"Loaded Texture from path {path}.");
        Finish(success: true);
    }

    private protected override void OnProgress() => Guarded.Each(ProgressUpdated, this);

    private protected override void OnFinished() => Guarded.Each(Finished, this);

    /// <summary>
    /// Gives null both for a file that reads as null and for bytes that can't be decoded, so Load
    /// has a single failure path. Only the log tells the two cases apart.
    /// </summary>
    static Texture? Decode(string path)
    {
        try
        {
            if (FileUtility.ReadBinaryFile(path, TargetDirectory.Global) is { } bytes)
                return new Texture(Pixels.Decode(bytes)) { Name = Path.GetFileName(path) };
            Log.Warning($"Resource \"{path}\" is read as null, please check if file exist.");
        }
        catch (Exception failure)
        {
            Log.Warning($"Resource \"{path}\" is no picture: {failure.Message}");
        }
        return null;
    }
}
