/*
 * Keeps a visible log for one controller in a sub-foldout. LogSent and LogIncoming add an arrow
 * for the direction, the controller's events arrive through OnStateChanged and OnFinished, and all
 * of them end in Log, which adds a time and a message and lets the log light up briefly.
 */
using Pelagon.Engine;
using Pelagon.TesterGUI;
using Pelagon.Utility;

namespace Pelagon.Advertisements.TesterGUI;

/// <summary>Logs the tester's calls to one controller and the controller's events, but only while the parent foldout is open.</summary>
sealed class AdUnitControllerLogFoldout<T> where T : class, IAdResult
{
    const float MinimumLogOpacity = 0.7f;
    const float LogFadeSpeed = 0.6f;
    const string LeftArrow = "← ";
    const string RightArrow = "→ ";

    readonly Foldout _parent;
    readonly Foldout _root;
    readonly IElementFactory _lines;
    Tween? _fade;
    /// <summary>
    /// Counts the messages since the log was created; the Clear button removes the lines but
    /// doesn't reset this number.
    /// </summary>
    int _logCount;

    public AdUnitControllerLogFoldout(IAdUnitController<T> controller, IElementFactory factory, Foldout parent)
    {
        (_parent, _root) = (parent, factory.AddSubFoldout("Logs (0)").SetOpacity(MinimumLogOpacity));
        _root.IsOpen = true;
        _lines = factory.GetFactory(_root);
        factory.GetFactory(_root.Transform.Child(0)).Add(factory.GetButton("Clear", _lines.Clear, UIStyles.valueCopyClass));
        controller.StateChanged += OnStateChanged;
        controller.Finished += OnFinished;

        // The listeners are removed when the outer foldout is destroyed. The log itself may never become active, and then it wouldn't be
        // told that it is destroyed.
        var panel = parent.Transform.Parent!.GetInParent<Foldout>()!;
        panel.GetOrAdd<SceneComponentWatcher>().Destroyed += () =>
        {
            controller.StateChanged -= OnStateChanged;
            controller.Finished -= OnFinished;
        };
    }

    public void LogIncoming(string message) => Log(LeftArrow + message);

    public void LogSent(string message) => Log(RightArrow + message);

    void OnStateChanged(AdState state)
    {
        // Other states are left out of the log. The end of an advert is reported by OnFinished,
        // with more detail.
        if (state is AdState.Ready or AdState.Showing or AdState.WillShow or AdState.ShowFailed or AdState.PrepareFailed)
            LogIncoming($"{state} event");
    }

    void OnFinished(T result)
    {
        var provider = result.ProviderType?.Name ?? "null";
        LogIncoming(result is IRewardedAdResult rewarded
            ? $"Finished Success:{result.WasSuccess} Rewarded:{rewarded.WasRewarded} Clicked:{result.WasClicked} \n{provider}"
            : $"Finished Success:{result.WasSuccess} Clicked:{result.WasClicked}  \n{provider}");
    }

    void Log(string message)
    {
        // Messages that come while the parent is closed are dropped, not kept for later, and
        // aren't counted.
        if (!_root || !_parent.IsOpen)
            return;
        _lines.Content.AddLabelSmall($"{Time.UnscaledNow:F3}s");
        _lines.AddLabel(message);
        _root.Text = $"Logs ({++_logCount})";
        // A fade that is still running would go on changing the same opacity and disturb the new
        // one.
        _fade?.Kill();
        // The duration is distance divided by speed: (1 - 0.7) / 0.6 = 0.5.
        _fade = _root.SetOpacity(1).Get<CanvasGroup>()!.TweenAlpha(MinimumLogOpacity, (1 - MinimumLogOpacity) / LogFadeSpeed);
    }
}
