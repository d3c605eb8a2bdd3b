namespace Gemtide.Engine;

/// <summary>Cuts everything below its object, but not the object's own picture, to the shape of a sprite.</summary>
public sealed class SpriteMask : Component
{
    public Sprite? Sprite { get; set; }

    /// <summary>Below 1 the shape keeps clear of the sprite's own outline.</summary>
    public float Scale { get; set; } = 1;
}
