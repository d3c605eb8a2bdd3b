/*
 * Turns an avatar id, a location or a part of a collection into a bundle name and gets the Sprite
 * in that bundle. Each command checks its input in InternalExecute and passes the name to
 * RunPictureJob, whose callback wraps the sprite in a data record with that name. Unusable input
 * is logged through Refuse and starts no download; only the avatar command also reports it to the
 * failure callback.
 */
using Vexo.App;
using static Providers.AssetsProviders.VexoProviders.AssetBundlesManager;

namespace Vexo.Assets;

public sealed record CardSpriteData(string assetName, Sprite sprite);

public sealed record LocationProgressionSpriteData(string assetName, Sprite sprite);

/// <summary>A player's picture. Two objects are equal if they name the same picture, even if they hold different sprite objects.</summary>
public sealed record AvatarData
{
    public string? assetName { get; init; }
    public int avatarId { get; init; }
    public Sprite? sprite { get; init; }

    /// <summary>
    /// Replaces the comparison that the record would generate, which would include the sprite. The
    /// == operator uses this method too.
    /// </summary>
    public bool Equals(AvatarData? other) => other is not null && assetName == other.assetName && avatarId == other.avatarId;

    /// <summary>
    /// Must use the same fields as Equals. With the sprite included, equal objects could have
    /// different hashes and be missed in a set or dictionary.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(assetName, avatarId);
}

public sealed class GetAvatarSpriteCommand(int avatarId) : BundleCommand<GetAvatarSpriteCommand>
{
    Action<AvatarData>? _completeCallback;

    /// <summary>
    /// Static, so the name can be had without running a command. Avatar 7 gives the avatar prefix
    /// followed by /7.
    /// </summary>
    public static string GetBundleName(int avatarId) => $"{AVATARS_BUNDLES_PREFIX}/{avatarId}";

    public GetAvatarSpriteCommand WithCompleteCallback(Action<AvatarData>? callback) => this.With(() => _completeCallback += callback);

    protected override void InternalExecute()
    {
        if (avatarId < 1)
        {
            Refuse("Avatar id must be a positive number!");
            // Called directly, since no job exists yet. Null tells the listener that nothing was
            // requested, and the active job callback isn't called.
            HandleFailedCommand(null);
            return;
        }

        RunPictureJob(GetBundleName(avatarId), force: true, sprite =>
        {
            var data = new AvatarData { assetName = GetBundleName(avatarId), avatarId = avatarId, sprite = sprite };
            // Runs before the caller's callback. If it throws, the error is logged by GuardSuccess
            // and the callback is skipped.
            ProfileSpritesService.LoadedAsset(data);
            _completeCallback?.Invoke(data);
        });
    }
}

public sealed class GetLocationProgressionSpriteCommand : BundleCommand<GetLocationProgressionSpriteCommand>
{
    Action<LocationProgressionSpriteData>? _completeCallback;
    string _locationId = "";
    bool _forceDownload;

    /// <summary>
    /// Without this call the id stays empty and InternalExecute refuses to run.
    /// </summary>
    public GetLocationProgressionSpriteCommand WithLocationID(int locationId) => this.With(() => _locationId = LocationId(locationId));

    public GetLocationProgressionSpriteCommand WithForceDownload(bool forceDownload) => this.With(() => _forceDownload = forceDownload);

    public GetLocationProgressionSpriteCommand WithCompleteCallback(Action<LocationProgressionSpriteData>? callback) =>
        this.With(() => _completeCallback += callback);

    protected override void InternalExecute()
    {
        var name = $"{LOCATIONS_PROGRESSION_SPRITES_BUNDLES_PREFIX}/{_locationId}";
        // The name above is built in any case, but without an id it would be just the prefix and a
        // slash, so it isn't requested.
        if (_locationId.Length == 0)
            Refuse("Can't load locationId bundle without providing _locationId!");
        else
            RunPictureJob(name, _forceDownload, sprite => _completeCallback?.Invoke(new LocationProgressionSpriteData(name, sprite)));
    }
}

public sealed class GetCollectionCardSpriteCommand : BundleCommand<GetCollectionCardSpriteCommand>
{
    Action<CardSpriteData>? _completeCallback;
    string _collectionIdString = "";
    bool _isCollectionLogo;
    bool _isUnCollectionLogo;

    /// <summary>The number of the card, or 0 for a picture of the collection itself.</summary>
    public int AssetId { get; private set; }

    public GetCollectionCardSpriteCommand WithCollectionID(int collectionId) =>
        this.With(() => _collectionIdString = CollectionId(collectionId));

    public GetCollectionCardSpriteCommand WithAssetID(int assetId) => this.With(() => AssetId = assetId);

    /// <summary>
    /// Takes precedence over GetUnCollectedLogo and WithAssetID, in whatever order they are called.
    /// </summary>
    public GetCollectionCardSpriteCommand GetCollectionLogo() => this.With(() => _isCollectionLogo = true);

    public GetCollectionCardSpriteCommand GetUnCollectedLogo() => this.With(() => _isUnCollectionLogo = true);

    public GetCollectionCardSpriteCommand WithCompleteCallback(Action<CardSpriteData>? callback) =>
        this.With(() => _completeCallback += callback);

    /// <summary>
    /// Returns the name of the bundle that has the picture. If the arguments name no picture, it logs an error and returns an empty text.
    /// </summary>
    public static string GetCollectionBundleName(string collectionId, bool isCollectionLogo, bool isUnCollectionLogo, int assetId)
    {
        // The first choice that applies wins. With neither flag set, assetId 12 gives "12" and
        // collection "3" the ending /3/12, while assetId 0 gives null and is refused.
        var part = isCollectionLogo ? "logo" : isUnCollectionLogo ? "uncollected" : assetId != 0 ? $"{assetId}" : null;
        if (!string.IsNullOrEmpty(collectionId) && part != null)
            return $"{COLLECTIONS_BUNDLES_PREFIX}/{collectionId}/{part}";

        // If both the collection and the part are missing, the message names the collection.
        Refuse(string.IsNullOrEmpty(collectionId)
            ? "Can't load collection bundle without providing collectionId!"
            : "Can't load asset from collection bundle without setting Logo OR UnCollected OR providing an _assetId!");
        return "";
    }

    protected override void InternalExecute()
    {
        var name = GetCollectionBundleName(_collectionIdString, _isCollectionLogo, _isUnCollectionLogo, AssetId);
        // An empty name means that the error is already logged. The command then ends without a
        // job and without calling the failure callback.
        if (name.Length > 0)
            RunPictureJob(name, force: true, sprite => _completeCallback?.Invoke(new CardSpriteData(name, sprite)));
    }
}
