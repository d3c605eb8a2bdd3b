using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>
/// Covers the screen during a purchase. It doesn't wait in the popups' queue, because it must appear while the popup with the offer is
/// still open.
/// </summary>
public sealed class PurchaseInProgressPopup : Component
{
    const string START = "Start";
    const string END = "End";

    Animator _animator = null!;
    bool _isClosing;

    public static PurchaseInProgressPopup? Open() => Resources
        .Load<PurchaseInProgressPopup>(PopupsPaths.Of(PopupsPaths.PURCHASE_IN_PROGRESS_POPUP))?
        .Instantiate(Referencer.Instance._systemCanvas.Transform);

    public void ClosePopup()
    {
        if (_isClosing)
            return;

        _isClosing = true;
        _animator.SetTrigger(END);
        Jobs.After(_animator.GetAnimationDuration("GenericPopup_ScaleUp_Intro"), Object.Destroy, Object);
    }

    protected override void OnEnabled()
    {
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(ClosePopup);
        _animator.SetTrigger(START);
    }

    protected override void OnDisabled() => VexoEventSystem.AppEvents.ForceReloginEvent -= ClosePopup;
}
