namespace Pelagon.Advertisements;

public enum AdState
{
    PreInitialization, Preparing, PrepareFailed, Ready, WillShow, Showing, ShowFailed, Clicked, Hidden, Finished,

    /// <summary>The state of a controller that has no provider at the moment.</summary>
    Default,
}

public interface IAdState
{
    AdState State { get; }
    Action<AdState>? StateChanged { get; set; }
}

/// <summary>
/// Supplies adverts of one kind, for example from an advert network. It reports the outcome of Prepare and Show by changing its state.
/// </summary>
public interface IAdUnitProvider<out TResult> : IAdState where TResult : class, IAdResult
{
    /// <summary>The result of the advert that is shown now, or was shown last.</summary>
    TResult CurrentResult { get; }
    bool IsReady { get; }

    /// <summary>The expected revenue in dollars from showing the prepared advert once.</summary>
    double ExpectedRevenue { get; }

    void Initialize();
    void Deinitialize();
    void Prepare(string placement);
    void Show(string placement);
}

/// <summary>Marks a provider that is only used if the configuration sets useDummyProvidersOnDevice.</summary>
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
    /// <summary>Adds a parameter to the tracking links of all adverts that this provider shows from then on.</summary>
    void AddTrackingParameter(string key, string value);
}
