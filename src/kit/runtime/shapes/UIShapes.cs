namespace Zentro.Shapes;

// These draw through a graphic, so unlike their bases they take taps and mesh modifiers.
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

/// <summary>Shows what a shape on its object has built.</summary>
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
