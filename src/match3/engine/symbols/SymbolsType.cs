namespace Vexo.Play;

/// <summary>What a cell can hold. The server uses the same numbers, apart from those below 0.</summary>
public enum SymbolsType
{
    NONE = -999,
    All = -998,
    InvisibleChip = -1,
    Transparent = 0,
    Green = 1,
    Blue = 2,
    Red = 3,
    Yellow = 4,
    Purple = 5,
    DiscoBall = 6,
    LineVertical = 7,
    Bomb = 8,
    Empty = 9,
    LineHorizontal = 10,
    Steal = 11,
    Attack = 12,
    Shield = 13,
    FreeMove = 14,
    Claw = 15,
}
