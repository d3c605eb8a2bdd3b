/*
 * Opens an asset bundle from a file or reuses one that an earlier request opened; both ways end in
 * Take, which records the bundle for later requests and finishes this one.
 */
namespace Pelagon.Assets;

public interface IBundleRequest : IAssetRequest
{
    event Action<IBundleRequest>? ProgressUpdated;
    event Action<IBundleRequest>? Finished;

    Bundle? Bundle { get; set; }
}

public sealed class BundleRequest : AssetRequest, IBundleRequest
{
    /// <summary>
    /// Closed bundles stay listed under their name until another replaces them, so a reader must
    /// check IsOpen.
    /// </summary>
    static readonly Dictionary<string, Bundle> Opened = [];

    public event Action<IBundleRequest>? ProgressUpdated;
    public event Action<IBundleRequest>? Finished;

    public Bundle? Bundle { get; set; }

    internal bool TryLoadFromMemory(string? name)
    {
        if (Opened.GetValueOrDefault(name ?? "") is not { IsOpen: true } bundle)
            return false;
        Log.Info($"Loading asset bundle \"{name}\" from memory...");
        Take(bundle);
        return true;
    }

    internal override void Load(string path)
    {
        var opening = Bundle.OpenAsync(path);
        opening.OnDone(() =>
        {
            // The request may have been closed while the file was opening. It no longer wants the
            // bundle then, so the bundle is closed again.
            if (IsDone)
                opening.Result?.Close(destroyAssets: false);
            else if (opening.Result is { } bundle)
                Take(bundle);
            else
                Fail(AssetsRequestStatusCode.ResourceLoadFailed,
                    "Requested asset bundle cannot be loaded. Make sure it has not been loaded already.");
        });
    }

    private protected override void OnProgress() => Guarded.Each(ProgressUpdated, this);

    private protected override void OnFinished() => Guarded.Each(Finished, this);

    void Take(Bundle bundle)
    {
        // Bundle is set before Finish, so that listeners find it there.
        Opened[bundle.Name] = Bundle = bundle;
        Finish(success: true);
    }
}
