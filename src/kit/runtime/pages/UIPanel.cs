/*
 * Switches an object on or off with a transition. SetVisible starts it and returns, while Play is
 * the coroutine for callers that want to wait. The transition uses the ContentAnimator if there is
 * one, otherwise the AnimationSampler, and Initialize must have looked these up first. An object
 * being hidden stays active until its transition has ended.
 */
using System.Collections;

namespace Zentro;

/// <summary>
/// A part of the screen that pages show and hide. In its template, the object must be inactive, and <c>registerOnLaunch</c> must be set.
/// </summary>
public class UIPanel : Behaviour
{
    public const string showClip = "Show";
    public const string hideClip = "Hide";

    public int linkID;

    ContentAnimator? animator;
    AnimationSampler? sampler;
    ContentSound? sound;
    Page.ActiveAnimation? activeAnimation;

    /// <summary>
    /// Holds one token from Page while a transition runs. Setting the value it already has does
    /// nothing, so a running transition keeps its token.
    /// </summary>
    public bool isPlaying
    {
        get => activeAnimation is not null;
        set
        {
            if (value == isPlaying)
                return;
            activeAnimation?.Dispose();
            activeAnimation = value ? Page.NewActiveAnimation() : null;
        }
    }

    public override void Initialize()
    {
        Cached(ref sampler);
        Cached(ref sound);
        Cached(ref animator)?.Rewind(showClip);
    }

    public void SetVisible(bool visible, bool immediate = false)
    {
        if (active == visible)
            return;

        var clip = visible ? showClip : hideClip;
        if (immediate)
        {
            if (animator)
                animator.RewindEnd(clip);
            else if (sampler)
                sampler.Time = visible ? 1 : 0;
            active = visible;
        }
        else
            Play(visible).Run();

        if (sound)
            sound.Play(clip);
    }

    public IEnumerator Play(bool visible)
    {
        if (isPlaying)
            yield break;

        isPlaying = true;
        var token = activeAnimation;
        if (visible)
            active = true;

        if (animator)
            yield return animator.PlayAndWait(visible ? showClip : hideClip);
        else if (sampler)
            yield return Scrubbing(sampler, visible);

        // If the token has changed, the panel was switched off during this animation, and another animation may have started.
        if (token != activeAnimation)
            yield break;
        if (!visible)
            active = false;
        isPlaying = false;
    }

    public IEnumerator WaitPlaying() => new WaitWhile(() => isPlaying);

    /// <summary>
    /// Dropping the token tells a Play that is still waiting that it no longer owns the panel.
    /// </summary>
    protected override void OnDisabled() => isPlaying = false;

    /// <summary>
    /// Counts unscaled time, so a time scale of 0 doesn't stop it. With a Length of 0.5, played =
    /// 0.1 sets 0.1 forward and 0.4 backward.
    /// </summary>
    static IEnumerator Scrubbing(AnimationSampler sampler, bool forward)
    {
        for (var played = 0f; played < sampler.Length && sampler; played += Time.UnscaledDelta)
        {
            sampler.RealTime = forward ? played : sampler.Length - played;
            yield return null;
        }
        // The loop stops before it has set the end position, so that is set here, as a share from
        // 0 to 1.
        sampler.Time = forward ? 1 : 0;
    }
}
