using NVorbis;

namespace Gemtide.Engine;

/// <summary>An OGG file of the shipped sounds. A short one is decoded beside the frame when first needed, and then kept.</summary>
public sealed class AudioClip
{
    public const string Folder = "Sounds";

    /// <summary>Seconds by path. The content build writes them down, since a decoder takes long to tell.</summary>
    public const string LengthsFile = "sound-lengths.json";

    const float LongestKeptSeconds = 10;

    static readonly Dictionary<string, AudioClip> Known = [];

    static readonly Lazy<Dictionary<string, float>> Lengths =
        new(() => Json.Read<Dictionary<string, float>>(System.IO.File.ReadAllText(System.IO.Path.Combine(Folders.Shipped, LengthsFile))));

    Operation<bool>? _loading;
    volatile uint _buffer;

    AudioClip(string path)
    {
        Path = path;
        Name = System.IO.Path.GetFileNameWithoutExtension(path);
    }

    /// <summary>Below the sounds folder, with its extension.</summary>
    public string Path { get; }

    public string Name { get; }

    string File => System.IO.Path.Combine(Folders.Shipped, Folder, Path);

    /// <summary>Seconds; known once it is loaded.</summary>
    public float Length { get; private set; }

    public bool IsLoaded => _loading is { IsDone: true, Failure: null };

    internal bool IsLoading => _loading is { IsDone: false };
    internal SoundRule Rule { get; private set; } = null!;
    internal bool IsLoud { get; private set; }

    /// <summary>The one clip of that path. Reads nothing yet.</summary>
    public static AudioClip At(string path) => Known.TryGetValue(path, out var clip) ? clip : Known[path] = new AudioClip(path);

    /// <summary>A failure is logged, and the next call tries again.</summary>
    public Operation Load()
    {
        if (_loading is { Failure: null })
            return _loading;

        var loading = _loading = Background.Run(Decode);
        loading.OnDone(() =>
        {
            if (loading.Failure is { } failure)
                Log.Error($"{failure.GetType().Name}: {failure.Message} (sound {Path})");
        });
        return loading;
    }

    public override string ToString() => Name;

    internal static void ForgetAll() => Known.Clear();

    /// <summary>For a device that came after the clips.</summary>
    internal static void GiveAllToSpeaker()
    {
        var silent = Known.Values.Where(clip => clip is { IsLoaded: true, _buffer: 0, Length: <= LongestKeptSeconds }).ToList();
        Background.Run(() =>
        {
            silent.ForEach(clip => clip.Decode());
            return true;
        });
    }

    /// <summary>None when there is no device to hear it on.</summary>
    internal Playback? NewPlayback(float from)
    {
        if (Length > LongestKeptSeconds)
            return Speaker.HasDevice ? new StreamedPlayback(File, from) : null;
        return _buffer != 0 ? new Playback(_buffer, from) : null;
    }

    bool Decode()
    {
        Length = Lengths.Value[Path];
        Rule = SoundRules.Current.For(Name);
        IsLoud = SoundRules.Current.IsLoud(Name);
        if (!Speaker.IsOpen() || Length > LongestKeptSeconds)
            return true;

        using var ogg = new VorbisReader(File);
        var samples = new short[ogg.TotalSamples * ogg.Channels];
        ogg.Decode(samples);
        _buffer = Speaker.Keep(samples, ogg.Channels, ogg.SampleRate);
        return true;
    }
}
