namespace Zentro.Shapes;

// These shapes are drawn as graphics on a canvas, so that they can be tapped.
public sealed class ZLineUI : ZLine2D
{
    protected override bool IsGraphic => true;
}

public sealed class ZSquircleUI : ZSquircle2D
{
    protected override bool IsGraphic => true;
}

public sealed class MeshUI : Mesh2D
{
    protected override bool IsGraphic => true;
}

/// <summary>Draws the mesh that a shape on its object has built.</summary>
sealed class ShapeGraphic : MeshGraphic
{
    MeshBuilder? _built;

    public void Show(MeshBuilder built)
    {
        _built = built;
        MarkDirty();
    }

    protected override void Fill(Mesh mesh) => _built?.Build(mesh);
}
