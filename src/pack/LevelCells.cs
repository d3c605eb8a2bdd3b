using System.Text.RegularExpressions;
using Zentro;

namespace Gemtide.Pack;

/// <summary>
/// Lets a level file draw its cells as text: <c>"$cells":{ "rows":{ ".^ .^", ".j -" }, ".":{"ID":"Chip"}, ... }</c>. This is replaced by
/// the records of the cells. The top row comes first. Each word is a cell, and each character in it is a content, which the entries after
/// the rows explain. "_" is an empty cell, and "-" means that there is no cell.
/// </summary>
static partial class LevelCells
{
    /// <param name="path">The level's file, for error messages.</param>
    public static string WriteInto(string level, string path) => Placeholder().Replace(level, place =>
    {
        var drawing = new Reader(place.Groups["drawing"].Value);
        var here = Place.After(level.AsSpan(0, place.Index), path);
        var rows = drawing.ReadCollection<string>("rows").Select(row => row ?? "").ToList();
        if (rows.Count == 0)
            throw new ContentException("the cells are drawn in \"rows\", each row in quotes", here);
        if (Size().Match(level[..place.Index]) is { Success: true } size)
            CheckSize(size.Groups["size"].Value, int.Parse(size.Groups["width"].Value), int.Parse(size.Groups["height"].Value));
        var cells =
            from row in rows.AsEnumerable().Reverse().Index()
            from word in WordsOf(row.Item).Index()
            where word.Item != "-"
            let contents = string.Join(",", word.Item.Replace("_", "").Select(sign => Content(drawing, sign, here)))
            select $$$"""{"type":"SlotInfo","coordinate":"{{{word.Index}}}x{{{row.Index}}}","content":{{{{contents}}}}}""";

        // The line breaks stay, so that errors further down are reported with the right line.
        return string.Join(",", cells) + new string('\n', place.ValueSpan.Count('\n'));

        // Without this check, a missing cell would shift the rest of its row, and cells outside the board would be dropped. If the faulty
        // row can't be found in the text, the error is reported at the start of the cells.
        void CheckSize(string size, int width, int height)
        {
            if (rows.Find(row => WordsOf(row).Length != width) is { } odd)
                throw new ContentException($"this row has {WordsOf(odd).Length} cells, but the level's size is {size}",
                    Place.After(level.AsSpan(0, Math.Max(place.Index, level.IndexOf($"\"{odd}\"", place.Index))), path));
            if (rows.Count != height)
                throw new ContentException($"there are {rows.Count} rows here, but the level's size is {size}", here);
        }
    });

    [GeneratedRegex(@"""\$cells"":\s*(?<drawing>\{(?>[^{}]+|\{(?<open>)|\}(?<-open>))*(?(open)(?!))\})")]
    private static partial Regex Placeholder();

    // Finds the size of the level that the cells belong to. A file may hold several levels, each with its own size.
    [GeneratedRegex(@"""size"":\s*""(?<size>(?<width>\d+)x(?<height>\d+))""[^{}]*\{\s*$")]
    private static partial Regex Size();

    static string[] WordsOf(string row) => row.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static string Content(Reader drawing, char sign, Place place) => drawing.FindEntry(sign.ToString()) is { } record
        ? $$"""{"type":"ContentInfo",{{Entries(record)}}}"""
        : throw new ContentException($"the legend of the cells has no \"{sign}\"", place);

    static string Entries(Reader.Entry record) => string.Join(",", record.childs.Select(entry =>
        (string.IsNullOrEmpty(entry.key) ? "" : $"\"{entry.key}\":") + (entry.HasChilds ? $"{{{Entries(entry)}}}" : $"\"{entry.value}\"")));
}
