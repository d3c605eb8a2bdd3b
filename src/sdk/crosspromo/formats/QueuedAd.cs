/*
 * Holds what queued adverts share: their data, their events, and the reporting of clicks and
 * impressions to the service. Subclasses implement Show and Hide, and the outcome of showing
 * arrives in OnAdExecuted, which reports the impression or retires the advert's data before it
 * tells the listeners. The info passed to the constructor must have adData, because the file paths
 * are read from it immediately.
 */
using Pelagon.Diagnostics;

namespace Pelagon.CrossPromo;

/// <summary>The base of all adverts that are taken from a queue.</summary>
public abstract class QueuedAd(AdUnitControllerBase controller, DisplayedAdInfo info) : IAd
{
    protected const string AssetPathKey = "$asset_path_0$";
    const string Disposed = "This ad is disposed and should no longer be used. Request new ad through the service.";

    protected bool isDestroyed;

    bool _impressionTracked;

    public event Action? Shown;
    public event Action? Hidden;
    public event Action? ShowFailed;
    public event Action? Clicked;

    public string Identifier { get; } = Guid.NewGuid().ToString();
    public DisplayedAdInfo DisplayedAdInfo => CurrentlyDisplayedAdInfo with { };

    protected DisplayedAdInfo CurrentlyDisplayedAdInfo { get; private set; } = info;
    protected string? HostPath { get; } = info.adData!.localHostAssetUrl;
    protected string? ContentPath { get; private set; } = info.adData!.localContentAssetUrl;
    protected CrossPromoService Service => controller.Service;
    protected AdUnit Unit => controller.SupportedAdUnit;

    public abstract void Show();

    public abstract void Hide();

    public virtual void Destroy() => isDestroyed = true;

    public virtual void Click() => ClickAsync().Forget();

    public virtual void Impress()
    {
        if (_impressionTracked)
            return;
        // Set before the service is called, so that a repeated or nested call reports nothing.
        _impressionTracked = true;

        // For icons, InteractiveIconsController has already advanced the queue.
        Service.ExecuteImpression(Unit, DisplayedAdInfo, doAdvanceQueue: Unit != AdUnit.InteractiveIcon);
    }

    public void AddTrackingParam(string key, string value) => CurrentlyDisplayedAdInfo.trackingEvents?.AddParameter(key, value);

    /// <summary>
    /// Callers should test the result and not rely on an exception, since false is returned if
    /// Exceptions.Throw comes back.
    /// </summary>
    public bool CanBeUsed()
    {
        if (isDestroyed)
            Exceptions.Throw(new InvalidOperationException(Disposed));
        return !isDestroyed;
    }

    /// <summary>Called with true when the advert has appeared on screen, and with false if its files can't be shown.</summary>
    internal virtual void OnAdExecuted(bool success)
    {
        if (success)
            Impress();
        else
            controller.Retire(CurrentlyDisplayedAdInfo.adData!);
        Guarded.Each(success ? Shown : ShowFailed);
    }

    protected static string FileAddress(string path) => new Uri(path).AbsoluteUri;

    protected void RaiseShown() => Guarded.Each(Shown);

    protected void RaiseHidden() => Guarded.Each(Hidden);

    protected void RaiseShowFailed() => Guarded.Each(ShowFailed);

    protected void RaiseClicked() => Guarded.Each(Clicked);

    /// <summary>
    /// Replaces the data and the content path only. The identifier, the host page, the listeners
    /// and the impression flag stay those of this advert.
    /// </summary>
    protected void TakeOver(QueuedAd next) => (CurrentlyDisplayedAdInfo, ContentPath) = (next.CurrentlyDisplayedAdInfo, next.ContentPath);

    async Task ClickAsync()
    {
        Log.Info($"CP {(Unit == AdUnit.InteractiveIcon ? $"Interactive icon {Identifier}" : Unit)} has been clicked.");
        // The service works on a copy. The object that receives the result is chosen before the
        // wait, so the flag lands on the advert that was clicked even if TakeOver runs meanwhile.
        // Clicked is raised only after the service has finished.
        CurrentlyDisplayedAdInfo.alreadyClicked = await Service.ExecuteClickAsync(Unit, DisplayedAdInfo);
        RaiseClicked();
    }
}
