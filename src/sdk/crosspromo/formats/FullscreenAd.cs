namespace Pelagon.CrossPromo;

/// <summary>
/// An advert on a web page that covers the screen. When the player closes the page, the controller calls <see cref="HideWithResult"/>.
/// </summary>
public abstract class FullscreenAd : QueuedAd, ISplitAd
{
    readonly FullscreenController _controller;

    protected FullscreenAd(FullscreenController controller, DisplayedAdInfo info) : base(controller, info) => _controller = controller;

    public override void Show()
    {
        if (!CanBeUsed())
            return;
        var contentMap = new Dictionary<string, string>();
        if (ContentPath != null)
            contentMap[AssetPathKey] = FileAddress(ContentPath);
        contentMap[CrossPromoConfigNode.VideoPauseJsCallString] = "\n";
        contentMap["$platform_name$"] = "googlePlay";
        _controller.Present(this, HostPath, Json.SerializeToString(contentMap));
    }

    /// <summary>Ends the advert and raises <see cref="IAd.Hidden"/>, but doesn't close the web page.</summary>
    public override void Hide() => HideWithResult(false);

    public void HideWithResult(bool grantReward) => Jobs.After(0, () =>
    {
        Destroy();
        End(grantReward);
    });

    public void Click(string appId, List<string>? clickEndpoints) => ClickAsync(appId, clickEndpoints).Forget();

    public void Impress(string? appId, List<string>? impressionEndpoints) =>
        Service.ExecuteImpression(DisplayedAdInfo, impressionEndpoints);

    protected virtual void End(bool grantReward) => RaiseHidden();

    async Task ClickAsync(string appId, List<string>? clickEndpoints)
    {
        CurrentlyDisplayedAdInfo.alreadyClicked = await Service.ExecuteClickAsync(Unit, DisplayedAdInfo, appId, clickEndpoints);
        CurrentlyDisplayedAdInfo.alreadyClickedSplit.Add(appId);
        RaiseClicked();
    }
}

public sealed class Interstitial(InterstitialController controller, DisplayedAdInfo info) : FullscreenAd(controller, info);

public sealed class Rewarded(RewardedController controller, DisplayedAdInfo info) : FullscreenAd(controller, info)
{
    /// <summary>Raised before <see cref="IAd.Hidden"/>, with true if the player gets the reward.</summary>
    public event Action<bool>? HiddenWithResult;

    public bool GrantReward { get; set; }

    protected override void End(bool grantReward)
    {
        Guarded.Each(HiddenWithResult, GrantReward = grantReward);
        base.End(grantReward);
    }
}
