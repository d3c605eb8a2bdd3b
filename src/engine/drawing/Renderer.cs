namespace Gemtide.Engine;

public enum SortingLayer { Background = -1, Default = 0, Foreground = 1, Tutorial = 2 }

/// <summary>Has a place in the drawing order: layer, then order, then the tree. Under a canvas only the tree counts.</summary>
public abstract class Sorted : Component
{
    public SortingLayer SortingLayer { get; set; }
    public int Order { get; set; }
}

/// <summary>Sorts everything below it as one.</summary>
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

    /// <summary>Adds its light to what lies behind instead of covering it.</summary>
    public bool Additive { get; set; }

    /// <summary>Shared with whoever else names it.</summary>
    public Material Material { get; set; } = Material.Default;

    /// <summary>The material as a copy that only this renderer uses, made when first asked for.</summary>
    public Material OwnMaterial => ReferenceEquals(_own, Material) ? _own : _own = Material = Material.Copy();

    /// <summary>The painter has this renderer's place, colour and mask already.</summary>
    internal abstract void Draw(Painter painter);
}
