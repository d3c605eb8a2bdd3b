using NVorbis;

namespace Gemtide.Engine;

/// <summary>Plays a long piece from its file, decoded a little ahead: whole, each would take 17 MB.</summary>
sealed class StreamedPlayback(string file, float from) : Playback
{
    const int BufferCount = 4;

    /// <summary>All buffers together outlast any stall of the machine that a player would put up with.</summary>
    const float BufferSeconds = 0.4f;

    readonly List<uint> _buffers = new(BufferCount);

    VorbisReader? _ogg;
    short[] _samples = [];
    volatile bool _loops;
    volatile bool _isOver;
    volatile bool _hasEnded;

    public override bool IsPlaying => !_hasEnded || base.IsPlaying;

    /// <summary>The speaker's thread lets go of what it may be filling just now.</summary>
    public override void Dispose()
    {
        OpenAl.Set(_source, OpenAl.Gain, 0f);
        _isOver = true;
    }

    /// <summary>On the speaker's thread, again and again. False once it is over.</summary>
    public bool Fill()
    {
        try
        {
            if (!_isOver && !_hasEnded)
                FillFreeBuffers();
        }
        catch (Exception failure)
        {
            // Nobody else listens on this thread, and a damaged file is no reason to end the game.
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

        // Each once at most: a source that has run dry calls all of them played, also those that it has just got.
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

        // At the start, and after a stall that was longer than what was decoded.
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

        // In a piece's last moment the reader would search for ever.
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
