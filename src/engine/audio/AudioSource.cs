namespace Gemtide.Engine;

/// <summary>Plays clips. Volume and pitch may change meanwhile; what it plays ends when it is destroyed, not when it is hidden.</summary>
public sealed class AudioSource : Component
{
    Voice? _voice;

    public AudioClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>1 is as recorded, 2 an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Also while the clip is still loading.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>Seconds into the clip that plays, or has played last.</summary>
    public float Position => _voice?.Position ?? 0;

    /// <summary>The rules for what may sound together can refuse it or cut it short.</summary>
    public void Play(float from = 0)
    {
        _voice?.End();
        _voice = Clip is null ? null : Audio.Add(new Voice(this, Clip, isOneShot: false, from));
    }

    /// <summary>Beside whatever else this source plays.</summary>
    public void PlayOneShot(AudioClip? clip)
    {
        if (clip is not null)
            Audio.Add(new Voice(this, clip, isOneShot: true));
    }

    public void Stop() => Audio.EndAllOf(this);
}
