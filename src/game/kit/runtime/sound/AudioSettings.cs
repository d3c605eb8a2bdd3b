namespace Zentro;

/// <summary>The two volumes. At the start the game's own switches in the settings store hold, not the values kept here.</summary>
public sealed class AudioSettings : SettingsModule
{
    float soundsVolume = 1;
    float musicVolume = 1;

    public float SoundVolume
    {
        get => soundsVolume;
        set => SoundController.SoundVolume = Store(ref soundsVolume, value);
    }

    public float MusicVolume
    {
        get => musicVolume;
        set => SoundController.MusicVolume = Store(ref musicVolume, value);
    }

    public bool Mute => SoundController.SoundVolume <= 0;

    public override void Initialize()
    {
        SoundController.SoundVolume = Settings.GetFloat("SOUND_EFFECTS_VOLUME", 1);
        SoundController.MusicVolume = Settings.GetFloat("SOUND_MUSIC_VOLUME", 1);
    }

    public override void Serialize(Writer writer)
    {
        writer.Write("soundsVolume", soundsVolume);
        writer.Write("musicVolume", musicVolume);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("soundsVolume", ref soundsVolume);
        reader.Read("musicVolume", ref musicVolume);
    }

    // Before anything sounds, or a player who muted the music would hear it at login.
    [OnLaunch(int.MinValue)]
    static void OnLaunch() => GameSettings.Instance?.GetModule<AudioSettings>();

    float Store(ref float volume, float value)
    {
        value = value.Clamp01();
        if (volume != value)
            SetDirty();
        return volume = value;
    }
}
