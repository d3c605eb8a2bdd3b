/*
 * Defines what callers can ask of an advert controller: starting work, watching its progress
 * through events, and looking at its providers. The interfaces at the end fix the result type for
 * each kind of advert.
 */
namespace Pelagon.Advertisements;

/// <summary>Prepare and Show only start the work. Events report the outcome.</summary>
public interface IAdUnitControllerBase : IAdState
{
    void Initialize();
    void Deinitialize();
    void Prepare(string placement = AdvertisementsService.DefaultPlacement);
    void Show(string placement = AdvertisementsService.DefaultPlacement);
}

/// <summary>
/// T is covariant, so the events of a banner controller can also be viewed as
/// IAdStateChangeEvents&lt;IAdResult&gt;.
/// </summary>
public interface IAdStateChangeEvents<out T>
{
    event Action? Ready;
    event Action? PrepareFailed;
    event Action? WillShow;
    event Action? Showing;
    event Action? ShowFailed;
    event Action? Clicked;

    /// <summary>Raised when showing an advert has ended or failed. Not raised if no provider was available.</summary>
    event Action<T>? Finished;
}

public interface IAdUnitController<T> : IAdUnitControllerBase, IAdStateChangeEvents<T> where T : class, IAdResult
{
    IReadOnlyList<IAdUnitProvider<T>> Providers { get; }
    IAdUnitProvider<T>? CurrentProvider { get; }
    bool IsReady { get; }
    Action<bool>? AvailabilityChanged { get; set; }

    void Prepare(Action<bool> prepareCallback, string placement = AdvertisementsService.DefaultPlacement);
    void Show(Action<T> resultCallback, string placement = AdvertisementsService.DefaultPlacement);
}

public interface IInterstitialController : IAdUnitController<IInterstitialAdResult>;

public interface IRewardedController : IAdUnitController<IRewardedAdResult>;

public interface IBannerController : IAdUnitController<IBannerAdResult>
{
    /// <summary>
    /// In BannerController both methods stop the timed refresh, but only Hide also withdraws the
    /// wish to show a banner.
    /// </summary>
    void Hide();
    void Destroy();
}
