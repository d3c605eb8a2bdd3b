using Vexo.App;

namespace Feature.DigMiniGame;

public enum SoundType { TileBrake, LevelCompletion, ItemCollect, Intro, ChestUpdate, CompleteGame, WallBreak }

static class DigSoundManager
{
    /// <summary>Plays the sound whose id in the catalogue is "Dig" followed by the type's name.</summary>
    public static void PlaySound(SoundType type) => SoundManager.PlaySound($"Dig{type}");
}
