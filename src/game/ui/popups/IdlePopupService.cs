using Vexo.App;
using Vexo.UI;

namespace Feature.IdlePopup;

/// <summary>
/// Keeps the idle popup open until every call to open it has been followed by one to close it. After a time-out it closes anyway.
/// </summary>
public sealed class IdlePopupService : SingletonObject<IdlePopupService>
{
    int _popupRequestsCount;
    bool _popupShouldBeOpen;
    JobHandle? _timeoutJob;

    public static event Action? OnCloseIdlePopupEvent;

    internal bool StaysClear { get; private set; }

    protected override void Initialize() => VexoEventSystem.AppEvents.ForceReloginEvent += OnForceRelogin;

    public void OpenIdlePopup() => OpenIdlePopup(staysClear: false);

    /// <param name="staysClear">Keeps the screen from darkening, so that the player can watch what happens meanwhile.</param>
    public void OpenIdlePopup(bool staysClear)
    {
        StaysClear |= staysClear;
        _timeoutJob?.Kill();
        _timeoutJob = Jobs.After((GameManager.GetIdlePopupDesign() ?? new()).idlePopupTimeout, OnTimeout);
        if (++_popupRequestsCount > 1)
            return;

        _popupShouldBeOpen = true;
        new ShowIdlePopupCommand().WithOpenPopupCallback(OnOpened).Execute();
    }

    public void CloseIdlePopup()
    {
        _popupRequestsCount = Math.Max(_popupRequestsCount - 1, 0);
        if (_popupRequestsCount == 0)
            ForceClosePopup();
    }

    public void ForceClosePopup()
    {
        _timeoutJob?.Kill();
        _popupShouldBeOpen = StaysClear = false;
        OnCloseIdlePopupEvent?.Invoke();
    }

    // The popup may no longer be wanted by the time it opens.
    void OnOpened()
    {
        if (!_popupShouldBeOpen)
            OnCloseIdlePopupEvent?.Invoke();
    }

    void OnTimeout()
    {
        VexoLog.LogError("IdlePopupService: The popup was closed automatically due to timeout.");
        ForceClosePopup();
    }

    void OnForceRelogin()
    {
        _timeoutJob?.Kill();
        _popupShouldBeOpen = StaysClear = false;
        _popupRequestsCount = 0;
    }
}

public sealed class ShowIdlePopupCommand : GetPopupCommand
{
    Action? _popupOpenCallback;

    public ShowIdlePopupCommand() : base(PopupsNames.IDLE_POPUP) => WithAutoShowPopup();

    public GetPopupCommand WithOpenPopupCallback(Action? callback) => this.With(() => _popupOpenCallback += callback);

    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithPopupCreatedCallback(_popupOpenCallback);
}
