namespace Pelagon.Advertisements;

public interface IAdUnitControllerBase
{
    void Prepare(string placement);
    void Show(string placement);
}

public interface IAdStateChangeEvents<out T>
{
    event Action? Ready;
    event Action? PrepareFailed;
    event Action? WillShow;
    event Action? Showing;
    event Action? ShowFailed;
    event Action? Clicked;
    event Action<T>? Finished;
}

public interface IAdUnitController<T> : IAdUnitControllerBase, IAdStateChangeEvents<T> where T : class, IAdResult
{
    bool IsReady { get; }
}

public interface IInterstitialController : IAdUnitController<IInterstitialAdResult>;

public interface IRewardedController : IAdUnitController<IRewardedAdResult>;

public interface IBannerController : IAdUnitController<IBannerAdResult>
{
    void Hide();
    void Destroy();
}
