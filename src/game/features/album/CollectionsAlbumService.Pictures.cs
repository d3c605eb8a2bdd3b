using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.CollectionsAlbum;

// Every picture of a collection is a separate asset bundle. LoadedAssets lists the loaded ones, so that they can be unloaded together.
public sealed partial class CollectionsAlbumService
{
    static readonly HashSet<(int CollectionId, string AssetName)> LoadedAssets = [];

    /// <summary>
    /// Loads the picture and shows it in <paramref name="image"/>. Until then, <paramref name="loader"/> is visible.
    /// <paramref name="onEnded"/> is called even if loading fails.
    /// </summary>
    public static void ShowPicture(
        Component view,
        GetCollectionCardSpriteCommand picture,
        int collectionId,
        Image image,
        SceneObject? loader,
        Action? onEnded = null)
    {
        image.Enabled = false;
        loader?.SetActive(true);
        picture.WithCollectionID(collectionId)
            .WithCompleteCallback(Show)
            .WithDownloadFailedCallback(_ => VexoLog.LogError($"{view.GetType().Name}: " + (picture.AssetId == 0
                ? $"Can't find collection's logo asset for collection id: {collectionId}"
                : $"Can't find asset for collection id: {collectionId}, asset id: {picture.AssetId}")))
            .WithActiveJobCallback(job => Jobs.WhenAll([job], () => onEnded?.Invoke()))
            .Execute();

        void Show(CardSpriteData loaded)
        {
            LoadedAssets.Add((collectionId, loaded.assetName));
            if (image == null)
                return;

            (image.Sprite, image.Enabled) = (loaded.sprite, true);
            loader?.SetActive(false);
        }
    }

    /// <summary>Unloads the pictures of a collection except its logo, which the list of collections still shows.</summary>
    public static void UnloadAssetsByCollectionId(int collectionId) =>
        Unload(asset => asset.CollectionId == collectionId && !asset.AssetName.EndsWith("logo"));

    public static void UnloadAssets()
    {
        if (!PopupManager.IsAnyPopupInQueueByAssetBundle(AssetBundleType.Collections_Album)
            && !PopupManager.IsAnyPopupInQueueByAssetBundle(AssetBundleType.Card_Deck_Experience))
            Unload(_ => true);
    }

    static void Unload(Func<(int CollectionId, string AssetName), bool> isUnwanted)
    {
        foreach (var asset in LoadedAssets.Where(isUnwanted).ToArray())
        {
            LoadedAssets.Remove(asset);
            AssetBundlesManager.Instance.UnloadBundle(asset.AssetName);
        }
    }
}
