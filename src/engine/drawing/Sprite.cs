namespace Gemtide.Engine;

/// <summary>A drawing on a texture. Size and borders count drawing units, which are reference pixels under a canvas.</summary>
public sealed class Sprite : EngineObject
{
    /// <summary>A chip of 140 units fills a cell of 0.7.</summary>
    public const float UnitsPerWorldUnit = 200;

    /// <param name="region">Its part of the texture, 0 to 1 from the upper left.</param>
    public Sprite(string name, Texture texture, Rect region, Vector2 size)
    {
        Name = name;
        Texture = texture;
        Region = region;
        Size = size;
    }

    public Sprite(Texture texture) : this(texture.Name, texture, new Rect(0, 0, 1, 1), new Vector2(texture.Width, texture.Height)) { }

    public static Sprite Plain { get; } = new(Texture.White);

    public Vector2 Size { get; }

    /// <summary>0 to 1 from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    public Edges Borders { get; init; }

    public Texture Texture { get; }

    /// <summary>In world units, around the pivot.</summary>
    internal Rect Area => AreaOf(Size / UnitsPerWorldUnit);

    internal Rect Region { get; }
    internal bool IsDrawable => !IsDestroyed && !Texture.IsDestroyed;

    internal Rect AreaOf(Vector2 size) => new(-size * Pivot, size);

    /// <summary>From 0 to 1 of the sprite, y up, to the texture's own coordinates.</summary>
    internal Vector2 ToTexture(Vector2 point) => new(Region.X + point.X * Region.Width, Region.YMax - point.Y * Region.Height);
}
