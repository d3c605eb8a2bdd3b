namespace Gemtide.Engine;

public readonly record struct Sound(string Name, float Volume, float Pitch, bool Loops);

/// <summary>Plays all sounds and music, as the <see cref="SoundRules"/> allow.</summary>
public static class Audio
{
    const float PauseFadeSeconds = 0.5f;

    // The oldest sound comes first.
    static readonly List<Voice> Voices = [];

    // How far the music is turned down because of a loud effect, from 0 to 1.
    static float _ducked;

    // A volume for all sounds. It fades to 0 while the window is minimised, and the sounds go on silently.
    static float _presence = 1;

    /// <summary>Raised when a sound begins, even if there is no sound device.</summary>
    public static event Action<Sound>? Started;

    public static IEnumerable<Sound> Sounding => Voices.Where(voice => voice.IsSounding).Select(Describe);

    internal static Voice Add(Voice voice)
    {
        voice.Clip.Load();
        Voices.Add(voice);
        return voice;
    }

    internal static void EndAllOf(AudioSource source)
    {
        foreach (var voice in Voices)
            if (ReferenceEquals(voice.Source, source))
                voice.End();
    }

    /// <summary>Runs at the end of the frame, so that a sound's volume and pitch can still be set after the call that plays it.</summary>
    internal static void Step()
    {
        _presence = Math.Clamp(_presence + (Display.IsMinimized ? -1 : 1) * Time.UnscaledDelta / PauseFadeSeconds, 0, 1);
        var loud = false;
        for (var i = 0; i < Voices.Count; i++)
        {
            var voice = Voices[i];
            var begins = !voice.IsStarted && voice.BeginsNow;
            if (!voice.Source || (begins && !TryStart(voice)))
                voice.End();
            if (!voice.IsSounding)
                continue;

            voice.Advance(Time.UnscaledDelta, GainOf(voice));
            loud |= voice.Clip.IsLoud && voice.Volume > 0;
            if (begins)
                Started?.Invoke(Describe(voice));
        }
        Voices.RemoveAll(static voice => voice.IsOver);
        if (loud || _ducked > 0)
            Duck(loud);
    }

    internal static void Clear()
    {
        Voices.ForEach(voice => voice.End());
        Voices.Clear();
        Started = null;
        (_ducked, _presence) = (0, 1);
        AudioClip.ForgetAll();
        SoundRules.Forget();
    }

    static Sound Describe(Voice voice) => new(voice.Clip.Name, voice.Volume, voice.Pitch, voice.Loops);

    static bool TryStart(Voice voice)
    {
        if (!voice.Clip.IsLoaded)
            return false;
        if (voice.Clip.Rule.Yields > 0 && Voices.Exists(other => other.BeginsNow && IsAhead(other.Clip, voice.Clip.Rule)))
            return false;
        // A loop starts even if a sound with the same rule has just begun. If it were refused, it would be missing for as long as it was
        // meant to play.
        if (!voice.Clip.Rule.TryStart(out var halfStepsUp) && !voice.Loops)
            return false;

        if (!voice.Clip.Rule.Music)
            MakeRoom(voice.Clip.Rule);
        voice.Start(halfStepsUp);
        return true;
    }

    static bool IsAhead(AudioClip clip, SoundRule rule) => clip.IsLoaded && !clip.Rule.Music && clip.Rule.Yields < rule.Yields;

    // Ends an older effect if too many are playing. Loops go on, because the code that started them also stops them.
    static void MakeRoom(SoundRule rule)
    {
        var effects = Voices.FindAll(voice => voice.IsSounding && !voice.Loops && !voice.Clip.Rule.Music);
        var group = effects.FindAll(voice => ReferenceEquals(voice.Clip.Rule, rule));
        if (group.Count >= rule.AtOnce)
            group.FirstOrDefault()?.End();
        else if (effects.Count >= SoundRules.Current.AtOnce)
            effects.MinBy(voice => voice.Clip.IsLoud)?.End();
    }

    static float GainOf(Voice voice)
    {
        var rules = SoundRules.Current;
        return rules.Volume * _presence * (voice.Clip.Rule.Music ? MathF.Pow(10, _ducked * rules.MusicUnderLoud.Decibels / 20) : 1);
    }

    static void Duck(bool loud)
    {
        var ducking = SoundRules.Current.MusicUnderLoud;
        _ducked = Math.Clamp(_ducked + Time.UnscaledDelta / (loud ? ducking.SinkSeconds : -ducking.ReturnSeconds), 0, 1);
    }
}
