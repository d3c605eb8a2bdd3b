/*
 * Builds each sound's name from its enum member: TileBrake plays "DigTileBrake", so renaming a
 * member changes the requested sound.
 */
using Vexo.App;

namespace Feature.DigMiniGame;

public enum SoundType { TileBrake, LevelCompletion, ItemCollect, Intro, ChestUpdate, CompleteGame, WallBreak }

static class DigSoundManager
{
    public static void PlaySound(SoundType type) => SoundManager.PlaySound($"Dig{type}");
}
