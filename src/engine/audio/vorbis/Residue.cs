/*
 * Decodes the detail that is later multiplied by the floor. The stretch from _begin to _end is cut
 * into partitions, each with a class, and the class says which codebook, if any, refines it in
 * each pass. The constructor reads that plan; Read learns the classes during the first pass and
 * adds up the values of all passes. The caller must clear the spectra beforehand.
 */
namespace Gemtide.Engine;

/// <summary>The fine detail of a spectrum, refined in up to eight passes.</summary>
sealed class Residue
{
    const int Passes = 8;

    readonly int _type;
    readonly int _begin;
    readonly int _end;
    readonly int _partitionSize;
    readonly Codebook _classBook;
    /// <summary>
    /// By class, then by pass; null where the class gets nothing in that pass.
    /// </summary>
    readonly Codebook?[][] _books;
    int[] _classes = [];

    public Residue(ref Bits bits, Codebook[] books)
    {
        _type = bits.Read(16);
        (_begin, _end, _partitionSize) = (bits.Read(24), bits.Read(24), bits.Read(24) + 1);
        var cascades = new int[bits.Read(6) + 1];
        _classBook = books[bits.Read(8)];
        // One bit for each pass: 5 means books for passes 0 and 2. The book numbers follow only
        // after all the cascades, hence the second loop.
        for (var i = 0; i < cascades.Length; i++)
            cascades[i] = bits.Read(3) | (bits.ReadFlag() ? bits.Read(5) << 3 : 0);
        _books = new Codebook?[cascades.Length][];
        for (var i = 0; i < cascades.Length; i++)
        {
            _books[i] = new Codebook?[Passes];
            for (var pass = 0; pass < Passes; pass++)
                _books[i][pass] = (cascades[i] >> pass & 1) == 1 ? books[bits.Read(8)] : null;
        }
    }

    /// <summary>Adds to the spectra of all channels that aren't silent.</summary>
    public void Read(ref Bits bits, float[][] spectra, ReadOnlySpan<bool> isSilent, int size)
    {
        // The third type weaves the channels into one.
        var isWoven = _type == 2;
        // Positions then count through all channels by turns, so the range is as many times
        // longer.
        var length = isWoven ? size * spectra.Length : size;
        var channels = isWoven ? 1 : spectra.Length;
        if (!isSilent.Contains(false))
            return;

        // Short blocks have smaller spectra than the range may allow for.
        var (begin, end) = (Math.Min(_begin, length), Math.Min(_end, length));
        var partitions = (end - begin) / _partitionSize;
        var words = _classBook.Dimensions;
        // The last code may describe partitions past the end, so each channel's row has room for
        // one more code. With 10 partitions and 4 to a code, 12 classes are written.
        if (_classes.Length < channels * (partitions + words))
            _classes = new int[channels * (partitions + words)];

        for (var pass = 0; pass < Passes; pass++)
            for (var partition = 0; partition < partitions;)
            {
                // Classes are in the stream only once, just ahead of the partitions they describe;
                // later passes reuse them.
                for (var channel = 0; pass == 0 && channel < channels; channel++)
                    if (isWoven || !isSilent[channel])
                        ReadClasses(ref bits, _classes.AsSpan(channel * (partitions + words) + partition, words));
                for (var word = 0; word < words && partition < partitions; word++, partition++)
                    for (var channel = 0; channel < channels; channel++)
                    {
                        if (!isWoven && isSilent[channel])
                            continue;
                        if (_books[_classes[channel * (partitions + words) + partition]][pass] is not { } book)
                            continue;
                        var at = begin + partition * _partitionSize;
                        if (isWoven)
                            AddWoven(ref bits, book, spectra, at);
                        else
                            Add(ref bits, book, spectra[channel].AsSpan(at, _partitionSize));
                        // When the packet runs out, what was added so far stays.
                        if (bits.IsOver)
                            return;
                    }
            }
    }

    /// <summary>
    /// The code is a number with one digit per partition, the last one lowest: with 3 classes, 14
    /// in three places is 1, 1, 2.
    /// </summary>
    void ReadClasses(ref Bits bits, Span<int> classes)
    {
        var word = _classBook.Decode(ref bits);
        for (var i = classes.Length - 1; i >= 0; i--, word /= _books.Length)
            classes[i] = word % _books.Length;
    }

    /// <summary>
    /// Type 0 spreads a row over the part, the other keeps it together. In a part of 8 with rows of
    /// 2, row 1 goes to 1 and 5, or to 2 and 3.
    /// </summary>
    void Add(ref Bits bits, Codebook book, Span<float> part)
    {
        var (rows, stride) = (part.Length / book.Dimensions, _type == 0 ? part.Length / book.Dimensions : 1);
        for (var row = 0; row < rows; row++)
        {
            var at = _type == 0 ? row : row * book.Dimensions;
            foreach (var value in book.DecodeValues(ref bits))
            {
                part[at] += value;
                at += stride;
            }
        }
    }

    void AddWoven(ref Bits bits, Codebook book, float[][] spectra, int at)
    {
        // With two channels, position 5 is value 2 of channel 1.
        var (index, channel) = (at / spectra.Length, at % spectra.Length);
        for (var end = at + _partitionSize; at < end; at += book.Dimensions)
            foreach (var value in book.DecodeValues(ref bits))
            {
                spectra[channel][index] += value;
                if (++channel == spectra.Length)
                    (index, channel) = (index + 1, 0);
            }
    }
}
