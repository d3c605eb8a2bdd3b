using NVorbis;

namespace Gemtide.Engine;

/// <summary>Plays a long clip, such as music. Decodes it piece by piece, because the whole clip would take much memory.</summary>
sealed class StreamedPlayback(string file, float from) : Playback
{
    const int BufferCount = 4;

    /// <summary>
    /// The length of one buffer. All buffers together last longer than the machine usually stalls, so that the music doesn't stop.
    /// </summary>
    const float BufferSeconds = 0.4f;

    readonly List<uint> _buffers = new(BufferCount);

    VorbisReader? _ogg;
    short[] _samples = [];
    volatile bool _loops;
    volatile bool _isOver;
    volatile bool _hasEnded;

    public override bool IsPlaying => !_hasEnded || base.IsPlaying;

    /// <summary>Silences the sound. The speaker's thread frees the buffers later, because it may be filling one of them just now.</summary>
    public override void Dispose()
    {
        OpenAl.Set(_source, OpenAl.Gain, 0f);
        _isOver = true;
    }

    /// <summary>Called again and again, usually on the speaker's thread. Returns false once the playback is disposed.</summary>
    public bool Fill()
    {
        try
        {
            if (!_isOver && !_hasEnded)
                FillFreeBuffers();
        }
        catch (Exception failure)
        {
            // An exception on the speaker's thread would end the program, which a damaged sound file shouldn't do.
            Log.Error($"{failure.GetType().Name}: {failure.Message} (sound {file})");
            _hasEnded = true;
        }
        if (!_isOver)
            return true;

        Close();
        return false;
    }

    protected override void SetLoops(bool loops) => _loops = loops;

    protected override void Start() => Speaker.Feed(this);

    void FillFreeBuffers()
    {
        var ogg = _ogg ??= Open();

        // Fills each buffer at most once in a call. If the source has stopped, for example after a stall, each new buffer counts as played
        // at once. So without this limit the loop might never end.
        for (var i = 0; i < BufferCount && !_hasEnded && FreeBuffer() is { } buffer; i++)
        {
            var count = ogg.Decode(_samples);
            if (count < _samples.Length && _loops)
            {
                ogg.SeekTo(0);
                count += ogg.Decode(_samples.AsSpan(count));
            }
            _hasEnded = count < _samples.Length;
            OpenAl.Fill(buffer, _samples.AsSpan(0, count), ogg.Channels, ogg.SampleRate);
            OpenAl.Enqueue(_source, buffer);
        }

        // Starts the source for the first time, or again if it has played all its buffers and stopped.
        if (OpenAl.Get(_source, OpenAl.State) != OpenAl.Playing)
            OpenAl.Play(_source);
    }

    uint? FreeBuffer()
    {
        if (_buffers.Count == BufferCount)
            return OpenAl.Get(_source, OpenAl.Processed) > 0 ? OpenAl.Dequeue(_source) : null;
        _buffers.Add(OpenAl.NewBuffer());
        return _buffers[^1];
    }

    VorbisReader Open()
    {
        var ogg = new VorbisReader(file);
        _samples = new short[(int)(BufferSeconds * ogg.SampleRate) * ogg.Channels];

        // VorbisReader would search forever for a position in the last second of a file. A clip that should start there plays from its
        // beginning instead.
        var start = (long)(from * ogg.SampleRate);
        if (start < ogg.TotalSamples - ogg.SampleRate)
            ogg.SeekTo(start);
        return ogg;
    }

    void Close()
    {
        base.Dispose();
        _buffers.ForEach(OpenAl.DeleteBuffer);
        _ogg?.Dispose();
    }
}
