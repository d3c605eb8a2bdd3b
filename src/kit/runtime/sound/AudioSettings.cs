namespace Zentro;

/// <summary>
/// The volumes of sounds and music. At the start of the game, the values in <see cref="Settings"/> replace those that this module has
/// saved.
/// </summary>
public sealed class AudioSettings : SettingsModule
{
    const string SoundKey = "SOUND_EFFECTS_VOLUME";
    const string MusicKey = "SOUND_MUSIC_VOLUME";

    float soundsVolume = 1;
    float musicVolume = 1;

    public float SoundVolume
    {
        get => soundsVolume;
        set => Settings.SetFloat(SoundKey, SoundController.SoundVolume = Store(ref soundsVolume, value));
    }

    public float MusicVolume
    {
        get => musicVolume;
        set => Settings.SetFloat(MusicKey, SoundController.MusicVolume = Store(ref musicVolume, value));
    }

    public bool Mute => SoundController.SoundVolume <= 0;

    public override void Initialize()
    {
        SoundController.SoundVolume = soundsVolume = Settings.GetFloat(SoundKey, 1);
        SoundController.MusicVolume = musicVolume = Settings.GetFloat(MusicKey, 1);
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

    // Loads the volumes before anything is played. Without this, a player who has muted the music would hear it at login.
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
