using Vexo.Analytics;
using Vexo.App;
using Vexo.Play;

namespace Vexo.UI;

/// <summary>The root component of every popup: it opens, closes, and tells the queue and the asker when it is gone.</summary>
public abstract class PopupBase : Component
{
    protected const string START = "Start";
    protected const string END = "End";
    protected const string CLOSE_POPUP_ANIMATION_NAME = "GenericPopup_ScaleAndRotate_Outro";

    const float SecondsUntilPressed = 5;

    protected Animator? _popupAnimator;
    protected VexoButton? _closeButton;
    protected VexoButton? _backgroundButton;
    protected bool _autoShowPopup = true;

    bool _isClosing;
    bool _popupDialogAnswerBoolean;
    object? _popupDialogObjectResponse;

    public event Action<PopupBase, SceneObject>? OnPopupEndEvent;

    /// <summary>True from the popup's end on, while its object still lasts until the end of the frame.</summary>
    public new bool IsDestroyed { get; private set; }
    public string popupName { get; private set; } = "";
    public Popup? PopupData { get; private set; }
    public Action<bool>? PopupDialogBooleanResponse { get; set; }
    public Action<object?>? PopupDialogObjectResponse { get; set; }

    /// <summary>Runs in the frame that made the view, before its start.</summary>
    public virtual void InitPopup(object? popupData)
    {
        if (Transform.Parent is not UiRect parent)
            return;

        Rect.SetAndStretchToParentSize(parent);
        ClientEventManager.SendEvent(ClientEventManager.ScreenView);
    }

    public virtual void ShowPopup(string triggerName = "")
    {
        if (_popupAnimator == null)
        {
            VexoLog.LogError($"{popupName}: Is missing it's animator reference!");
            return;
        }

        _popupAnimator.SetTrigger(triggerName.Length > 0 ? triggerName : START);
        PlayPopupSound();
    }

    public virtual void ClosePopup() => ClosePopup(CLOSE_POPUP_ANIMATION_NAME);

    /// <summary>Plays the outro and ends the popup after the length of the named clip; at once for an empty name.</summary>
    public virtual void ClosePopup(string animationName)
    {
        if (_isClosing)
            return;

        _isClosing = true;
        ToggleCloseButtonInteraction(false);
        if (_popupAnimator == null)
        {
            End();
            return;
        }

        _popupAnimator.SetTrigger(END);
        PlayPopupSound();
        Utils.GetMethodWithDelay(_popupAnimator.GetAnimationDuration(animationName), Object, End);
    }

    public virtual void DestroyPopup() => Finish();

    public virtual void PlayPopupSound() => SoundManager.PlaySound("PopupOpenCloseEffect");

    public void ToggleCloseButtonInteraction(bool state)
    {
        _closeButton?.Interactable = state;
        _backgroundButton?.Interactable = state;
    }

    public void SetPopupDialogBooleanResponse(bool answer) => _popupDialogAnswerBoolean = answer;

    public void SetPopupDialogObjectResponse(object? answer) => _popupDialogObjectResponse = answer;

    /// <summary>What the log says if <see cref="InitPopup"/> has thrown; null leaves that to the queue.</summary>
    protected internal virtual string? DescribeInitFailure(Exception exception) => null;

    internal void Present(Popup popup)
    {
        PopupData = popup;
        popupName = popup.PopupName;
        PopupDialogBooleanResponse = popup.DialogResponseBoolean;
        PopupDialogObjectResponse = popup.DialogResponseObject;
    }

    /// <summary>Whatever a view does in its own <see cref="DestroyPopup"/>, it can't hold up the queue.</summary>
    internal void End()
    {
        if (IsDestroyed || !Device.IsRunning)
            return;

        if (!Guarded.Run(this, static view => view.DestroyPopup()))
            Finish();
    }

    /// <summary>
    /// For a prize that opens in the middle of play: its button presses itself after some seconds, or it would hold up automatic play
    /// and outlast the boost that it shows.
    /// </summary>
    protected void CloseByItself() => Jobs.After(SecondsUntilPressed, () =>
    {
        if (_closeButton is { Interactable: true })
            ClosePopup();
    }, this);

    /// <summary>For one that also opens where the player may look at it for as long as they like.</summary>
    protected void CloseByItselfInAutomaticPlay()
    {
        if (MatchManager.Instance.GetButtonState() == BestMoveButton.MoveButtonState.AutoMove)
            CloseByItself();
    }

    /// <summary>For a popup with music of its own. A piece that has loaded only after the popup's end stays silent.</summary>
    protected void PlayMusic(string theme, float fadeSeconds) =>
        SoundController.GetClip(theme, clip => SoundController.PlayMusic(IsDestroyed ? null : clip, fadeSeconds)).Run();

    protected override void OnStart()
    {
        PopupData?.CreatedPopupCallback.Invoke();
        if (_isClosing || IsDestroyed)
            return;

        _closeButton?.AddListener(ClosePopup);
        _backgroundButton?.AddListener(ClosePopup);
        if (_autoShowPopup)
            ShowPopup();
    }

    protected override void OnDestroyed() => End();

    void Finish()
    {
        if (IsDestroyed || !Device.IsRunning)
            return;

        IsDestroyed = true;
        try
        {
            OnPopupEndEvent?.Invoke(this, Object);
            PopupData?.DestroyedPopupCallback.Invoke();
            Object.Destroy();
            PopupDialogBooleanResponse?.Invoke(_popupDialogAnswerBoolean);
            PopupDialogObjectResponse?.Invoke(_popupDialogObjectResponse);
        }
        catch (Exception exception)
        {
            VexoLog.LogException(exception.Message, exception);
        }
    }
}
