namespace Pelagon.CrossPromo;

/// <summary>The adverts for one placement. They are shown in turn, and their files are downloaded in advance.</summary>
public sealed class AdQueue(string placementId, AssetsDownloadManager downloads, IAdFilter filter)
{
    const int Priority = 2;

    readonly List<AdData> _queue = [];
    readonly List<int> _notReadyElements = [];
    readonly HashSet<AdData> _failedSinceAdvance = [];
    int _currentAdIndex;

    public int Count => _queue.Count;

    public void Add(AdData ad) => _queue.Add(ad);

    public bool IsNextAdAvailable(bool requireHostContent, bool requireAssetContent)
    {
        ReplaceLostFiles();
        return _queue.Exists(ad => Fits(ad, requireHostContent, requireAssetContent) && HasFiles(ad));
    }

    /// <summary>
    /// Returns the next advert whose files have been downloaded. Adverts that were skipped because of missing files come first once their
    /// files have arrived. <see cref="Advance"/> moves on to the next advert.
    /// </summary>
    public AdData? GetNextReadyQueueElement(bool requireHostContent, bool requireAssetContent)
    {
        // If no advert is ready, the search below would mark all of them as skipped.
        if (!IsNextAdAvailable(requireHostContent, requireAssetContent))
            return null;
        if (_currentAdIndex >= Count)
            _currentAdIndex = 0;
        if (_notReadyElements.FindIndex(index => IsWanted(index) && HasFiles(_queue[index])) is >= 0 and var late)
        {
            var index = _notReadyElements[late];
            _notReadyElements.RemoveAt(late);
            return Found(index);
        }
        for (var attempt = 0; attempt < Count; attempt++, _currentAdIndex = (_currentAdIndex + 1) % Count)
        {
            if (_notReadyElements.Contains(_currentAdIndex) || !IsWanted(_currentAdIndex))
                continue;
            if (HasFiles(_queue[_currentAdIndex]))
                return Found(_currentAdIndex);
            _notReadyElements.Add(_currentAdIndex);
        }
        return null;

        bool IsWanted(int index) => Fits(_queue[index], requireHostContent, requireAssetContent);
    }

    public void Advance()
    {
        _queue.ElementAtOrDefault(_currentAdIndex++)?.RotateContent();
        _failedSinceAdvance.Clear();
        QueueNextAdForDownload();
    }

    public void StartDownloadingAssets(int adsDownloadedInAdvance)
    {
        Log.Info($"[CP] Starting assets prewarm for placement {placementId}");
        for (var i = 0; i < Math.Min(adsDownloadedInAdvance, Count); i++)
            QueueNextAdForDownload();
    }

    /// <summary>Finds the next advert with missing files that aren't being downloaded yet, and downloads these files.</summary>
    public void QueueNextAdForDownload()
    {
        var next = Enumerable.Range(_currentAdIndex, Count).Select(index => _queue[index % Count]).FirstOrDefault(ad =>
            MayBeShown(ad) && !_failedSinceAdvance.Contains(ad) && !ad.CurrentContent.MissingAssets.All(downloads.IsAwaited));
        foreach (var asset in next?.CurrentContent.MissingAssets ?? [])
            downloads.QueueAssetDownload(asset, Priority, failed: () => Skip(next!));
    }

    /// <summary>Downloads the files of another advert in place of one that can't be shown.</summary>
    internal void Skip(AdData ad)
    {
        if (_queue.Contains(ad) && _failedSinceAdvance.Add(ad))
            QueueNextAdForDownload();
    }

    static bool HasFiles(AdData ad) => ad.HostAssetReady && ad.ContentAssetReady;

    // Files can be deleted from the cache at any time, so lost ones are downloaded again.
    void ReplaceLostFiles()
    {
        foreach (var ad in _queue.Where(MayBeShown))
        {
            foreach (var asset in ad.CurrentContent.Assets.Where(asset => asset.IsLost))
            {
                asset.LocalUri = null;
                downloads.QueueAssetDownload(asset, Priority, failed: () => Skip(ad));
            }
        }
    }

    bool MayBeShown(AdData ad) =>
        !ad.IsBroken && filter.IsTargetAppNotInstalled(AdFilterArgs.Of(ad.Entry.internalId, ad.Entry.displayName));

    bool Fits(AdData ad, bool requireHostContent, bool requireAssetContent) =>
        (!requireHostContent || ad.CurrentContent.HtmlAsset is { IsRemote: true })
        && (!requireAssetContent || ad.CurrentContent.VideoAsset is { IsRemote: true })
        && MayBeShown(ad);

    AdData Found(int index)
    {
        Log.Info($"[CP] Next ad is ready at {index + 1} of {Count}");
        return _queue[index];
    }
}
