namespace Gemtide.Engine;

/// <summary>A clip that is being played. It counts its own time, so that the game runs the same with and without a sound device.</summary>
sealed class Voice(AudioSource source, AudioClip clip, bool isOneShot, float from = 0)
{
    Playback? _playback;
    float _played = from;
    float _rise = 1;
    int _startedIn;

    public AudioSource Source => source;
    public AudioClip Clip => clip;
    public bool IsStarted => _startedIn > 0;
    public bool IsOver { get; private set; }
    public bool BeginsNow => !IsOver && !clip.IsLoading && (!IsStarted || _startedIn == Time.Frame);
    public bool IsSounding => IsStarted && !IsOver;
    public bool Loops => !isOneShot && source.Loop;

    /// <summary>The volume at which the sound is heard. It depends on the source's volume and on the sound rules.</summary>
    public float Volume { get; private set; }

    /// <summary>The position in the clip, in seconds.</summary>
    public float Position => clip.Length > 0 ? _played % clip.Length : _played;

    public float Pitch => Math.Clamp(source.Pitch * _rise, 0.25f, 4);

    public void Start(float halfStepsUp)
    {
        _startedIn = Time.Frame;
        _rise = MathF.Pow(2, halfStepsUp / 12);
        _playback = clip.NewPlayback(Position);
    }

    public void Advance(float seconds, float gain)
    {
        if (_played >= clip.Length && !Loops && _playback is not { IsPlaying: true })
        {
            End();
            return;
        }
        _played += seconds * Pitch;
        Volume = Math.Clamp(source.Volume, 0, 1) * clip.Rule.Volume * gain;

        // A loop that began without a sound device is heard as soon as there is one.
        if (Loops)
            _playback ??= clip.NewPlayback(Position);
        _playback?.Follow(Volume, Pitch, Loops);
    }

    public void End()
    {
        IsOver = true;
        _playback?.Dispose();
        _playback = null;
    }
}
