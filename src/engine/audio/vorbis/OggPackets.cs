using System.Buffers.Binary;

namespace Gemtide.Engine;

/// <summary>An OGG file's packets, one after another without the pages around them.</summary>
sealed class OggPackets
{
    const int HeaderSize = 27, GranuleAt = 6, SegmentCountAt = 26;

    // Where each begins; the last entry is the end of all.
    readonly List<int> _starts = [0];

    public OggPackets(string file)
    {
        Data = File.ReadAllBytes(file);
        var (read, written) = (0, 0);
        while (read + HeaderSize <= Data.Length)
        {
            var page = Data.AsSpan(read);
            if (!page.StartsWith("OggS"u8))
                throw new InvalidDataException("This is no OGG file, or it is damaged.");

            // -1 where no packet ends on the page.
            if (BinaryPrimitives.ReadInt64LittleEndian(page[GranuleAt..]) is >= 0 and var samples)
                TotalSamples = (int)samples;
            var segments = page.Slice(HeaderSize, page[SegmentCountAt]).ToArray();
            read += HeaderSize + segments.Length;
            foreach (var size in segments)
            {
                Data.AsSpan(read, size).CopyTo(Data.AsSpan(written));
                (read, written) = (read + size, written + size);
                if (size < byte.MaxValue)
                    _starts.Add(written);
            }
        }
    }

    public byte[] Data { get; }
    public int TotalSamples { get; }
    public int Count => _starts.Count - 1;

    public Bits Read(int packet) => new(Data, _starts[packet], _starts[packet + 1]);
}

/// <summary>Reads bit by bit, the lowest first. Past the end there are only zeros.</summary>
struct Bits(byte[] data, int start, int end)
{
    long _at = start * 8L;

    public readonly bool IsOver => _at > end * 8L;

    public readonly uint Peek(int count)
    {
        var (index, bits) = ((int)(_at >> 3), 0UL);
        for (var i = 0; i < 5 && index + i < end; i++)
            bits |= (ulong)data[index + i] << (8 * i);
        return (uint)(bits >> (int)(_at & 7)) & (uint)((1UL << count) - 1);
    }

    public void Skip(int count) => _at += count;

    public int Read(int count)
    {
        var value = Peek(count);
        _at += count;
        return (int)value;
    }

    public bool ReadFlag() => Read(1) == 1;
}
