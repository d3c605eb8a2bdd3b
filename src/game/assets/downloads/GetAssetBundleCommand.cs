using Providers.AssetsProviders;
using Vexo.App;

namespace Vexo.Assets;

public sealed class GetAssetBundleCommand : BundleCommand<GetAssetBundleCommand>
{
    /// <summary>The bundles with a fixed name, which is the member's name. Numbered bundles, such as the avatars, have no member.</summary>
    public enum AssetBundleType
    {
        None, Core_Assets, Core_Assets_Popups, News_Feed, Card_Pack_Experience, Attack_Experience_View, Steal_Experience_View,
        Chest_Opening_Experience, Locations, Coin_Store, Generic_Collect_Prizes_Experience, Leaderboard, Collections_Album,
        Card_Deck_Experience, Locations_Progression_View, Treat_Streak, Friends_And_Perks, Edit_Profile_Popup, Tumbo, Endless_Sale,
        Gameplay_Missions_Bar, Redeem_Popup, Chase_Tournament, Chase_Challenges, Party_Time, Dig_Mini_Game, Frenzo_Features, Rainbow_Wheel,
    }

    Action<IAssetPackage>? _completeCallback;
    string _bundleName = "";
    bool _forceDownload;

    // += can only join delegates of exactly the same type, but a caller may pass an Action<object>. So the callback is wrapped in a lambda.
    public GetAssetBundleCommand WithCompleteCallback(Action<IAssetPackage>? callback) =>
        this.With(() => _completeCallback += package => callback?.Invoke(package));

    public GetAssetBundleCommand WithBundleName(string bundleName) => this.With(() => _bundleName = bundleName);

    public GetAssetBundleCommand WithForceDownload(bool forceDownload) => this.With(() => _forceDownload = forceDownload);

    protected override void InternalExecute() => RunBundleJob(_bundleName, _forceDownload, package => _completeCallback?.Invoke(package));
}
