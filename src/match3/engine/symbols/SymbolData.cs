namespace Vexo.Play;

/// <summary>What a number on the server's board means. Only card packs have an amount.</summary>
public readonly record struct SymbolData(SymbolsType Type, int? Amount)
{
    const int tableTopRange = 10000;
    const int minimalTableTopSymbolValue = 110000;

    public static readonly SymbolData None = new(SymbolsType.NONE, null);

    public static SymbolData Decode(int id) =>
        id >= minimalTableTopSymbolValue ? new((SymbolsType)(id / tableTopRange), id % tableTopRange) : new((SymbolsType)id, null);

    public int Encode() => Amount is { } amount ? (int)Type * tableTopRange + amount : (int)Type;
}
