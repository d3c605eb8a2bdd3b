/*
 * Starts one clip by name on its object's ContentAnimator, at creation or at each enabling, as
 * eventType chooses. Without an animator nothing happens.
 */
namespace Zentro;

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
    /// <summary>
    /// A share of the clip's length, of which only the fraction counts: 1.25 starts a quarter of
    /// the way in.
    /// </summary>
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
