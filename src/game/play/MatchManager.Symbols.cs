/*
 * Turns the server's symbol codes into chips and checks the shown board against them. During a
 * cascade, GetNextSymbol draws from the queue of the slot's column and keeps the draw in
 * _lastDrawn, from which onGenerate then fills a new card pack. When the gameplay comes to rest,
 * CheckBoard compares each slot with the stored board, and a difference makes the idle handler
 * fetch the board anew.
 */
using Vexo.App;
using ZMatchThree.Core;

namespace Vexo.Play;

public sealed partial class MatchManager
{
    /// <summary>
    /// Holds only the latest draw, so onGenerate must run for a chip before the next one is drawn.
    /// </summary>
    SymbolData _lastDrawn = SymbolData.None;

    public static bool IsIndestructibleChip(SlotContent? content) => content is { IsIndestructible: true };

    /// <summary>
    /// Colour IDs start one lower than the symbol values: symbol 1 has ID 0.
    /// </summary>
    public static ItemColorInfo GetSymbolColoredVariable(SymbolsType symbolType) => ItemColorInfo.ByID((int)symbolType - 1);

    public SymbolData GetSymbolDataByPosition(int2 coordinate)
    {
        // ElementAtOrDefault gives null for a row outside the board, but the column needs its own
        // range check. Rows of boardUI are indexed by Y directly, unlike those CheckBoard reads.
        if (Data.BoardData?.boardUI.ElementAtOrDefault(coordinate.Y) is { } row && coordinate.X >= 0 && coordinate.X < row.Count)
            return SymbolData.Decode(row[coordinate.X]);

        VexoLog.LogError($"{_className}: The stored board has no cell {coordinate}");
        return SymbolData.None;
    }

    /// <summary>Takes the next chip that the server has queued for this cell's column.</summary>
    public ContentInfo? GetNextSymbol(Slot slot)
    {
        if (!isBoardInit || _connection.IsBusy)
            return null;

        if (Data.BoardData is not { } board)
        {
            VexoLog.LogError("No 'boardData' exist!");
            return null;
        }

        var column = slot.coordinate.X;
        // A missing column and a used-up queue are treated alike: the cascade needs a chip that
        // the server didn't send, so the board is fetched anew.
        if (board.generatedSymbolsByColumn.ElementAtOrDefault(column) is not { Count: > 0 } queue)
        {
            VexoLog.LogError($"{_className}: 'generatedSymbolsByColumn' is empty for column index {column}!");
            BoardReset();
            return null;
        }

        _lastDrawn = SymbolData.Decode(queue[0]);
        // The entry is used up even if no content can be created for its type and null is
        // returned.
        queue.RemoveAt(0);
        return Field.CreateSlotContentByType(_lastDrawn.Type) is { } content ? new ContentInfo(content) : null;
    }

    // Gives a new card pack its amount, such as 3 shields, from the server's queue. The server's board has the amount only in the cell
    // where the pack lands, and not in the cell where it appears.
    void onGenerate(Chip chip) => (chip as CardPack)?.SetContentData(_lastDrawn);

    /// <summary>Whether the shown board differs from the server's. Every difference is logged.</summary>
    bool CheckBoard()
    {
        // Without a stored board there is nothing to compare, which counts as no difference.
        if (Data.BoardData?.board is not { } rows)
            return false;

        var differs = false;
        // The server's first row has the highest y: of 9 rows, row 0 is y 8 and row 8 is y 0.
        // Cells without a slot are skipped. The |= operator still calls Shows after a first
        // difference, so the rest are logged too.
        for (var row = 0; row < rows.Count; row++)
            for (var x = 0; x < rows[row].Count; x++)
                if (GetSlotByPosition(new int2(x, rows.Count - 1 - row)) is { } slot)
                    differs |= !Shows(slot, SymbolData.Decode(rows[row][x]).Type);

        return differs;
    }

    static bool Shows(Slot slot, SymbolsType expected)
    {
        // A type that can't be shown counts as a difference, whatever the slot holds.
        if (!Enum.IsDefined(expected) || expected is SymbolsType.Transparent or SymbolsType.Empty or SymbolsType.All)
        {
            VexoLog.LogError($"{_className}: Error Client still does not yet support symbol of type {expected}");
            return false;
        }

        var shown = GetSymbolTypeFromSlot(slot);
        // An invisible chip on either side matches anything.
        if (shown == expected || shown == SymbolsType.InvisibleChip || expected == SymbolsType.InvisibleChip)
            return true;

        var (x, y) = (slot.coordinate.X, slot.coordinate.Y);
        VexoLog.LogError(
            $"{_className}: Error while showing symbol on board! POS -> [{x},{y}] should be {expected} but showing as {shown}");
        return false;
    }

    static SymbolsType GetSymbolTypeFromSlot(Slot slot)
    {
        if (slot.GetCurrentContent() is { } content)
            return content.SymbolType;

        // An empty slot reads as NONE, so it differs from any real symbol that the server expects
        // there.
        VexoLog.LogError($"Slot {slot.coordinate} has no content!");
        return SymbolsType.NONE;
    }
}
