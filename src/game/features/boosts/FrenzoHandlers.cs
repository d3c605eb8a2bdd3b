using Vexo.App;

namespace Feature.FrenzoFeatures;

public interface IFrenzoHandler
{
    /// <summary>Sets the boost's data. With null the boost is off.</summary>
    void Initialize(FrenzoDataObject? data);

    void Deactivate();

    bool IsActive();

    void TryOpenPopup(Action? callback);

    Guid GetTimerGuid();
}

/// <summary>Keeps the data of one boost, and runs a timer while the boost is active. In the code, a boost is called frenzo.</summary>
public abstract class FrenzoHandler<TData>(FrenzoType type) : IFrenzoHandler where TData : FrenzoDataObject
{
    protected TData? _dataObject;

    Guid _timerGuid;

    protected virtual string WrongDataText => $"The data is not of type {typeof(TData).FullName}";

    public void Initialize(FrenzoDataObject? data)
    {
        if (data is not (null or TData))
        {
            VexoLog.LogError($"{GetType().Name} - {WrongDataText}");
            return;
        }

        // Boosts come as prizes, and the player may collect an older prize after a newer one. The later end date then stays.
        if (data?.endDate < _dataObject?.endDate)
            return;

        _dataObject = (TData?)data;
        if (IsActive())
            ActivateTimer();
        OnDataChanged();
    }

    public virtual void Deactivate()
    {
        if (_timerGuid != Guid.Empty)
            TimersManager.Instance.GetTimerByGuid(_timerGuid)?.CancelTimer();
        _timerGuid = Guid.Empty;
    }

    public virtual bool IsActive() => _dataObject?.endDate > Clock.UtcNow;

    public bool ShouldOpenPopup() => IsActive() && _dataObject!.isNowActivated == true;

    public void TryOpenPopup(Action? callback)
    {
        if (!ShouldOpenPopup())
        {
            callback?.Invoke();
            return;
        }

        _dataObject!.isNowActivated = false;
        new ShowFrenzoPopupCommand(type).WithAutoShowPopup().WithEndedCallback(callback).Execute();
    }

    public Guid GetTimerGuid() => _timerGuid;

    protected virtual void OnDataChanged() { }

    protected virtual void ActivateTimer()
    {
        if (_timerGuid == Guid.Empty)
            _timerGuid = TimersManager.Instance.CreateNewTimer(_dataObject!.endDate);
        var timer = TimersManager.Instance.GetTimerByGuid(_timerGuid)!;
        timer.UpdateTargetTime(_dataObject!.endDate).SetTimerName($"{GetType().Name} Timer");
        timer.OnTimerEnded -= OnTimeIsUp;
        timer.OnTimerEnded += OnTimeIsUp;
    }

    protected virtual void OnTimeIsUp() => Deactivate();
}

public sealed class BuildFrenzoHandler() : FrenzoHandler<BuildFrenzoDataObject>(FrenzoType.BuildFrenzo)
{
    public static event Action? OnBuildFrenzoActivatedEvent;
    public static event Action? OnBuildFrenzoDeactivatedEvent;

    public int GetBuildPercentageDiscount() => _dataObject?.buildingPercentageDiscount ?? 0;

    public override bool IsActive() => _dataObject?.endDate >= Clock.UtcNow;

    public override void Deactivate()
    {
        base.Deactivate();
        Guarded.Each(OnBuildFrenzoDeactivatedEvent);
    }

    protected override void ActivateTimer()
    {
        base.ActivateTimer();
        Guarded.Each(OnBuildFrenzoActivatedEvent);
    }

    // The village button on the board shows how many buildings the player can pay for. When the discount ends, there may be fewer, so the
    // number is fetched again.
    protected override void OnTimeIsUp()
    {
        base.OnTimeIsUp();
        CatchUp.Begin();
    }
}

public sealed class CoinFrenzoHandler() : FrenzoHandler<CoinFrenzoDataObject>(FrenzoType.CoinsFrenzo)
{
    public static event Action? CollectCoinFromBoardEvent;
    public static event Action? UpdateCoinFrenzoData;

    protected override string WrongDataText => "The data is not of the correct type";

    public int GetCoinMultiple() => (_dataObject ?? new()).coinMultiplierDiscount;

    public void CollectCoinFromBoardHandler() => Guarded.Each(CollectCoinFromBoardEvent);

    protected override void OnDataChanged() => Guarded.Each(UpdateCoinFrenzoData);
}

public sealed class WinFrenzoHandler() : FrenzoHandler<FrenzoDataObject>(FrenzoType.WinFrenzo)
{
    /// <summary>Raised when the boost begins, changes or ends.</summary>
    public static event Action? UpdateDataEvent;

    public override void Deactivate()
    {
        base.Deactivate();
        OnDataChanged();
    }

    protected override void OnDataChanged() => Guarded.Each(UpdateDataEvent);
}
