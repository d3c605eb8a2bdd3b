namespace Gemtide.Engine;

/// <summary>A renderer that draws in its object's rectangle.</summary>
public abstract class Graphic : Renderer
{
    public bool TakesTaps { get; set; } = true;

    /// <summary>How far beyond the rectangle a tap still counts.</summary>
    public float TapMargin { get; set; }

    /// <summary>The width (axis 0) or height (axis 1) that the graphic's content needs.</summary>
    protected internal virtual float Preferred(int axis) => 0;
}

/// <summary>A graphic that draws a mesh of its own. The mesh is kept until MarkDirty is called.</summary>
public abstract class MeshGraphic : Graphic
{
    readonly Mesh _mesh = new();
    bool _dirty = true;

    /// <summary>The sprite to which the mesh's texture coordinates refer.</summary>
    protected virtual Sprite? Picture => Material.Sprite;

    public void MarkDirty() => _dirty = true;

    /// <summary>
    /// Adds the graphic's triangles to the mesh. Their positions are relative to the rectangle's pivot. The graphic's colour is applied
    /// later.
    /// </summary>
    protected abstract void Fill(Mesh mesh);

    protected override void OnRectChanged() => MarkDirty();

    protected override void OnFieldsChanged() => MarkDirty();

    internal sealed override void Draw(Painter painter)
    {
        if (_dirty)
        {
            _dirty = false;
            _mesh.Clear();
            Fill(_mesh);
        }
        MeshPainter.Draw(painter, _mesh, Material, Picture);
    }
}
