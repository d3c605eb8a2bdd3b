using Vexo.App;

namespace Feature.RainbowWheel;

static class WheelSoundManager
{
    public enum SoundType { MultiplierSummary, PremiumWheelSpin, RegularWheelSpin, UpgradeWheel, Won }

    /// <summary>Plays the sound whose id in the catalogue is the type's name.</summary>
    public static void PlaySound(SoundType type) => SoundManager.PlaySound($"{type}");

    public static void StopSound(SoundType type) => SoundManager.StopSound($"{type}");
}
