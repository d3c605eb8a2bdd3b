using Vexo.App;
using Vexo.UI;

namespace Feature.IdlePopup;

/// <summary>Keeps the player from tapping while the game waits. It opens and closes without a sound.</summary>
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
