using Vexo.Analytics;
using Vexo.App;
using Vexo.Play;

namespace Vexo.UI;

/// <summary>
/// The root component of every popup. It opens and closes the popup, and tells <see cref="PopupManager"/> and the popup's callbacks when it
/// has ended.
/// </summary>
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

    /// <summary>True as soon as the popup has ended. Its object lasts until the end of the frame.</summary>
    public new bool IsDestroyed { get; private set; }
    public string popupName { get; private set; } = "";
    public Popup? PopupData { get; private set; }
    public Action<bool>? PopupDialogBooleanResponse { get; set; }
    public Action<object?>? PopupDialogObjectResponse { get; set; }

    /// <summary>Called right after the popup was created, before its <see cref="OnStart"/>.</summary>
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

    /// <summary>
    /// Plays the closing animation, and ends the popup after the length of the named clip, or at once if the name is empty.
    /// </summary>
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

    /// <summary>The text to log if <see cref="InitPopup"/> has thrown; null for the text of <see cref="PopupManager"/>.</summary>
    protected internal virtual string? DescribeInitFailure(Exception exception) => null;

    internal void Present(Popup popup)
    {
        PopupData = popup;
        popupName = popup.PopupName;
        PopupDialogBooleanResponse = popup.DialogResponseBoolean;
        PopupDialogObjectResponse = popup.DialogResponseObject;
    }

    /// <summary>Ends the popup even if a subclass's <see cref="DestroyPopup"/> throws, so that the next popup can open.</summary>
    internal void End()
    {
        if (IsDestroyed || !Device.IsRunning)
            return;

        if (!Guarded.Run(this, static view => view.DestroyPopup()))
            Finish();
    }

    /// <summary>
    /// Closes the popup after some seconds if the player hasn't. For a prize that appears in the middle of play: an open popup stops
    /// automatic play, and a boost that the player has just got would run out behind it.
    /// </summary>
    protected void CloseByItself() => Jobs.After(SecondsUntilPressed, () =>
    {
        if (_closeButton is { Interactable: true })
            ClosePopup();
    }, this);

    /// <summary>
    /// Closes the popup after some seconds in automatic play. At other times the player may look at it for as long as they like.
    /// </summary>
    protected void CloseByItselfInAutomaticPlay()
    {
        if (MatchManager.Instance.GetButtonState() == BestMoveButton.MoveButtonState.AutoMove)
            CloseByItself();
    }

    /// <summary>Plays the popup's own music. If the music has loaded only after the popup's end, it isn't played.</summary>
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
