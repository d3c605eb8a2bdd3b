/*
 * Scales a channel's spectrum by a curve of straight lines. The constructor reads where the points
 * lie and which codebooks hold their heights; Read decodes one packet's heights, and Apply turns
 * them into absolute ones and multiplies the spectrum by the lines between them. The caller owns
 * the heights, so that one floor can serve several channels. Apply changes them in place and must
 * therefore run once for each successful Read.
 */
namespace Gemtide.Engine;

/// <summary>The rough shape of a spectrum: a line through some points, in steps of about half a decibel.</summary>
sealed class Floor
{
    /// <summary>
    /// Index 255 is a factor of 1, and each step down is 140/256 of a decibel quieter, to about a
    /// ten-millionth at index 0.
    /// </summary>
    static readonly float[] Loudness = [.. Enumerable.Range(0, 256).Select(i => MathF.Pow(10, (i - 255) * 140 / 256f / 20))];
    /// <summary>
    /// How many heights there are for the multipliers 1 to 4. Multiplied, each range covers roughly
    /// the whole Loudness table, as in 64 * 4 = 256.
    /// </summary>
    static readonly int[] Ranges = [256, 128, 86, 64];

    readonly int[] _partitions;
    readonly Kind[] _kinds;
    readonly int _multiplier;
    readonly int[] _x;

    // The points from left to right, and for each its nearest neighbours among those that come earlier in the list.
    readonly int[] _order;
    readonly (int Low, int High)[] _neighbours;

    readonly record struct Kind(int Dimensions, int SubclassBits, int MasterBook, int[] Books);

    public Floor(ref Bits bits)
    {
        if (bits.Read(16) != 1)
            throw new InvalidDataException("Only the second kind of floor is supported, which all encoders write.");

        _partitions = new int[bits.Read(5)];
        for (var i = 0; i < _partitions.Length; i++)
            _partitions[i] = bits.Read(4);
        // The stream describes kinds up to the highest one in use. The -1 makes that none at all
        // when there are no partitions.
        _kinds = new Kind[_partitions.DefaultIfEmpty(-1).Max() + 1];
        for (var i = 0; i < _kinds.Length; i++)
        {
            var (dimensions, subclassBits) = (bits.Read(3) + 1, bits.Read(2));
            var masterBook = subclassBits > 0 ? bits.Read(8) : 0;
            var books = new int[1 << subclassBits];
            // Books are stored plus one, so -1 stands for no book.
            for (var j = 0; j < books.Length; j++)
                books[j] = bits.Read(8) - 1;
            _kinds[i] = new Kind(dimensions, subclassBits, masterBook, books);
        }

        _multiplier = bits.Read(2) + 1;
        var rangeBits = bits.Read(4);
        // The first two points are the ends of the line, which gives later points between them a
        // neighbour on both sides.
        List<int> x = [0, 1 << rangeBits];
        foreach (var partition in _partitions)
            for (var i = 0; i < _kinds[partition].Dimensions; i++)
                x.Add(bits.Read(rangeBits));
        _x = [.. x];
        _order = [.. Enumerable.Range(0, _x.Length).OrderBy(i => _x[i])];
        // Only earlier points count, because Unfold works in list order and needs the neighbours'
        // final heights. With x of 0, 128, 32, 64 the last point lies between 32 and 128.
        _neighbours = [.. _x.Select((at, index) => index < 2 ? default : (
            Enumerable.Range(0, index).Where(i => _x[i] < at).MaxBy(i => _x[i]),
            Enumerable.Range(0, index).Where(i => _x[i] > at).MinBy(i => _x[i])))];
    }

    /// <summary>The number of heights that <see cref="Read"/> writes.</summary>
    public int Points => _x.Length;

