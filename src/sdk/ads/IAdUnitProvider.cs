namespace Pelagon.Advertisements;

public enum AdState
{
    PreInitialization, Preparing, PrepareFailed, Ready, WillShow, Showing, ShowFailed, Clicked, Hidden, Finished,

    /// <summary>A controller that has no provider just now.</summary>
    Default,
}

public interface IAdState
{
    AdState State { get; }
    Action<AdState>? StateChanged { get; set; }
}

/// <summary>One source of adverts of one kind. It answers by changing its state.</summary>
public interface IAdUnitProvider<out TResult> : IAdState where TResult : class, IAdResult
{
    /// <summary>Of the running show, or the last one.</summary>
    TResult CurrentResult { get; }
    bool IsReady { get; }

    /// <summary>Dollars for one showing of the advert that is ready.</summary>
    double ExpectedRevenue { get; }

    void Initialize();
    void Deinitialize();
    void Prepare(string placement);
    void Show(string placement);
}

/// <summary>Serves only where the configuration asks for it.</summary>
public interface IDummyProvider;

public interface IHideableAdProvider
{
    void Hide();
}

public interface IDestroyableAdProvider
{
    void Destroy();
}

public interface IPlacementCap
{
    bool IsCapped(string placement);
}

public interface ICrossPromoProvider
{
    /// <summary>Goes into the tracking links of the next advert that is shown.</summary>
    void AddTrackingParameter(string key, string value);
}
