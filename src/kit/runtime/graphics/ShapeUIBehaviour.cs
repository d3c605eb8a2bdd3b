namespace Zentro.Shapes;

/// <summary>
/// A graphic that builds its own mesh and draws a sprite on it. The graphic's colour is multiplied by the colours of the mesh.
/// </summary>
public abstract class ShapeUIBehaviour : MeshGraphic
{
    protected static readonly Color32 White = Color.White;

    readonly MeshBuilder builder = new();

    public Sprite? sprite { get; set => Change(ref field, value); }

    /// <summary>If this isn't null, it is drawn instead of <see cref="sprite"/>.</summary>
    public Sprite? overrideSprite { get; set => Change(ref field, value); }

    protected override Sprite? Picture => overrideSprite ?? sprite ?? base.Picture;

    public abstract void FillMesh(MeshBuilder builder);

    public void SetDirty() => MarkDirty();

    protected override void OnEnabled() => SetDirty();

    protected sealed override void Fill(Mesh mesh)
    {
        builder.Clear();
        builder.PointSize = 1 / Object.GetInParent<Canvas>()?.ScaleFactor ?? 0;
        FillMesh(builder);
        builder.Build(mesh);
    }

    /// <summary>Sets a field that the mesh depends on, and has the mesh rebuilt.</summary>
    protected void Change<T>(ref T field, T value)
    {
        field = value;
        SetDirty();
    }
}