    /// <summary>False for a silent channel.</summary>
    public bool Read(ref Bits bits, Codebook[] books, Span<int> heights)
    {
        if (!bits.ReadFlag())
            return false;

        var size = Codebook.BitsFor(Ranges[_multiplier - 1] - 1);
        (heights[0], heights[1]) = (bits.Read(size), bits.Read(size));
        var next = 2;
        foreach (var partition in _partitions)
        {
            var kind = _kinds[partition];
            // One code chooses the books for all points of the partition, lowest bits first: with
            // 2 bits each, 6 means book 2 and then book 1.
            var choice = kind.SubclassBits > 0 ? books[kind.MasterBook].Decode(ref bits) : 0;
            for (var i = 0; i < kind.Dimensions; i++)
            {
                var book = kind.Books[choice & ((1 << kind.SubclassBits) - 1)];
                choice >>= kind.SubclassBits;
                heights[next++] = book < 0 ? 0 : books[book].Decode(ref bits);
            }
        }
        // A packet that ran out while the heights were read counts as silent.
        return !bits.IsOver;
    }

    /// <summary>Multiplies the spectrum by the line.</summary>
    public void Apply(Span<int> heights, Span<float> spectrum)
    {
        Span<bool> isUsed = stackalloc bool[_x.Length];
        Unfold(heights, isUsed);

        var (x, y) = (0, heights[0] * _multiplier);
        foreach (var point in _order.AsSpan(1))
        {
            // Points that neither moved nor served as neighbour to one that did are passed over,
            // so a single line runs across them.
            if (!isUsed[point])
                continue;
            var (nextX, nextY) = (_x[point], heights[point] * _multiplier);
            Draw(x, y, nextX, nextY, spectrum);
            (x, y) = (nextX, nextY);
        }
        // Beyond the last point the line stays level.
        if (x < spectrum.Length)
            Draw(x, y, spectrum.Length, y, spectrum);
    }

    // Each height was written as its distance from the line between its neighbours, whichever way there is more room for.
    void Unfold(Span<int> heights, Span<bool> isUsed)
    {
        var range = Ranges[_multiplier - 1];
        (isUsed[0], isUsed[1]) = (true, true);
        for (var i = 2; i < _x.Length; i++)
        {
            var (low, high) = _neighbours[i];
            var expected = HeightAt(_x[i], _x[low], heights[low], _x[high], heights[high]);
            var written = heights[i];
            heights[i] = expected;
            if (written == 0)
                continue;

            (isUsed[low], isUsed[high], isUsed[i]) = (true, true, true);
            var (above, below) = (range - expected, expected);
            // Small numbers alternate below and above the expected height until the nearer limit
            // is reached; larger ones go on to the roomier side. With range 128 and 30 expected, 5
            // gives 27, 6 gives 33, and 60 gives 60.
            heights[i] = written >= 2 * Math.Min(above, below)
                ? above > below ? written : range - written - 1
                : (written & 1) == 1 ? expected - (written + 1) / 2 : expected + written / 2;
        }
    }

    /// <summary>
    /// The division rounds towards y0: from 10 at x 0 to 5 at x 10, the height at 3 is 9.
    /// </summary>
    static int HeightAt(int x, int x0, int y0, int x1, int y1)
    {
        var way = Math.Abs(y1 - y0) * (x - x0) / (x1 - x0);
        return y1 < y0 ? y0 - way : y0 + way;
    }

    /// <summary>
    /// Draws in whole numbers, carrying the remainder in error. From (0, 0) to (4, 6) the heights
    /// are 0, 1, 3, 4. x1 itself is left to the next line, or its value would be scaled twice.
    /// </summary>
    static void Draw(int x0, int y0, int x1, int y1, Span<float> spectrum)
    {
        var (width, height) = (x1 - x0, y1 - y0);
        var step = height / width;
        var (rest, error, y) = (Math.Abs(height) - Math.Abs(step * width), 0, y0);
        for (var x = x0; x < Math.Min(x1, spectrum.Length); x++)
        {
            spectrum[x] *= Loudness[Math.Clamp(y, 0, Loudness.Length - 1)];
            y += step;
            error += rest;
            if (error < width)
                continue;
            error -= width;
            y += Math.Sign(height);
        }
    }
}
