namespace Gemtide.Engine;

/// <summary>A picture on a texture. Its size and borders are in drawing units, like the sizes in a canvas.</summary>
public sealed class Sprite : EngineObject
{
    /// <summary>How many drawing units are one world unit. A gem of 140 drawing units fills a cell of 0.7 world units.</summary>
    public const float UnitsPerWorldUnit = 200;

    /// <param name="region">The sprite's part of the texture: 0 to 1, from the upper left.</param>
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

    /// <summary>The point of the sprite that lies at the position of the object that shows it: 0 to 1, from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    public Edges Borders { get; init; }

    public Texture Texture { get; }

    /// <summary>The sprite's rectangle in world units, with the pivot at 0.</summary>
    internal Rect Area => AreaOf(Size / UnitsPerWorldUnit);

    internal Rect Region { get; }
    internal bool IsDrawable => !IsDestroyed && !Texture.IsDestroyed;

    internal Rect AreaOf(Vector2 size) => new(-size * Pivot, size);

    /// <summary>Turns a position on the sprite (0 to 1, y up) into one on the texture.</summary>
    internal Vector2 ToTexture(Vector2 point) => new(Region.X + point.X * Region.Width, Region.YMax - point.Y * Region.Height);
}
