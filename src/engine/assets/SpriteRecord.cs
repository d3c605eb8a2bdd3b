using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>
/// A sprite as a package stores it. X and Y count from the upper left of its atlas page. Borders are left, top, right, bottom.
/// </summary>
/// <param name="IsBeside">True for scenery that only a wide window shows, at its left or right edge.</param>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
readonly record struct SpriteRecord(
    int Page, int PageWidth, int PageHeight, int X, int Y, int Width, int Height, Vector2 Pivot, Vector4 Borders, bool Repeats,
    bool IsBeside = false)
{
    public static SpriteRecord FromBytes(byte[] bytes) => MemoryMarshal.Read<SpriteRecord>(bytes);

    public byte[] ToBytes() => MemoryMarshal.AsBytes(new ReadOnlySpan<SpriteRecord>(in this)).ToArray();

    public Sprite ToSprite(string name, Texture page)
    {
        var region = new Rect((float)X / PageWidth, (float)Y / PageHeight, (float)Width / PageWidth, (float)Height / PageHeight);
        return new Sprite(name, page, region, new Vector2(Width, Height))
        {
            Pivot = Pivot,
            Borders = new Edges(Borders.X, Borders.Y, Borders.Z, Borders.W),
        };
    }
}
