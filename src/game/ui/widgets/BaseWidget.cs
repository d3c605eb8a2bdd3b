using Vexo.App;

namespace Vexo.UI;

/// <summary>A panel that opens with an animation and can close by itself.</summary>
public class BaseWidget : Component
{
    protected Animator? _widgetAnimator;

    JobHandle? _closeWidgetJob;
    bool _isWidgetOpen;

    /// <summary>After how many seconds the panel closes by itself. If null, <see cref="GameManager.GetWidgetSettings"/> decides.</summary>
    public float? _waitTime { get; set; }

    public virtual void OpenWidget(bool autoCloseWidget)
    {
        if (_isWidgetOpen)
            return;

        _isWidgetOpen = true;
        Object.SetActive(true);
        _widgetAnimator ??= this.Get<Animator>();
        _widgetAnimator?.ResetTriggers();
        _widgetAnimator?.SetTrigger("Start");
        if (autoCloseWidget)
            _closeWidgetJob = Jobs.After(_waitTime ?? GameManager.GetWidgetSettings().closingTime, CloseWidget, Object);
    }

    public void CloseWidget()
    {
        if (!_isWidgetOpen)
            return;

        _isWidgetOpen = false;
        _closeWidgetJob?.Kill();
        _widgetAnimator?.SetTrigger("End");
    }
}
