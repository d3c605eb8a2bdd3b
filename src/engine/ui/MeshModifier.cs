namespace Gemtide.Engine;

/// <summary>A corner of a graphic's triangle, counted from the pivot of its rectangle.</summary>
public record struct UiVertex(Vector2 Position, Color Color)
{
    internal Vector2 Uv { get; init; }
    internal Texture Texture { get; init; } = Texture.White;
}

/// <summary>Changes the triangles of the graphic on its object each time they are drawn. Several work in their order.</summary>
public abstract class MeshModifier : Component
{
    static int _enabledCount;

    /// <summary>Three corners for each triangle, from back to front.</summary>
    public abstract void Modify(List<UiVertex> corners);

    internal static bool AppliesTo(Renderer renderer) =>
        _enabledCount > 0 && renderer is Graphic && renderer.Get<MeshModifier>() is not null;

    protected sealed override void OnEnabled() => _enabledCount++;

    protected sealed override void OnDisabled() => _enabledCount--;
}

/// <summary>Draws another graphic once more, in this object's place.</summary>
public abstract class GraphicCopy : Graphic
{
    protected abstract Graphic? Original { get; }

    internal sealed override void Draw(Painter painter)
    {
        // Copies of copies could go round in a circle.
        if (Original is not { IsDestroyed: false } original || original is GraphicCopy)
            return;

        painter.Tint(original.Color);
        original.Draw(painter);
    }
}
