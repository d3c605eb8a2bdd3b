/*
 * Fetches the missing bundles through AssetBundlesManager, which does the actual downloading. Init
 * starts Run, which waits for idle, lists the missing names once and passes them on in batches. A
 * forced relogin cancels the token, and the next Wait then ends the run with an exception. The
 * token source is not renewed, so an instance can't run again after that.
 */
using Providers.AssetsProviders.VexoProviders;
using Vexo.App;

namespace Vexo.Assets;

/// <summary>
/// Downloads all bundles that aren't stored yet, in the background and in small groups. Each group starts when no other download is
/// running.
/// </summary>
public sealed class AssetBundlesRemainingDownloader
{
    const int MAX_DOWNLOAD_LIMIT = 3;
    const int TIME_DELAY_FOR_ASSET_BUNDLE_MANAGER_TO_BE_IDLE = 500;
    const int TIME_DELAY_BETWEEN_DOWNLOADS = 4000;
    const string _className = "AssetBundlesRemainingDownloader";

    static readonly string LOGGER_PREFIX_TEXT = _className.Bold().ColorHex("#b30000");

    readonly CancellationTokenSource _cancellationTokenSource = new();

    static AssetBundlesManager Manager => AssetBundlesManager.Instance;

    public void Init()
    {
        if (Device.IsRunning)
            Run().Forget();
    }

    async Task Run()
    {
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnForceReloginEventHandler);
        // Waiting first lets downloads that are already running finish, so their bundles are not
        // listed as missing.
        await WaitUntilAssetBundlesManagerIsIdle();
        // Only the status is checked, not the version, so an outdated stored copy is not listed.
        await StartDownloadingRemainingBundles(Manager.GetAssetBundlesNames().FindAll(name => !Manager.IsBundleInStorage(name)));
        VexoEventSystem.AppEvents.ForceReloginEvent.RemoveListener(OnForceReloginEventHandler);
    }

    async Task StartDownloadingRemainingBundles(IReadOnlyCollection<string> remainingAssetBundles)
    {
        var left = remainingAssetBundles.Count;
        if (left == 0)
            return;

        Tell($"{"Started downloading remaining downloads ->".Color(BundleLog.Yellow)} {$"{left}".Color(Color.White)}");
        // Seven names give batches of 3, 3 and 1, and the logged remainder is 7, 4 and 1.
        foreach (var batch in remainingAssetBundles.Chunk(MAX_DOWNLOAD_LIMIT))
        {
            Tell($"{"Remaining downloads ->".Color(BundleLog.Yellow)} {$"{left}".Color(Color.White)}");
            Array.ForEach(batch, Manager.PreloadBundleByName);
            left -= batch.Length;
            // This waits for every running download, including those requested elsewhere in the
            // game. The pause follows only then.
            await WaitUntilAssetBundlesManagerIsIdle();
            await Wait(TIME_DELAY_BETWEEN_DOWNLOADS);
        }
        Tell("Finished downloading all remaining bundles!".Color(Color.White));
    }

    async Task WaitUntilAssetBundlesManagerIsIdle()
    {
        while (Manager.IsDownloading())
            await Wait(TIME_DELAY_FOR_ASSET_BUNDLE_MANAGER_TO_BE_IDLE);
    }

    async Task Wait(int milliseconds)
    {
        await Until.Passed(milliseconds, _cancellationTokenSource.Token);
        // Cancelling has to end the whole run, so this throws even if the wait before it returns
        // normally.
        _cancellationTokenSource.Token.ThrowIfCancellationRequested();
    }

    void OnForceReloginEventHandler()
    {
        // A cancelled run never reaches the last line of Run, so the handler has to remove itself.
        VexoEventSystem.AppEvents.ForceReloginEvent.RemoveListener(OnForceReloginEventHandler);
        _cancellationTokenSource.Cancel();
        Tell("Canceled downloading remaining bundles!".Color(BundleLog.Red));
    }

    static void Tell(string text) => BundleLog.Debug(text, $"{LOGGER_PREFIX_TEXT}:");
}
