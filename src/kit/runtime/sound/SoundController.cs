using System.Collections;

namespace Zentro;

/// <summary>Plays effects and cross-fades the music, on sources that are used again once they have played out.</summary>
public static class SoundController
{
    public const string MusicFolder = "Music/";
    public const string MainTheme = MusicFolder + "GemtideMainTheme.ogg";
    public const string SecondTheme = MusicFolder + "GemtideSecondTheme.ogg";
    public const string VillageTheme = MusicFolder + "VillageMusic.ogg";
    public const string AttackSequenceTheme = MusicFolder + "Attack/AttackSequenceMusic.ogg";
    public const string StealSequenceTheme = MusicFolder + "Steal/StealSequenceMusic.ogg";
    public const string TumboSequenceMusic = MusicFolder + "Tumbo/TumboSequenceMusic.ogg";
    public const string DigSequenceMusic = MusicFolder + "Dig/DigSequenceMusic.ogg";

    /// <summary>From one place's music to the next.</summary>
    public const float PlaceFadeSeconds = 1.2f;

    const string coreName = "ZSounds";
    const float FadeSeconds = 2;

    static readonly List<AudioSource> specialSources = [];
    static readonly Dictionary<string, float> StoppedAt = [];
    static SceneObject? core;
    static IEnumerator? _fadeIn;
    static IEnumerator? _turn;

    public static AudioSource? musicSource { get; private set; }

    /// <summary>The board has two pieces, which take turns.</summary>
    public static string BoardTheme { get; private set; } = MainTheme;

    public static float SoundVolume { get; set => field = value.Clamp01(); } = 1;

    public static float MusicVolume
    {
        get;
        set
        {
            field = value.Clamp01();
            if (musicSource != null && _fadeIn == null)
                musicSource.Volume = MusicLevel;
        }
    } = 1;

    /// <summary>The music's level on the present page. It takes effect with the next piece or change of volume.</summary>
    public static float MusicVolumeMultiplier { get; set; } = 1;

    static float MusicLevel => MusicVolume * MusicVolumeMultiplier;

    /// <summary>A clip that is loaded already is handed over in the first step; one that fails to load, never.</summary>
    public static IEnumerator GetClip(string? clipPath, Action<AudioClip>? getResult)
    {
        if (getResult == null || clipPath.IsNullOrEmpty())
            yield break;
        var clip = AudioClip.At(clipPath);
        if (!clip.IsLoaded)
            yield return clip.Load();
        if (clip.IsLoaded)
            getResult(clip);
    }

    public static void PlayEffect(AudioClip clip, bool loop = false) => PlayEffectSpecialSource(clip, out _, loop);

    /// <summary>The source serves another sound once this one has ended, so don't keep it.</summary>
    public static void PlayEffectSpecialSource(AudioClip clip, out AudioSource source, bool loop = false) =>
        source = Play(clip, loop, from: 0);

    /// <summary>Stops one playing of the clip, a looping one first.</summary>
    public static void StopSound(AudioClip clip) =>
        specialSources.Where(source => source.IsPlaying && source.Clip == clip).GetMax(source => source.Loop)?.Stop();

    public static void PlayMusic(AudioClip? clip) => PlayMusic(clip, FadeSeconds);

    /// <summary>Cross-fades within that time.</summary>
    public static void PlayMusic(AudioClip? clip, float seconds)
    {
        if (clip == null || musicSource is { IsPlaying: true } && musicSource.Clip == clip)
            return;
        StopMusic(seconds);
        musicSource = Play(clip, loop: true, StoppedAt.GetValueOrDefault(clip.Path));
        musicSource.Volume = 0;
        // The level is asked anew in every step, or music muted meanwhile would still swell.
        _fadeIn = Fade(musicSource, () => MusicLevel, seconds, () => _fadeIn = null);
        _fadeIn.Run();
        if (clip.Path != BoardTheme)
            return;

        _turn = TakeTurns(musicSource);
        _turn.Run();
    }

    public static void StopMusic(float seconds = FadeSeconds)
    {
        _fadeIn?.Stop();
        _turn?.Stop();
        (_fadeIn, _turn) = (null, null);
        if (musicSource == null)
            return;

        // A place is left and entered all the time, and each time its first bars would be all that is ever heard.
        if (musicSource.Clip?.Path is MainTheme or SecondTheme or VillageTheme)
            StoppedAt[musicSource.Clip.Path] = musicSource.Position;
        Fade(musicSource, () => 0, seconds, musicSource.Stop).Run();
        musicSource = null;
    }

    /// <summary>Takes two seconds of real time.</summary>
    public static IEnumerator Fade(AudioSource source, float volume) => Fade(source, () => volume, FadeSeconds, onEnd: null);

    static IEnumerator Fade(AudioSource source, Func<float> volume, float seconds, Action? onEnd)
    {
        var start = source.Volume;
        for (var t = 0f; t < 1; t += Time.UnscaledDelta / seconds)
        {
            source.Volume = ZMath.Lerp(start, volume(), t);
            yield return null;
        }
        source.Volume = volume();
        onEnd?.Invoke();
    }

    static IEnumerator TakeTurns(AudioSource source)
    {
        yield return new Wait(source.Clip!.Length - PlaceFadeSeconds - source.Position);
        BoardTheme = BoardTheme == MainTheme ? SecondTheme : MainTheme;
        StoppedAt.Remove(BoardTheme);
        GetClip(BoardTheme, clip => PlayMusic(clip, PlaceFadeSeconds)).Run();
    }

    static AudioSource Play(AudioClip clip, bool loop, float from)
    {
        var source = FreeSource();
        source.Clip = clip;
        source.Volume = SoundVolume;
        source.Pitch = 1;
        source.Loop = loop;
        source.Play(from);
        return source;
    }

    static AudioSource FreeSource()
    {
        if (core == null)
        {
            core = new SceneObject(coreName);
            specialSources.Clear();
        }
        if (specialSources.Find(static source => !source.IsPlaying) is { } free)
            return free;
        specialSources.Add(core.Add<AudioSource>());
        return specialSources[^1];
    }
}
