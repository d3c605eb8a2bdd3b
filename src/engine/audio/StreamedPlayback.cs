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
    float[] _decoded = [];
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
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or InvalidDataException)
        {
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
        while (!_hasEnded && FreeBuffer() is { } buffer)
        {
            var count = Decode(ogg);
            _hasEnded = count < _decoded.Length;
            for (var i = 0; i < count; i++)
                _samples[i] = (short)(_decoded[i] * short.MaxValue);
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
        _decoded = new float[(int)(BufferSeconds * ogg.SampleRate) * ogg.Channels];
        _samples = new short[_decoded.Length];
        ogg.SeekTo((long)(from * ogg.SampleRate) % ogg.TotalSamples);
        return ogg;
    }

    int Decode(VorbisReader ogg)
    {
        var count = 0;
        while (count < _decoded.Length)
        {
            var read = ogg.ReadSamples(_decoded, count, _decoded.Length - count);
            if (read == 0 && !_loops)
                break;
            if (read == 0)
                ogg.SeekTo(0);
            count += read;
        }
        return count;
    }

    void Close()
    {
        base.Dispose();
        _buffers.ForEach(OpenAl.DeleteBuffer);
        _ogg?.Dispose();
    }
}
