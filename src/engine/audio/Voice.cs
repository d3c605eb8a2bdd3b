namespace Gemtide.Engine;

/// <summary>One playing of a clip. It counts its own time, so that the game runs alike with and without a device.</summary>
sealed class Voice(AudioSource source, AudioClip clip, bool isOneShot)
{
    Speaker.Channel? _channel;
    float _played;
    float _rise = 1;

    public AudioSource Source => source;
    public AudioClip Clip => clip;
    public bool IsStarted { get; private set; }
    public bool IsOver { get; private set; }
    public bool IsSounding => IsStarted && !IsOver;
    public bool Loops => !isOneShot && source.Loop;

    /// <summary>What reaches the speaker, all rules applied.</summary>
    public float Volume { get; private set; }

    public float Pitch => Math.Clamp(source.Pitch * _rise, 0.25f, 4);

    public void Start(float halfStepsUp)
    {
        IsStarted = true;
        _rise = MathF.Pow(2, halfStepsUp / 12);
        _channel = clip.Samples?.NewChannel();
    }

    public void Advance(float seconds, float gain)
    {
        if (_played >= clip.Length && !Loops && _channel is not { IsPlaying: true })
        {
            End();
            return;
        }
        _played += seconds * Pitch;
        Volume = Math.Clamp(source.Volume, 0, 1) * clip.Rule.Volume * gain;
        _channel?.Follow(Volume, Pitch, Loops);
    }

    public void End()
    {
        IsOver = true;
        _channel?.Dispose();
        _channel = null;
    }
}
