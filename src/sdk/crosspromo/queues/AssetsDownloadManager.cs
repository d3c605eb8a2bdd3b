using Pelagon.Assets;

namespace Pelagon.CrossPromo;

/// <summary>Downloads the files of adverts, a few at a time. If several adverts need the same file, they share the download.</summary>
public sealed class AssetsDownloadManager
{
    readonly Dictionary<string, AssetRequest> _requests = [];
    readonly List<AssetRequest> _queue = [];

    public int MaximumActiveDownloads { get; set; } = 3;

    int ActiveDownloads => _requests.Count - _queue.Count;

    public bool IsQueued(string assetUrl) => _queue.Exists(request => request.RemoteUrl == assetUrl);

    /// <summary>
    /// Downloads the file and then sets the asset's LocalUri. If the file is in the cache, this can happen before the method returns.
    /// </summary>
    /// <param name="priority">
    /// The file with the smallest number is downloaded first. If a waiting file is requested again, it moves forward.
    /// </param>
    public void QueueAssetDownload(Asset asset, int priority, Action? failed = null)
    {
        if (_requests.TryGetValue(asset.RemoteUri!, out var request))
            request.Priority = Math.Min(request.Priority, priority) / 2;
        else
            _queue.Add(_requests[asset.RemoteUri!] = request = new AssetRequest(asset.RemoteUri!) { Priority = priority });
        request.Assets.Add(asset);
        request.Failed += failed;
        ProcessNextQueueElement();
    }

    public void StopAllDownloads()
    {
        _queue.ForEach(request => _requests.Remove(request.RemoteUrl));
        _queue.Clear();
        foreach (var running in _requests.Values)
            running.IsAbandoned = true;
    }

    internal bool IsAwaited(Asset asset) => _requests.GetValueOrDefault(asset.RemoteUri!)?.Assets.Contains(asset) == true;

    void ProcessNextQueueElement()
    {
        if (ActiveDownloads >= MaximumActiveDownloads || Core.Assets is not { } assets || _queue.Count == 0)
            return;
        var next = _queue.MinBy(request => request.Priority)!;
        _queue.Remove(next);
        assets.DownloadTemporaryResource(next.RemoteUrl, 1, null, OnEnded, OnEnded);

        void OnEnded(IAssetFileDownloadRequest download)
        {
            _requests.Remove(next.RemoteUrl);
            next.End(download);
            ProcessNextQueueElement();
        }
    }

    sealed class AssetRequest(string remoteUrl)
    {
        public string RemoteUrl => remoteUrl;
        public List<Asset> Assets { get; } = [];
        public float Priority { get; set; }
        public Action? Failed { get; set; }
        public bool IsAbandoned { get; set; }

        public void End(IAssetFileDownloadRequest download)
        {
            if (download.IsSuccessful)
            {
                Log.Info($"[CP] Received asset {remoteUrl} {download.DestinationPath}");
                Assets.ForEach(asset => asset.LocalUri = download.DestinationPath);
            }
            else if (!IsAbandoned)
            {
                Log.Error($"[CP] Could not download asset {remoteUrl} with error {download.Error} status code {download.StatusCode}");
                Guarded.Each(Failed);
            }
        }
    }
}
