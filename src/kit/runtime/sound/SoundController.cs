using System.Collections;

namespace Zentro;

/// <summary>
/// Plays effects, and music with cross-fades. The audio source of a sound that has ended is used again for a later sound.
/// </summary>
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

    /// <summary>The length of a cross-fade from the music of one place in the game to that of the next.</summary>
    public const float PlaceFadeSeconds = 1.2f;

    const string coreName = "ZSounds";
    const float FadeSeconds = 2;

    static readonly List<AudioSource> specialSources = [];
    static readonly Dictionary<string, float> StoppedAt = [];
    static SceneObject? core;
    static IEnumerator? _fadeIn;
    static IEnumerator? _turn;

    public static AudioSource? musicSource { get; private set; }

    /// <summary>The current music of the board. Two pieces take turns.</summary>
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

    /// <summary>
    /// The factor by which the current page changes the music's volume. A new value takes effect when the next piece starts or
    /// <see cref="MusicVolume"/> is set.
    /// </summary>
    public static float MusicVolumeMultiplier { get; set; } = 1;

    static float MusicLevel => MusicVolume * MusicVolumeMultiplier;

    /// <summary>Passes a clip to <paramref name="getResult"/>, and loads it first if necessary. Does nothing if loading fails.</summary>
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

    /// <summary>
    /// Plays an effect and returns its audio source. Don't keep the source, because it will be used again for other sounds.
    /// </summary>
    public static void PlayEffectSpecialSource(AudioClip clip, out AudioSource source, bool loop = false) =>
        source = Play(clip, loop, from: 0);

    /// <summary>Stops one source that plays the clip, a looping one if possible.</summary>
    public static void StopSound(AudioClip clip) =>
        specialSources.Where(source => source.IsPlaying && source.Clip == clip).GetMax(source => source.Loop)?.Stop();

    public static void PlayMusic(AudioClip? clip) => PlayMusic(clip, FadeSeconds);

    /// <summary>Fades the current music out and the new music in, each in the given number of seconds.</summary>
    public static void PlayMusic(AudioClip? clip, float seconds)
    {
        if (clip == null || musicSource is { IsPlaying: true } && musicSource.Clip == clip)
            return;
        StopMusic(seconds);
        musicSource = Play(clip, loop: true, StoppedAt.GetValueOrDefault(clip.Path));
        musicSource.Volume = 0;
        // Reads MusicLevel again in every step. Without this, music that is muted during the fade would still become louder.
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

        // Stores where these pieces stop, so that they go on from there. Players change screens so often that they would otherwise only
        // hear the beginning.
        if (musicSource.Clip?.Path is MainTheme or SecondTheme or VillageTheme)
            StoppedAt[musicSource.Clip.Path] = musicSource.Position;
        Fade(musicSource, () => 0, seconds, musicSource.Stop).Run();
        musicSource = null;
    }

    /// <summary>Fades a source to the volume, in two seconds of real time.</summary>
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
