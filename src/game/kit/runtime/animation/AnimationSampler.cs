/*
 * Poses an object by a position within a clip, or starts a named clip when the object is created
 * or enabled. In the sampler, Time holds the position as a share, and RealTime converts it to and
 * from seconds.
 */
namespace Zentro;

/// <summary>Holds its object at a chosen moment of a clip.</summary>
public sealed class AnimationSampler : BaseBehaviour
{
    public Clip? clip;

    float share;

    public float Length => clip ? clip.Length : 0;

    /// <summary>From 0 to 1.</summary>
    public float Time
    {
        get => share;
        set
        {
            value = value > 0 ? MathF.Min(value, 1) : 0;
            // An unchanged share isn't sampled again, so call Refresh after replacing the clip.
            if (share == value)
                return;
            share = value;
            Refresh();
        }
    }

    public float RealTime
    {
        get => share * Length;
        // Without a clip, Length is 0: setting 0 gives NaN, which Time turns into 0, and setting 2
        // gives infinity, which becomes 1.
        set => Time = value / Length;
    }

    public void Zero() => Time = 0;

    public void Refresh()
    {
        // The very end of a repeating clip is its beginning.
        if (clip)
            clip.Sample(Object, MathF.Min(share, 0.9999f) * Length);
    }
}

public sealed class ContentAnimatorAutoplay : BaseBehaviour
{
    public enum Moment
    {
        Created,
        Enabled,
    }

    public string clipName = "";
    public Moment eventType;
    public WrapMode wrapMode;
    public float timeScale = 1;
    public float timeOffset;

    ContentAnimator? animator;

    protected override void OnCreated() => PlayAt(Moment.Created);

    protected override void OnEnabled() => PlayAt(Moment.Enabled);

    void PlayAt(Moment moment)
    {
        if (moment == eventType)
            Cached(ref animator)?.Play(clipName, wrapMode, timeScale, timeOffset);
    }
}
