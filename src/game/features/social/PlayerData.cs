/*
 * Carries a player's public profile as plain data without logic. Names, picture, winnings and
 * level may be null, so readers must check them first.
 */
using Vexo.App;
using Vexo.Play;

namespace Feature.Location;

/// <summary>What other players may see of a player.</summary>
public class PlayerData : ConvertableObject
{
    public long guid { get; set; }
    public string? name { get; set; }
    public string? fname { get; set; }
    public string? img { get; set; }
    public int avatar { get; set; }
    public string? fb { get; set; }
    public bool isBot { get; set; }
    public MatchData.Winnings? winnings { get; set; }
    public User.Level? level { get; set; }
}
