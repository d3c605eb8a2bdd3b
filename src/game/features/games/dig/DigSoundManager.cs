using Vexo.App;

namespace Feature.DigMiniGame;

public enum SoundType { TileBrake, LevelCompletion, ItemCollect, Intro, ChestUpdate, CompleteGame, WallBreak }

static class DigSoundManager
{
    /// <summary>The catalogue knows each by its type's name.</summary>
    public static void PlaySound(SoundType type) => SoundManager.PlaySound($"Dig{type}");
}
