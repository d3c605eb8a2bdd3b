namespace Gemtide.Engine;

public enum SortingLayer { Background = -1, Default = 0, Foreground = 1, Tutorial = 2 }

/// <summary>
/// Has a place in the drawing order: by SortingLayer, then by Order, then by the object tree. For renderers in a canvas, only the tree
/// counts, unless a <see cref="DrawGroup"/> in the canvas holds them.
/// </summary>
public abstract class Sorted : Component
{
    public SortingLayer SortingLayer { get; set; }
    public int Order { get; set; }
}

/// <summary>Draws its object and all objects below it in the tree one after another, without other objects in between.</summary>
public sealed class DrawGroup : Sorted;

public abstract class Renderer : Sorted, IHasAlpha
{
    Material? _own;

    public Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>Whether the renderer adds its light to what lies behind it, instead of covering it.</summary>
    public bool Additive { get; set; }

    /// <summary>Other renderers can share this material. To change it for this renderer only, use OwnMaterial.</summary>
    public Material Material { get; set; } = Material.Default;

    /// <summary>A copy of the material for this renderer only. It is made when it is first needed.</summary>
    public Material OwnMaterial => ReferenceEquals(_own, Material) ? _own : _own = Material = Material.Copy();

    /// <summary>Draws the renderer. The painter itself applies the renderer's position, colour and mask.</summary>
    internal abstract void Draw(Painter painter);
}
