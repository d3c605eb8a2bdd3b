namespace Gemtide.Server;

/// <param name="Type">The find's size as two digits: 12 covers 1 row and 2 columns.</param>
sealed record Find(int Type, int Row, int Column)
{
    public IEnumerable<(int Row, int Column)> Cells() =>
        Enumerable.Range(Row, Type / 10).SelectMany(row => Enumerable.Range(Column, Type % 10).Select(column => (row, column)));
}

/// <summary>The square of ground of one stage: what is buried in it, and which tiles have been dug.</summary>
/// <param name="Dug">The numbers of the tiles that have been dug. Tiles are numbered row by row.</param>
sealed record DigSite(int Size, Find[] Finds, HashSet<int> Dug)
{
    const int Tries = 1000;

    /// <summary>Puts the finds at random places. Returns null if there is no room for all of them.</summary>
    public static DigSite? Bury(int size, int[] types, Random random)
    {
        for (var tries = 0; tries < Tries; tries++)
        {
            List<Find> finds = [];
            foreach (var type in types.OrderByDescending(type => type / 10 * (type % 10)))
            {
                var taken = finds.SelectMany(find => find.Cells()).ToHashSet();
                var places = Enumerable.Range(0, size * size).Select(tile => new Find(type, tile / size, tile % size))
                    .Where(find => find.Cells().All(cell => cell.Row < size && cell.Column < size && !taken.Contains(cell)))
                    .ToArray();
                if (places.Length > 0)
                    finds.Add(places[random.Next(places.Length)]);
            }
            if (finds.Count == types.Length)
                return new DigSite(size, [.. finds], []);
        }
        return null;
    }

    public bool IsDug(int row, int column) => Dug.Contains(row * Size + column);

    public void Dig(int row, int column) => Dug.Add(row * Size + column);

    public Find? At(int row, int column) => Array.Find(Finds, find => find.Cells().Contains((row, column)));

    public bool IsBare(Find find) => find.Cells().All(cell => IsDug(cell.Row, cell.Column));

    public bool IsCleared() => Finds.All(IsBare);
}
