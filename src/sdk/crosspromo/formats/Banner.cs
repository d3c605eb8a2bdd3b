namespace Pelagon.CrossPromo;

/// <summary>
/// An advert in a strip over the game. It can be hidden and shown again until it is destroyed or a newer banner replaces it.
/// </summary>
public sealed class Banner : QueuedAd
{
    readonly BannerController _controller;

    public Banner(BannerController controller, DisplayedAdInfo info) : base(controller, info) => _controller = controller;

    public override void Show()
    {
        if (!CanBeUsed())
            return;
        if (Service.IsFullscreenAdCurrentlyDisplayed())
        {
            Log.Warning("[CP] Attempted to show a banner on top of a fullscreen ad. Cannot show a banner over the fullscreen ad.");
            RaiseShowFailed();
            return;
        }
        var contentMap = new Dictionary<string, string> { [AssetPathKey] = FileAddress(ContentPath!) };
        _controller.Present(this, HostPath, Json.SerializeToString(contentMap));
    }

    public override void Hide()
    {
        Log.Info("[CP] Hide banner");
        _controller.View.Hide();
        RaiseHidden();
    }

    public override void Destroy()
    {
        DestroyInternal();
        _controller.View.Unload(Identifier);
    }

    internal void DestroyInternal() => base.Destroy();

    internal override void OnAdExecuted(bool success)
    {
        base.OnAdExecuted(success);
        if (!success)
            Destroy();
    }
}
