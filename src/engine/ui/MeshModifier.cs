namespace Gemtide.Engine;

/// <summary>A corner of a graphic's triangle. Its position is relative to the pivot of the graphic's rectangle.</summary>
public record struct UiVertex(Vector2 Position, Color Color)
{
    internal Vector2 Uv { get; init; }
    internal Texture Texture { get; init; } = Texture.White;
}

/// <summary>Changes the triangles of its object's graphic each time they are drawn. Several modifiers work one after another.</summary>
public abstract class MeshModifier : Component
{
    static int _enabledCount;

    /// <summary>The list has three corners for each triangle. The triangles go from back to front.</summary>
    public abstract void Modify(List<UiVertex> corners);

    internal static bool AppliesTo(Renderer renderer) =>
        _enabledCount > 0 && renderer is Graphic && renderer.Get<MeshModifier>() is not null;

    protected sealed override void OnEnabled() => _enabledCount++;

    protected sealed override void OnDisabled() => _enabledCount--;
}

/// <summary>Draws another graphic a second time, at the position of this object.</summary>
public abstract class GraphicCopy : Graphic
{
    protected abstract Graphic? Original { get; }

    internal sealed override void Draw(Painter painter)
    {
        // A copy of a copy isn't drawn, because copies could refer to each other in a circle.
        if (Original is not { IsDestroyed: false } original || original is GraphicCopy)
            return;

        painter.Tint(original.Color);
        original.Draw(painter);
    }
}
