namespace Pelagon.CrossPromo;

/// <summary>What a web view tells of the advert that it was given under this id.</summary>
public delegate void AdAction(string adId, string eventId, string? data);

/// <summary>One advert, for one showing.</summary>
public interface IAd
{
    event Action? Shown;
    event Action? Hidden;
    event Action? ShowFailed;
    event Action? Clicked;

    /// <summary>A copy.</summary>
    DisplayedAdInfo DisplayedAdInfo { get; }

    void Show();
    void Click();
    void Hide();
    void Destroy();
    void Impress();
    void AddTrackingParam(string key, string value);
}

/// <summary>An advert whose page may promote several games, each with links of its own.</summary>
public interface ISplitAd
{
    void Click(string appId, List<string>? clickEndpoints);
    void Impress(string? appId, List<string>? impressionEndpoints);
}
