/*
 * Finds sounds by id in the storage of SoundBase and starts or stops them. PlaySound, PlayLoop and
 * StopSound all go through GetSoundBase, which logs an unknown id, so a wrong name leaves an error
 * in the log and nothing else happens.
 */
namespace Vexo.App;

/// <summary>Plays the entries of the sound catalogue by their id.</summary>
public sealed class SoundManager : SingletonObject<SoundManager>
{
    const string _className = "<b><color=#4CB9E7>SoundManager</color></b>:";

    /// <summary>
    /// Read from the stored preferences at each call, so a change of the setting applies to the
    /// next sound.
    /// </summary>
    static bool ShowSoundLog => ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_SOUND_LOGS_PREF);

    public static void PlaySound(string soundName, bool loop = false)
    {
        if (GetSoundBase(soundName) is not { } sound)
            return;

        if (ShowSoundLog)
            VexoLog.Log($"{_className} Playing {(loop ? "loop".Bold() : "")} sound named -> {soundName.ColorHex("FFECD6").Bold()}, ");
        sound.Play(loop);
    }

    public static void PlayLoop(string soundName) => PlaySound(soundName, loop: true);

    public static void StopSound(string soundName)
    {
        if (GetSoundBase(soundName) is not { } sound)
            return;

        if (ShowSoundLog)
            VexoLog.Log($"{_className} Stopping sound named -> {soundName.ColorHex("FFECD6").Bold()}");
        sound.Stop();
    }

    /// <summary>
    /// Returns null for an unknown id. The error is already logged here, so callers needn't report
    /// it again.
    /// </summary>
    public static SoundBase? GetSoundBase(string soundName)
    {
        var sound = SoundBase.storage.GetItemByID(soundName);
        if (sound == null)
            VexoLog.LogError($"{_className}: Error finding a sound named -> {soundName}!");
        return sound;
    }
}
