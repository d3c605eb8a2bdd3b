namespace Gemtide.Engine;

/// <summary>Cuts all descendants of its object to the shape of a sprite. The object's own picture isn't cut.</summary>
public sealed class SpriteMask : Component
{
    public Sprite? Sprite { get; set; }

    /// <summary>The size of the shape, as a multiple of the sprite's size.</summary>
    public float Scale { get; set; } = 1;
}
