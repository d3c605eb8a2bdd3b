using Vexo.App;
using Vexo.Play;
using static Vexo.Play.MatchData;

namespace Vexo;

// For the developer tools: converts the board on the screen into an EditorBoard, and an EditorBoard into the server's form.
public static partial class Utils
{
    /// <param name="position">The row and the column, in this order.</param>
    /// <param name="amount">How much a card pack contains, such as the number of shields; null for any other symbol.</param>
    public sealed record EditorSlot(Vector2 position, SymbolsType symbolType, int? amount);

    /// <param name="size">The number of columns and of rows, in this order.</param>
    public sealed record EditorBoard(int2 size, List<EditorSlot> slots);

    public static EditorBoard SetBoard(int x, int y) => new(new int2(x, y),
    [
        .. from row in Enumerable.Range(0, y)
           from column in Enumerable.Range(0, x)
           let symbol = SymbolData.Decode(DataLayer.Instance.BoardData!.boardUI[row][column])
           select new EditorSlot(new Vector2(row, column), symbol.Type, symbol.Amount),
    ]);

    /// <summary>Returns the board in the server's form, or null if it has a symbol that can't be set.</summary>
    public static SetBoardData? GetBoardData(EditorBoard board)
    {
        List<List<int>> rows = [];
        for (var row = board.size.Y - 1; row >= 0; row--)
            rows.Add([.. Enumerable.Range(0, board.size.X).Select(column => GetSymbolTypeId(board, new Vector2(row, column), 1))]);

        foreach (var symbol in rows.SelectMany(row => row).Select(id => (SymbolsType)id).Where(symbol => !IsSymbolSupported(symbol)))
        {
            VexoLog.LogError($"Utils: Can't set board with symbol of type {symbol}!");
            return null;
        }

        return new SetBoardData { board = rows };
    }

    /// <param name="multiplier">The amount for a card pack whose <see cref="EditorSlot.amount"/> is null.</param>
    public static int GetSymbolTypeId(EditorBoard source, Vector2 position, int multiplier) => GetSlot(source, position) switch
    {
        null => (int)SymbolsType.NONE,
        { symbolType: >= SymbolsType.Steal and <= SymbolsType.Claw } pack =>
            new SymbolData(pack.symbolType, pack.amount ?? multiplier).Encode(),
        var slot => (int)slot.symbolType,
    };

    public static bool IsSymbolSupported(SymbolsType symbol) =>
        symbol is not (SymbolsType.NONE or SymbolsType.All or SymbolsType.InvisibleChip or SymbolsType.Transparent or SymbolsType.Empty);

    public static EditorSlot? GetSlot(EditorBoard source, Vector2 position) => source.slots.Find(slot => slot.position == position);

    public static void SetBoard(SetBoardData data) => ChangeBoard(HttpAPICommands.SET_BOARD, data, "Error 'OnSetBoardData'");

    internal static void ChangeBoard(string path, ConvertableObject request, string whenLost, Action? onAnswer = null) =>
        HttpProvider.PostData<MatchBoardInitData>(path, request).OnResultReceived((answer, error) =>
        {
            onAnswer?.Invoke();
            if (error != null)
                VexoLog.LogError($"{whenLost}, ex -> {error}");
            else if (answer?.error is { Length: > 0 } refusal)
                VexoLog.LogError(refusal);
            else
                MatchManager.Instance.BoardReset();
        }).Send();
}
