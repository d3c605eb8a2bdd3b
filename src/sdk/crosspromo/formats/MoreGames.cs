/*
 * Represents one opening of the page with all games, and leaves the work to MoreGamesController.
 * Show hands the object to the controller, which calls the Invoke methods when the page reports
 * events. Impress does nothing because the controller reports impressions per game.
 */
namespace Pelagon.CrossPromo;

/// <summary>An advert that shows the page with all the publisher's games. Once closed, it can't be shown again.</summary>
public sealed class MoreGames(MoreGamesController controller) : IAd
{
    public event Action? Shown;
    public event Action? Hidden;
    public event Action? ShowFailed;
    public event Action? Clicked;

    public string Uid { get; } = Guid.NewGuid().ToString();
    public bool IsDestroyed { get; private set; }

    public DisplayedAdInfo DisplayedAdInfo
    {
        get
        {
            Log.Warning("More Games do not support DisplayedAdInfo.");
            return new();
        }
    }

    public void Show()
    {
        if (IsDestroyed)
            throw new SystemException("Ad is already destroyed, cannot reuse");
        controller.ShowMoreGames(this);
    }

    public void Click() => Guarded.Each(Clicked);

    public void Hide() { }

    public void Impress() { }

    /// <summary>
    /// Only sets the flag. GetAdForPlacement in the controller reads it to decide whether to create
    /// a new advert, and Show throws once it is set.
    /// </summary>
    public void Destroy() => IsDestroyed = true;

    public void AddTrackingParam(string key, string value) => Log.Warning("More Games do not support additional parameters.");

    internal void InvokeShown() => Invoke("shown", Shown);

    internal void InvokeHidden() => Invoke("hidden", Hidden);

    internal void InvokeShowFailed() => Invoke("show failed", ShowFailed);

    void Invoke(string what, Action? listeners)
    {
        Log.Info($"MoreGames invoking {what} {Uid}");
        Guarded.Each(listeners);
    }
}
