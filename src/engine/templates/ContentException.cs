/*
 * Reports mistakes in content files, and for an unknown name suggests the known names that need
 * the fewest edits to match it.
 */
namespace Gemtide.Engine;

/// <summary>A mistake in a content file. If <see cref="Place"/> is null, the code that catches the exception knows the place.</summary>
sealed class ContentException(string message, Place? place = null) : Exception(message)
{
    public Place? Place { get; } = place;

    public static ContentException Unknown(string what, string name, IEnumerable<string> known, Place? place = null)
    {
        // Up to 12 known names are all listed, nearest first; of 13 or more, only the nearest 6.
        const int Shown = 12;
        var nearest = known.Distinct().OrderBy(other => Distance(name.ToLowerInvariant(), other.ToLowerInvariant())).ToList();
        var hint = nearest.Count switch
        {
            0 => "",
            <= Shown => $"; there is: {string.Join(", ", nearest)}",
            _ => $"; nearest: {string.Join(", ", nearest.Take(Shown / 2))}",
        };
        return new ContentException($"no {what} \"{name}\"{hint}", place);
    }

    /// <summary>
    /// Counts the inserted, removed or replaced characters between two texts, keeping one row of
    /// the table: "ab" to "b" gives 1. The diagonal holds the value that row[i - 1] had before this
    /// pass overwrote it.
    /// </summary>
    static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        foreach (var sign in a)
        {
            var diagonal = row[0]++;
            for (var i = 1; i <= b.Length; i++)
                (diagonal, row[i]) = (row[i], Math.Min(Math.Min(row[i], row[i - 1]) + 1, diagonal + (sign == b[i - 1] ? 0 : 1)));
        }
        return row[^1];
    }
}
