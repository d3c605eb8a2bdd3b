using System.Collections;

namespace ZMatchThree.Core;

/// <summary>The panel with the description of the active booster.</summary>
public sealed class FieldBoosterUI : Behaviour
{
    const string hideClip = "Hide";
    const string showClip = "Show";

    public Label desctiption = null!;

    ContentAnimator? animator;
    FieldBooster? booster;
    bool busy;
    FieldBooster? _wanted;

    public override void Initialize() => Cached(ref animator);

    /// <summary>
    /// Shows a booster's description; null hides the panel. While the panel is being animated, the change waits until the animation has
    /// ended.
    /// </summary>
    public void Setup(FieldBooster? booster)
    {
        _wanted = booster;
        if (!busy && animator)
            Showing(animator).Run();
    }

    public void Cancel() => booster?.Deactivate();

    protected override void OnEnabled() => animator?.RewindEnd(booster is null ? hideClip : showClip);

    IEnumerator Showing(ContentAnimator clips)
    {
        busy = true;
        using var animation = Page.NewActiveAnimation();
        while (booster != _wanted && !IsDestroyed)
        {
            booster = booster is null ? _wanted : null;
            if (booster is not null)
                desctiption.Text = booster.descriptionText.GetText();
            yield return clips.PlayAndWait(booster is null ? hideClip : showClip);
        }

        busy = false;
    }
}
