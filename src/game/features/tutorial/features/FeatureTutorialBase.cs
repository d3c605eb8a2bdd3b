using Vexo.App;
using Vexo.UI;

namespace Vexo.Services.Tutorial;

/// <summary>
/// Introduces a new feature: it darkens everything except the feature's button and points at it. The player can only tap this button.
/// </summary>
public abstract class FeatureTutorialBase(string buttonName) : PopupBase
{
    const string INTRO = "FTUE_Intro";
    const SortingLayer SORTING_LAYER = SortingLayer.Tutorial;

    Canvas _pointerObject = null!;
    Canvas? _buttonCanvas;
    VexoButton? _button;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (FindButton() is not { Object.ActiveInHierarchy: true } raised)
        {
            // Some features are open for a limited time. This one may have ended while the tutorial waited for other popups.
            VexoLog.Log($"{GetType().Name}: The {buttonName} is NULL, can't open tutorial!");
            DestroyPopup();
            return;
        }

        _button = raised.GetInChildren<VexoButton>()!;
        _button.Clicked.Add(ClosePopup);
        SetButtonOnTop(raised.Object);
        Jobs.After(_popupAnimator.GetAnimationDuration(INTRO), () => SetPointerPosition(_button.Transform), _button);
    }

    public override void ClosePopup() => ClosePopup(INTRO);

    public override void DestroyPopup()
    {
        RemoveSideButton();
        base.DestroyPopup();
    }

    public void SetButtonOnTop(SceneObject? sideButtonObject)
    {
        if (sideButtonObject == null)
        {
            VexoLog.LogError("FeatureTutorialBase: tutorial side button is null");
            return;
        }

        _buttonCanvas = sideButtonObject.GetOrAdd<Canvas>();
        _buttonCanvas.SortingLayer = SORTING_LAYER;
        _buttonCanvas.Order = 2;
        _buttonCanvas.AlwaysTakesTaps = true;
    }

    public void SetPointerPosition(Transform sideButtonTransform)
    {
        if (IsDestroyed)
            return;

        _pointerObject.Object.SetActive(true);
        _pointerObject.Transform.Position = sideButtonTransform.Object.Rect.WorldCenter;
        _pointerObject.SortingLayer = SORTING_LAYER;
    }

    public void RemoveSideButton()
    {
        _button?.Clicked.Remove(ClosePopup);
        if (_buttonCanvas != null)
            _buttonCanvas.Destroy();
    }

    protected abstract Component? FindButton();

    protected override void OnLateUpdate()
    {
        // The feature may end while the tutorial is shown. Its button then disappears.
        if (_button == null || !_button.Object.ActiveInHierarchy)
            ClosePopup();
        else if (_pointerObject.Object.ActiveInHierarchy)
            SetPointerPosition(_button.Transform);
    }
}
