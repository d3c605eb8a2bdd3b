/*
 * Reads and writes one file that holds many named entries. Write puts together the header, the
 * index and the contents, and the constructor reads the first two back in exactly the same order,
 * so a change to one needs the same change in the other. The contents stay in the stream until
 * Read fetches a single entry. Both ways of opening test the mark at the start and the length, but
 * only OpenChecked also tests the check sum.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>
/// The numbers are stored in packages, so changing the order would give existing entries another
/// kind.
/// </summary>
enum EntryKind : byte { Template, Clip, Asset, Bytes, Sprite, FullPage, HalfPage }

/// <summary>A file that contains many others: first a header with length and check sum, then an index, then the contents.</summary>
sealed class Package : IDisposable
{
    public const string Extension = ".pack";

    const uint Magic = 0x31_50_54_47;
    /// <summary>
    /// Three fields of 4 bytes: Magic at 0, the length of the whole file at 4 and the check sum at
    /// 8.
    /// </summary>
    const int HeaderSize = 12;

    readonly Stream _stream;
    /// <summary>
    /// Entry offsets count from here, the first byte after the index.
    /// </summary>
    readonly long _bodyStart;

    public sealed record Entry(EntryKind Kind, string Name, int Offset, int Length);

    Package(Stream stream)
    {
        _stream = stream;
        var reader = new BinaryReader(stream);
        // The length is tested first, so that a file too short for a header gets this message and
        // not a read error.
        if (stream.Length < HeaderSize || reader.ReadUInt32() != Magic)
            throw new InvalidDataException("it is not a package");
        var length = reader.ReadInt32();
        if (length != stream.Length)
            throw new InvalidDataException($"it has {stream.Length} of {length} bytes");
        var sum = reader.ReadUInt32();
        // Covers everything after the header. A file stream skips the test, and GetBuffer works
        // because OpenChecked makes its buffer visible.
        if (stream is MemoryStream memory && sum != CheckSum(memory.GetBuffer().AsSpan(HeaderSize, length - HeaderSize)))
            throw new InvalidDataException("its check sum is wrong");

        Name = reader.ReadString();
        var entries = new List<Entry>();
        for (var left = reader.ReadInt32(); left > 0; left--)
            entries.Add(new Entry((EntryKind)reader.ReadByte(), reader.ReadString(), reader.ReadInt32(), reader.ReadInt32()));
        Entries = entries;
        _bodyStart = stream.Position;
    }

    public string Name { get; }
    public IReadOnlyList<Entry> Entries { get; }

    /// <summary>Opens the game's own package. Doesn't test the check sum, because that would mean reading the whole file.</summary>
    public static Package OpenTrusted(string path) =>
        new(File.Open(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));

    /// <summary>Opens a package that is already in memory, and tests its check sum.</summary>
    public static Package OpenChecked(byte[] bytes) => new(new MemoryStream(bytes, 0, bytes.Length, false, publiclyVisible: true));

    public static byte[] Write(string name, IReadOnlyList<(EntryKind Kind, string Name, byte[] Bytes)> entries)
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        // Keeps room for the header, whose length and check sum are known only when everything
        // else is written.
        writer.Write(new byte[HeaderSize]);
        writer.Write(name);
        writer.Write(entries.Count);
        // Contents of 10, 5 and 8 bytes get the offsets 0, 10 and 15. The second loop must write
        // them in the same order.
        var offset = 0;
        foreach (var entry in entries)
        {
            writer.Write((byte)entry.Kind);
            writer.Write(entry.Name);
            writer.Write(offset);
            writer.Write(entry.Bytes.Length);
            offset += entry.Bytes.Length;
        }
        foreach (var entry in entries)
            writer.Write(entry.Bytes);

        var bytes = stream.ToArray();
        BinaryPrimitives.WriteUInt32LittleEndian(bytes, Magic);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), bytes.Length);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(8), CheckSum(bytes.AsSpan(HeaderSize)));
        return bytes;
    }

    /// <summary>Thread-safe.</summary>
    public byte[] Read(Entry entry)
    {
        var bytes = GC.AllocateUninitializedArray<byte>(entry.Length);
        // Setting the position and reading belong together: without the lock, another thread could
        // move the position in between.
        lock (_stream)
        {
            _stream.Position = _bodyStart + entry.Offset;
            _stream.ReadExactly(bytes);
        }
        return bytes;
    }

    public void Dispose() => _stream.Dispose();

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static uint CheckSum(ReadOnlySpan<byte> bytes)
    {
        var sum = uint.MaxValue;
        foreach (var word in MemoryMarshal.Cast<byte, ulong>(bytes))
            sum = BitOperations.Crc32C(sum, word);
        // Takes the bytes that don't fill a whole word, which the cast leaves out: of 21 bytes,
        // the loop above takes 16 and this one 5.
        foreach (var rest in bytes[(bytes.Length & ~7)..])
            sum = BitOperations.Crc32C(sum, rest);
        return ~sum;
    }
}
