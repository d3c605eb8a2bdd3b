using NVorbis;

namespace Gemtide.Engine;

/// <summary>A sound file of the game. A short one is decoded on another thread when it is first needed, and stays in memory.</summary>
public sealed class AudioClip
{
    public const string Folder = "Sounds";

    /// <summary>
    /// A file that lists the length of each clip in seconds. It would take long to find the lengths in the sound files themselves.
    /// </summary>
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

    /// <summary>The file's path in the folder of sounds, with its extension.</summary>
    public string Path { get; }

    public string Name { get; }

    string File => System.IO.Path.Combine(Folders.Shipped, Folder, Path);

    /// <summary>The length in seconds; 0 until the clip is loaded.</summary>
    public float Length { get; private set; }

    public bool IsLoaded => _loading is { IsDone: true, Failure: null };

    internal bool IsLoading => _loading is { IsDone: false };
    internal SoundRule Rule { get; private set; } = null!;
    internal bool IsLoud { get; private set; }

    /// <summary>Returns the clip for this path, always the same object. Doesn't load the clip.</summary>
    public static AudioClip At(string path) => Known.TryGetValue(path, out var clip) ? clip : Known[path] = new AudioClip(path);

    /// <summary>Loads the clip on another thread. A failure is logged, and the next call tries again.</summary>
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

    /// <summary>Decodes the short clips that were loaded while there was no sound device, so that a new device can play them.</summary>
    internal static void GiveAllToSpeaker()
    {
        var silent = Known.Values.Where(clip => clip is { IsLoaded: true, _buffer: 0, Length: <= LongestKeptSeconds }).ToList();
        Background.Run(() =>
        {
            silent.ForEach(clip => clip.Decode());
            return true;
        });
    }

    /// <summary>Returns null if there is no sound device, or if the clip isn't decoded yet.</summary>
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
