namespace Zentro;

/// <summary>Shows its object as it is at one moment of an animation clip, without playing the clip.</summary>
public sealed class AnimationSampler : BaseBehaviour
{
    public Clip? clip;

    float time;

    public float Length => clip ? clip.Length : 0;

    /// <summary>The moment as a share of the clip's length, from 0 to 1.</summary>
    public float Time
    {
        get => time;
        set
        {
            value = value > 0 ? MathF.Min(value, 1) : 0;
            if (time == value)
                return;
            time = value;
            Refresh();
        }
    }

    public float RealTime
    {
        get => time * Length;
        set => Time = value / Length;
    }

    public void Zero() => Time = 0;

    public void Refresh()
    {
        // Stops just short of the clip's end, because a repeating clip may jump back to its first pose there.
        if (clip)
            clip.Sample(Object, MathF.Min(time, 0.9999f) * Length);
    }
}
