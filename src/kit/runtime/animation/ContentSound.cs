namespace Zentro;

/// <summary>Plays sounds by name. The list <c>clips</c> gives the ID of the sound for each name.</summary>
public class ContentSound : BaseBehaviour, IClipComponent
{
    public sealed class Sound
    {
        public string name = "";
        public string clip = "";
    }

    const float limiterDelay = 0.03f;

    static readonly Dictionary<string, float> limiter = [];

    public List<Sound> clips = [];

    /// <summary>
    /// Returns false for a sound that has only just started, so that twenty gems that burst together aren't twenty times as loud.
    /// </summary>
    public static bool GetAccessFor(string soundID)
    {
        if (limiter.GetValueOrDefault(soundID) + limiterDelay > Time.Now)
            return false;
        limiter[soundID] = Time.Now;
        return true;
    }

    public virtual void Play(string? soundName)
    {
        foreach (var sound in clips)
        {
            if (sound.name != soundName)
                continue;
            PlayByID(sound.clip);
            return;
        }
    }

    void IClipComponent.PlayClip(string name) => Play(name);

    protected static void PlayByID(string soundID)
    {
        if (soundID.Length > 0 && SoundController.SoundVolume > 0 && GetAccessFor(soundID))
            SoundBase.storage.GetItemByID(soundID)?.Play();
    }
}
