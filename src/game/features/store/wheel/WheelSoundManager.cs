using Vexo.App;

namespace Feature.RainbowWheel;

static class WheelSoundManager
{
    public enum SoundType { MultiplierSummary, PremiumWheelSpin, RegularWheelSpin, UpgradeWheel, Won }

    /// <summary>Plays the sound whose id is the name of the type.</summary>
    public static void PlaySound(SoundType type) => SoundManager.PlaySound($"{type}");

    public static void StopSound(SoundType type) => SoundManager.StopSound($"{type}");
}
