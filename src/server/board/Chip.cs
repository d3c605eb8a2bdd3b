namespace Gemtide.Server.Rules;

/// <summary>What a cell can hold. Server and client exchange these numbers.</summary>
public enum Symbol
{
    None = 0,
    Green = 1,
    Blue = 2,
    Red = 3,
    Yellow = 4,
    Purple = 5,
    DiscoBall = 6,
    LineVertical = 7,
    Bomb = 8,
    LineHorizontal = 10,
    Steal = 11,
    Attack = 12,
    Shield = 13,
    FreeMove = 14,
    Claw = 15,
}

/// <summary>What lies in a cell, as one number. For a card pack, the last four digits are its amount: 130002 means two shields.</summary>
public readonly record struct Chip(int Id)
{
    const int PackRange = 10_000;

    public Symbol Symbol => (Symbol)(IsPack ? Id / PackRange : Id);
    public int Amount => IsPack ? Id % PackRange : 0;
    public bool IsEmpty => Id == 0;
    public bool IsColor => Id is >= (int)Symbol.Green and <= (int)Symbol.Purple;
    public bool IsSpecial => (Symbol)Id is Symbol.DiscoBall or Symbol.LineVertical or Symbol.Bomb or Symbol.LineHorizontal;
    public bool IsPack => Id is >= (int)Symbol.Steal * PackRange and < ((int)Symbol.Claw + 1) * PackRange;
    public bool IsValid => IsColor || IsSpecial || Amount > 0;

    public static Chip Of(Symbol symbol) => new((int)symbol);

    public static Chip Pack(Symbol kind, long amount) => new((int)kind * PackRange + (int)Math.Clamp(amount, 1, PackRange - 1));
}

/// <summary>Row 0 is the bottom row; chips fall towards it.</summary>
public readonly record struct Cell(int Row, int Column)
{
    public Cell Shifted(int rows, int columns) => new(Row + rows, Column + columns);
}

/// <summary>A swap of two neighbours. If both cells are the same, the special chip in that cell is set off instead.</summary>
public readonly record struct Move(Cell From, Cell To);
