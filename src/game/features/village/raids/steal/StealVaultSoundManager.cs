/*
 * Looks up the clip for a sound type and plays it on one audio source, which is created at the
 * first sound. A type without an entry or clip is logged and stays silent.
 */
using Vexo.App;

namespace Feature.Location;

/// <summary>Plays the sounds of the vault. They stop when the steal's popup closes.</summary>
public sealed class StealVaultSoundManager : Component
{
    List<SoundConfigObject> _soundConfigObjects = [];
    AudioSource? _audioSource;

    public enum SoundType { Button1, Button2, Button3, ConsoleOpen, ConsoleClose, VaultOpen, VaultCoins }

    public sealed class SoundConfigObject
    {
        [ListKey]
        public SoundType soundType { get; set; }
        public AudioClip? audioClip { get; set; }
    }

    public void PlaySound(SoundType type)
    {
        if (_soundConfigObjects.Find(entry => entry.soundType == type)?.audioClip is not { } clip)
        {
            var name = $"{type}".Color(Vexo.Utils.ToColor("yellow"));
            VexoLog.LogError($"StealVaultSoundManager): Missing sound of type {name} in the StealVaultSoundManager config!");
            return;
        }

        _audioSource ??= Object.Add<AudioSource>();
        // Read again for each sound, so a volume changed since the last one is applied.
        _audioSource.Volume = SoundController.SoundVolume;
        _audioSource.PlayOneShot(clip);
    }
}
