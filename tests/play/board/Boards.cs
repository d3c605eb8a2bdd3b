using Vexo.Play;
using ZMatchThree.Core;

namespace Gemtide.Testing;

/// <summary>
/// Boards written as text, the top row first. Chips are g, b, r, y or p by their colour; * is a rainbow, | and - are rockets, o is a bomb;
/// the packs are T (steal), A (attack), S (shield), M (moves) and C (claw), with an amount of 1.
/// </summary>
public static class Boards
{
    public const int Rows = 9;
    public const int Columns = 7;

    // The index of a letter in this text is the number of its symbol.
    const string Letters = "_gbryp*|o?-TASMC";
    const int PackRange = 10_000;

    /// <summary>
    /// Makes a board with this picture in its lower left corner. Dots and all other cells become green, blue and purple chips that don't
    /// match.
    /// </summary>
    public static int[][] Draw(params string[] picture) =>
    [
        .. Enumerable.Range(0, Rows).Select(y => Enumerable.Range(0, Columns).Select(x =>
            IdOf(picture.ElementAtOrDefault(picture.Length - 1 - y)?.ElementAtOrDefault(x) is { } letter and not ('.' or '\0')
                ? letter
                : "gbp"[(x + y) % 3])).ToArray()),
    ];

    public static string Picture(int[][] rows) =>
        string.Join('\n', Enumerable.Reverse(rows).Select(row => string.Concat(row.Select(LetterOf))));

    public static int IdOf(char letter) => Letters.IndexOf(letter) is var symbol and >= (int)SymbolsType.Steal and <= (int)SymbolsType.Claw
        ? symbol * PackRange + 1
        : Letters.IndexOf(letter);

    public static int IdOf(Chip? chip) =>
        chip?.contentData is SymbolData { Amount: { } amount } ? (int)chip.SymbolType * PackRange + amount : (int)(chip?.SymbolType ?? 0);

    static char LetterOf(int id) => Letters.ElementAtOrDefault((int)SymbolData.Decode(id).Type) is var letter and not '\0' ? letter : '?';
}
