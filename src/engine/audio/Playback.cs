namespace Gemtide.Engine;

/// <summary>One sound that plays on the sound device.</summary>
class Playback : IDisposable
{
    protected readonly uint _source = OpenAl.NewSource();

    (float Volume, float Pitch, bool Loops)? _told;

    protected Playback() => OpenAl.Set(_source, OpenAl.DirectChannels, OpenAl.WithRemix);

    public Playback(uint buffer, float from) : this()
    {
        OpenAl.Set(_source, OpenAl.Buffer, (int)buffer);
        OpenAl.Set(_source, OpenAl.Seconds, from);
    }

    /// <summary>Also false while the sound device is lost: the sound then stands still, and nobody should wait for its end.</summary>
    public virtual bool IsPlaying => !Speaker.IsLost && OpenAl.Get(_source, OpenAl.State) == OpenAl.Playing;

    /// <summary>Sets volume, pitch and looping. The first call also starts the sound.</summary>
    public void Follow(float volume, float pitch, bool loops)
    {
        if (_told == (volume, pitch, loops))
            return;

        OpenAl.Set(_source, OpenAl.Gain, volume);
        OpenAl.Set(_source, OpenAl.Pitch, pitch);
        if (_told?.Loops != loops)
            SetLoops(loops);
        var first = _told is null;
        _told = (volume, pitch, loops);
        if (first)
            Start();
    }

    public virtual void Dispose() => OpenAl.DeleteSource(_source);

    protected virtual void SetLoops(bool loops) => OpenAl.Set(_source, OpenAl.Looping, loops ? 1 : 0);

    protected virtual void Start() => OpenAl.Play(_source);
}
