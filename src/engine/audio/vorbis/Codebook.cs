/*
 * Reads a code table from the head of a Vorbis stream and then turns bits into entry numbers or
 * rows of floats. The constructor reads a bit length for each entry, derives the codes from the
 * lengths alone, and unpacks the rows of values if there are any. Decode peeks at the bits, finds
 * the entry and moves on by just that code's length; DecodeValues uses the entry as a row number.
 * The constructor must take exactly its own bits, since whatever follows in the stream is read
 * from where it stops.
 */
namespace Gemtide.Engine;

/// <summary>A Huffman code whose entries stand for numbers or for short rows of values.</summary>
sealed class Codebook
{
    const int Sync = 0x564342;
    const int QuickBits = 10;

    // By the next ten bits: the entry and its length, or 0 where the code is longer.
    readonly (int Entry, byte Length)[] _quick = new (int, byte)[1 << QuickBits];
    readonly List<(uint Code, int Entry, byte Length)> _long = [];
    readonly float[] _values = [];

    public Codebook(ref Bits bits)
    {
        if (bits.Read(24) != Sync)
            throw new InvalidDataException("A codebook is damaged.");
        Dimensions = bits.Read(16);
        // The lengths are the whole description of the code: AssignCodes must see them in entry
        // order to arrive at the codes that the encoder used.
        var lengths = ReadLengths(ref bits, bits.Read(24));
        AssignCodes(lengths);
        // With a lookup of 0 there are no rows, and the book serves only Decode.
        if (bits.Read(4) is > 0 and var lookup)
            _values = ReadValues(ref bits, lengths.Length, lookup);
    }

    public int Dimensions { get; }

    public int Decode(ref Bits bits)
    {
        var next = bits.Peek(32);
        var (entry, length) = _quick[next & ((1 << QuickBits) - 1)];
        // A length of 0 marks a slot that no short code fills, so the longer codes are searched
        // one by one.
        if (length == 0)
        {
            foreach (var code in _long)
            {
                // Only the code's own bits are compared. The 1UL matters for a length of 32, where
                // shifting a 32-bit 1 would give 1 again and an empty mask.
                if (((next ^ code.Code) & ((1UL << code.Length) - 1)) != 0)
                    continue;
                (entry, length) = (code.Entry, code.Length);
                break;
            }
        }
        bits.Skip(length);
        return entry;
    }

    public ReadOnlySpan<float> DecodeValues(ref Bits bits) => _values.AsSpan(Decode(ref bits) * Dimensions, Dimensions);

    static byte[] ReadLengths(ref Bits bits, int entries)
    {
        var lengths = new byte[entries];
        // Here the lengths only rise, so the stream holds just how many entries have each one. The
        // count's width shrinks with the entries left: with 5 to go it takes 3 bits.
        if (bits.ReadFlag())
        {
            var length = (byte)(bits.Read(5) + 1);
            for (var i = 0; i < entries; length++)
            {
                var count = bits.Read(BitsFor(entries - i));
                lengths.AsSpan(i, count).Fill(length);
                i += count;
            }
            return lengths;
        }

        // In a sparse book a flag precedes each entry; unused ones keep length 0 and get no code.
        var isSparse = bits.ReadFlag();
        for (var i = 0; i < entries; i++)
            if (!isSparse || bits.ReadFlag())
                lengths[i] = (byte)(bits.Read(5) + 1);
        return lengths;
    }

    /// <summary>How many bits the number takes.</summary>
    public static int BitsFor(int number) => 32 - BitOperations.LeadingZeroCount((uint)number);

    // Each entry takes the lowest code of its length that is still free.
    void AssignCodes(byte[] lengths)
    {
        // Holds at most one free code per length, aligned to the top bit. 0 can mean "none"
        // because the first entry takes code 0. Lengths 1, 2, 2 give the codes 0, 10 and 11.
        Span<uint> free = stackalloc uint[33];
        var isFirst = true;
        for (var entry = 0; entry < lengths.Length; entry++)
        {
            if (lengths[entry] is not (> 0 and var length))
                continue;

            uint code = 0;
            if (isFirst)
            {
                for (var i = 1; i <= length; i++)
                    free[i] = 1U << (32 - i);
                isFirst = false;
            }
            else
            {
                int from = length;
                while (from > 0 && free[from] == 0)
                    from--;
                if (from == 0)
                    throw new InvalidDataException("A codebook has more codes than there are.");
                code = free[from];
                free[from] = 0;
                // Splitting a shorter free code leaves one free branch at each length down to the
                // entry's own.
                for (int i = length; i > from; i--)
                    free[i] = code + (1U << (32 - i));
            }
            Add(Reverse(code), entry, length);
        }
    }

    void Add(uint code, int entry, byte length)
    {
        if (length > QuickBits)
        {
            _long.Add((code, entry, length));
            return;
        }
        // The bits above a short code can be anything, so it fills each slot that ends in it: a
        // code of 3 bits takes 128 of the 1024.
        for (var i = code; i < _quick.Length; i += 1U << length)
            _quick[i] = (entry, length);
    }

    /// <summary>
    /// Bits delivers the first bit lowest, whereas AssignCodes builds codes from the top: 110 at
    /// the top becomes 011 at the bottom.
    /// </summary>
    static uint Reverse(uint code)
    {
        var reversed = 0U;
        for (var i = 0; i < 32; i++, code >>= 1)
            reversed = reversed << 1 | code & 1;
        return reversed;
    }

    float[] ReadValues(ref Bits bits, int entries, int lookup)
    {
        var (least, step) = (ReadFloat(ref bits), ReadFloat(ref bits));
        var size = bits.Read(4) + 1;
        var addsUp = bits.ReadFlag();
        var steps = new int[lookup == 1 ? LargestBase(entries) : entries * Dimensions];
        for (var i = 0; i < steps.Length; i++)
            steps[i] = bits.Read(size);

        var values = new float[entries * Dimensions];
        for (var entry = 0; entry < entries; entry++)
        {
            var (last, divisor) = (0f, 1);
            for (var i = 0; i < Dimensions; i++)
            {
                // With lookup 1 the entry's digits, lowest first, pick from shared steps: with 3
                // steps and 2 dimensions, entry 5 takes steps 2 and 1. Otherwise each value has
                // its own step.
                var index = lookup == 1 ? entry / divisor % steps.Length : entry * Dimensions + i;
                var value = steps[index] * step + least + last;
                values[entry * Dimensions + i] = value;
                last = addsUp ? value : 0;
                divisor *= lookup == 1 ? steps.Length : 1;
            }
        }
        return values;
    }

    // Rows that combine so many different values are just as many as there are entries, or fewer.
    int LargestBase(int entries)
    {
        var number = 1;
        // For 81 entries of 4 dimensions this stops at 3, as 3^4 is 81 and 4^4 is 256.
        while (Math.Pow(number + 1, Dimensions) <= entries)
            number++;
        return number;
    }

    /// <summary>
    /// The low 21 bits are the mantissa, the top bit the sign, and the 10 between the exponent plus
    /// 788: mantissa 3 with exponent 789 is 6.
    /// </summary>
    static float ReadFloat(ref Bits bits)
    {
        var packed = (uint)bits.Read(32);
        var mantissa = (packed & 0x1fffff) * ((packed & 0x80000000) != 0 ? -1.0 : 1);
        return (float)(mantissa * Math.Pow(2, (int)(packed >> 21 & 0x3ff) - 788));
    }
}
