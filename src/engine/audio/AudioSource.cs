namespace Gemtide.Engine;

/// <summary>
/// Plays clips. Volume and Pitch also change sounds that are already playing. Destroying the source ends its sounds; deactivating it
/// doesn't.
/// </summary>
public sealed class AudioSource : Component
{
    Voice? _voice;

    public AudioClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>1 plays a clip as recorded, 2 an octave higher and twice as fast.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>True from Play until the clip ends or is stopped, also while the clip is still loading.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>The playing position in the clip, in seconds. It keeps its value after Stop.</summary>
    public float Position => _voice?.Position ?? 0;

    /// <summary>Plays the clip, beginning at a position in seconds. The sound rules can refuse it or end it early.</summary>
    public void Play(float from = 0)
    {
        _voice?.End();
        _voice = Clip is null ? null : Audio.Add(new Voice(this, Clip, isOneShot: false, from));
    }

    /// <summary>Plays a clip once, together with the other sounds of this source.</summary>
    public void PlayOneShot(AudioClip? clip)
    {
        if (clip is not null)
            Audio.Add(new Voice(this, clip, isOneShot: true));
    }

    public void Stop() => Audio.EndAllOf(this);
}
