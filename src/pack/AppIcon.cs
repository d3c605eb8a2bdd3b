using System.Buffers.Binary;
using SkiaSharp;

namespace Gemtide.Pack;

/// <summary>Writes the program's icon as BMP, ICO and ICNS, which Skia can't write.</summary>
static class AppIcon
{
    const int WindowSide = 256;

    static readonly int[] FileSides = [16, 32, 48, 256];

    /// <summary>The icon of the game's window. A BMP file begins with the bottom row.</summary>
    public static byte[] Bmp(SKPicture picture)
    {
        const int InfoSize = 40, PixelsAt = 14 + InfoSize, PixelsSize = WindowSide * WindowSide * 4;
        using var bitmap = Drawing.Paint(picture, WindowSide, WindowSide);
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write("BM"u8);
        foreach (var field in new[] { PixelsAt + PixelsSize, 0, PixelsAt, InfoSize, WindowSide, WindowSide })
            writer.Write(field);
        writer.Write((short)1);
        writer.Write((short)32);
        writer.Write(new byte[PixelsAt - stream.Length]);
        foreach (var color in bitmap.Pixels.Chunk(WindowSide).Reverse().SelectMany(row => row))
            writer.Write((uint)color);
        return stream.ToArray();
    }

    /// <summary>The icon of the program's file on Windows: the same picture in several sizes, each as a PNG.</summary>
    public static byte[] Ico(SKPicture picture)
    {
        var pictures = Array.ConvertAll(FileSides, side => Png(picture, side));
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write([0, 0, 1, 0, (byte)pictures.Length, 0]);
        var offset = 6 + 16 * pictures.Length;
        foreach (var (side, png) in FileSides.Zip(pictures))
        {
            writer.Write([(byte)side, (byte)side, 0, 0, 1, 0, 32, 0]);
            writer.Write(png.Length);
            writer.Write(offset);
            offset += png.Length;
        }
        foreach (var png in pictures)
            writer.Write(png);
        return stream.ToArray();
    }

    /// <summary>The icon of the program on a Mac: the same picture in several sizes, each as a PNG.</summary>
    public static byte[] Icns(SKPicture picture)
    {
        return Entry("icns"u8,
            [.. Entry("ic07"u8, Png(picture, 128)), .. Entry("ic08"u8, Png(picture, 256)), .. Entry("ic09"u8, Png(picture, 512))]);

        static byte[] Entry(ReadOnlySpan<byte> code, byte[] content)
        {
            var length = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(length, 8 + content.Length);
            return [.. code, .. length, .. content];
        }
    }

    static byte[] Png(SKPicture picture, int side) => Drawing.Png(picture, side, side);
}
