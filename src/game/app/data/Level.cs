/*
 * Holds a player's level number and experience points without any logic.
 */
namespace User;

public sealed class Level
{
    public int experiencePoints { get; set; }
    public int levelNumber { get; set; }
}
