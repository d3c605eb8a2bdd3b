namespace Zentro.Shapes;

/// <summary>A graphic that makes its own geometry under a sprite. Its colour is applied on top of the vertices' own.</summary>
public abstract class ShapeUIBehaviour : MeshGraphic
{
    protected static readonly Color32 White = Color.White;

    readonly MeshBuilder builder = new();

    public Sprite? sprite { get; set => Change(ref field, value); }

    /// <summary>Wins over the sprite while it is set.</summary>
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

    /// <summary>For the setters of whatever the geometry depends on.</summary>
    protected void Change<T>(ref T field, T value)
    {
        field = value;
        SetDirty();
    }
}
