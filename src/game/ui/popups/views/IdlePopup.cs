using Vexo.App;
using Vexo.UI;

namespace Feature.IdlePopup;

/// <summary>The wait popup: it takes the player's taps while something is under way, and comes and goes in silence.</summary>
public sealed class IdlePopup : PopupBase
{
    SceneObject _debugText = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        IdlePopupService.OnCloseIdlePopupEvent += ClosePopup;
        _popupAnimator?.Speed = IdlePopupService.Instance.StaysClear ? 0 : 1;
        _debugText.SetActive(GameManager.IsDev());
    }

    public override void ClosePopup() => ClosePopup("");

    public override void DestroyPopup()
    {
        IdlePopupService.OnCloseIdlePopupEvent -= ClosePopup;
        base.DestroyPopup();
    }

    public override void PlayPopupSound() { }
}
