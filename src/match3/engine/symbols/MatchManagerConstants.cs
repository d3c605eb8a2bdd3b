/*
 * Keeps the content IDs in one place, since they often differ from the constant names: DISCO_BOMB
 * is "Rainbow" and HORIZONTAL_BOMB is "HorizontalRocket". A changed value must still match the ID
 * of the content itself.
 */
namespace Vexo.Play;

/// <summary>The content IDs of the specials, the card packs and the invisible chip.</summary>
public static class MatchManagerConstants
{
    public const string HORIZONTAL_BOMB = "HorizontalRocket";
    public const string VERTICAL_BOMB = "VerticalRocket";
    public const string SIMPLE_BOMB = "SimpleBomb";
    public const string DISCO_BOMB = "Rainbow";
    public const string INVISIBLE_CHIP = "InvisibleChip";
    public const string ATTACK_PACK = "AttackPack";
    public const string STEAL_PACK = "StealPack";
    public const string SHIELD_PACK = "ShieldPack";
    public const string COIN_PACK = "CoinPack";
    public const string FREE_MOVE_PACK = "FreeMovePack";
    public const string CLAW_PACK = "ClawPack";
}
