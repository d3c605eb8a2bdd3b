/*
 * Turns boards and the outcomes of moves into the JSON that BoardPlay puts into its answers. Cells
 * and rows arrive with row 0 at the bottom, and both directions are written side by side. Layout
 * describes a board with its best move, while Steps lists a cascade wave by wave and has Write
 * describe each feature.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>Writes boards and cascades for the client. Keys that end in "UI" count rows from the bottom, the others from the top.</summary>
static class BoardJson
{
    const int NoSymbol = -999;

    public static JsonObject Layout(Board board, Move best)
    {
        var rows = board.ToRows();
        return new JsonObject
        {
            ["boardUI"] = Wire.Rows(rows),
            ["board"] = Wire.Rows(Enumerable.Reverse(rows)),
            ["bestMove"] = new JsonObject
            {
                ["fromUI"] = FromBottom(best.From),
                ["toUI"] = FromBottom(best.To),
                ["from"] = FromTop(board, best.From),
                ["to"] = FromTop(board, best.To),
                ["gameFeatures"] = new JsonArray(),
                ["totalValue"] = 0,
            },
        };
    }

    public static JsonArray Steps(Board board, Outcome outcome)
    {
        // The count runs on over all waves, so an id is unique within the cascade: two waves of
        // two features get 1, 2 and 3, 4.
        var lastId = 0;
        return Wire.List(outcome.Waves, wave => new JsonObject
        {
            ["gameFeaturesData"] = Wire.List(wave, feature => Write(board, feature, outcome.Pack, ++lastId)),
        });
    }

    static JsonObject Write(Board board, Feature feature, Chip? pack, int id)
    {
        // A card pack goes by its chip's symbol instead of its kind, in camel case: FreeMove
        // becomes freeMove.
        var packName = feature.Kind == FeatureKind.CardPack ? JsonNamingPolicy.CamelCase.ConvertName($"{pack?.Symbol}") : null;
        return new JsonObject
        {
            ["gameFeature"] = packName ?? feature.Kind.ToString(),
            ["reward"] = packName ?? (feature.Earned == Symbol.None ? "" : feature.Earned.ToString()),
            ["form"] = feature.Form?.ToString(),
            ["locUI"] = FromBottom(feature.Cell),
            ["loc"] = FromTop(board, feature.Cell),
            ["value"] = feature.Coins,
            ["relatedSymbol"] = feature.Color == Symbol.None ? NoSymbol : (int)feature.Color,
            ["id"] = id.ToString(),
        };
    }

    static JsonArray FromBottom(Cell cell) => Wire.List(cell.Row, cell.Column);

    /// <summary>
    /// With 7 rows, row 0 becomes 6 and row 6 becomes 0.
    /// </summary>
    static JsonArray FromTop(Board board, Cell cell) => Wire.List(board.Rows - 1 - cell.Row, cell.Column);
}
