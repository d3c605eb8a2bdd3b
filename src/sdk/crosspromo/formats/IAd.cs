namespace Pelagon.CrossPromo;

/// <summary>Receives an event from a web view that shows an advert.</summary>
public delegate void AdAction(string adId, string eventId, string? data);

/// <summary>An advert of the cross-promotion service. Once it has ended, a new one must be requested.</summary>
public interface IAd
{
    event Action? Shown;
    event Action? Hidden;
    event Action? ShowFailed;
    event Action? Clicked;

    /// <summary>A copy of the advert's data.</summary>
    DisplayedAdInfo DisplayedAdInfo { get; }

    void Show();
    void Click();
    void Hide();
    void Destroy();
    void Impress();
    void AddTrackingParam(string key, string value);
}

/// <summary>An advert whose page can promote several games, each with links of its own.</summary>
public interface ISplitAd
{
    void Click(string appId, List<string>? clickEndpoints);
    void Impress(string? appId, List<string>? impressionEndpoints);
}
