/*
 * Stores pixels as their total length, followed by each band's compressed length and data. Encode
 * and Decode both derive the number and place of the bands from the total length and BandSize, so
 * pages have to be decoded with the BandSize they were encoded with. Each band is compressed on
 * its own, which lets the bands be handled in parallel.
 */
using System.IO.Compression;

namespace Gemtide.Engine;

/// <summary>Compresses and decompresses the pixels of an atlas page, in several bands, so that all cores share the work.</summary>
static class PagePixels
{
    const int BandSize = 1 << 19;

    public static byte[] Encode(byte[] pixels)
    {
        var bands = new byte[BandCount(pixels.Length)][];
        Parallel.For(0, bands.Length, i =>
        {
            var band = new MemoryStream();
            // The stream must be closed before ToArray, because closing writes the last compressed
            // bytes.
            using (var deflate = new DeflateStream(band, CompressionLevel.Optimal))
                deflate.Write(Band(pixels, i));
            bands[i] = band.ToArray();
        });

        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write(pixels.Length);
        foreach (var band in bands)
        {
            writer.Write(band.Length);
            writer.Write(band);
        }
        return stream.ToArray();
    }

    public static byte[] Decode(byte[] stored)
    {
        var pixels = GC.AllocateUninitializedArray<byte>(BitConverter.ToInt32(stored));
        var bands = new MemoryStream[BandCount(pixels.Length)];
        // Finds the bands one after another, since each start depends on the lengths before it.
        for (int i = 0, at = sizeof(int); i < bands.Length; i++)
        {
            var length = BitConverter.ToInt32(stored, at);
            bands[i] = new MemoryStream(stored, at + sizeof(int), length);
            at += sizeof(int) + length;
        }
        Parallel.For(0, bands.Length, i =>
        {
            using var deflate = new DeflateStream(bands[i], CompressionMode.Decompress);
            // Each band fills only its own part of the array, so no lock is needed. ReadExactly
            // throws if a band is too short, so no part stays uninitialized.
            deflate.ReadExactly(Band(pixels, i));
        });
        return pixels;
    }

    /// <summary>
    /// Rounds up: 1,200,000 bytes make 3 bands, the last with 151,424 bytes. No bytes make no
    /// bands.
    /// </summary>
    static int BandCount(int length) => (length + BandSize - 1) / BandSize;

    static Span<byte> Band(byte[] pixels, int index) =>
        pixels.AsSpan(index * BandSize, Math.Min(BandSize, pixels.Length - index * BandSize));
}
