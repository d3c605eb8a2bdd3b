/*
 * Turns the vertices that a subclass adds in FillMesh into a mesh and shows it through a renderer
 * on the same object. SetDirty just sets a flag, and OnLateUpdate then rebuilds once, however many
 * values have changed in the frame. Rebuilds reuse one builder, from which both the world mesh and
 * the canvas graphic are filled.
 */
namespace Zentro.Shapes;

public sealed class SortingLayerAndOrder(SortingLayer layerID, int order)
{
    public SortingLayer layerID = layerID;
    public int order = order;

    public SortingLayerAndOrder() : this(SortingLayer.Default, 0)
    {
    }
}

/// <summary>A mesh that code builds, in the world or on a canvas. Call <see cref="SetDirty"/> to have it rebuilt.</summary>
public abstract class Shape2DBehaviour : Component
{
    public SortingLayerAndOrder sorting = new();

    readonly MeshBuilder builder = new();
    readonly Mesh mesh = new() { Name = "MeshBuilder" };
    Material? m_Material;
    Material? instance_Material;
    Renderer? m_MeshRenderer;
    bool isDirty = true;

    public Material material
    {
        get => instance_Material ?? m_Material ?? Material.Default;
        set
        {
            // Assigning the same shared material again keeps the instance copy; a different one
            // discards it.
            if (m_Material == value)
                return;
            (m_Material, instance_Material) = (value, null);
            SetDirty();
        }
    }

    /// <summary>
    /// Copies the material on the first read and gives the copy to the renderer. Later reads return
    /// the same copy.
    /// </summary>
    public Material InstanceMaterial => Renderer.Material = instance_Material ??= material.Copy();

    protected virtual bool IsGraphic => false;

    Renderer Renderer => m_MeshRenderer ??= IsGraphic ? Object.GetOrAdd<ShapeGraphic>() : Object.GetOrAdd<MeshRenderer>();

    public abstract void FillMesh(MeshBuilder builder);

    public virtual void SetDirty() => isDirty = true;

    public virtual void Clear()
    {
        builder.Clear();
        ShowBuilt();
        isDirty = false;
    }

    public void RebuildImmediate()
    {
        // The flag may be cleared even while the shape is disabled, because OnEnabled rebuilds
        // regardless of it.
        isDirty = false;
        if (!Enabled)
            return;

        builder.Clear();
        builder.PointSize = PointSize();
        FillMesh(builder);
        ShowBuilt();

        Renderer.Material = material;
        Renderer.SortingLayer = sorting.layerID;
        Renderer.Order = sorting.order;
    }

    protected override void OnEnabled()
    {
        Renderer.Enabled = true;
        RebuildImmediate();
    }

    /// <summary>
    /// Reads the field, not the property, so that disabling doesn't add a renderer.
    /// </summary>
    protected override void OnDisabled() => m_MeshRenderer?.Enabled = false;

    protected override void OnLateUpdate() => RebuildIfDirty();

    protected void RebuildIfDirty()
    {
        if (isDirty)
            RebuildImmediate();
    }

    protected override void OnFieldsChanged() => SetDirty();

    protected override void OnRectChanged() => SetDirty();

    /// <summary>
    /// Sets a field and, if its value has changed, has the mesh rebuilt. Use this in the setters of all properties that the mesh depends
    /// on.
    /// </summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SetDirty();
    }

    void ShowBuilt()
    {
        // In the world, the mesh is built at once. On a canvas, the graphic keeps the builder and
        // reads it later, in Fill.
        if (Renderer is MeshRenderer inWorld)
            builder.Build(inWorld.Mesh = mesh);
        else
            ((ShapeGraphic)Renderer).Show(builder);
    }

    /// <summary>
    /// The size of a screen pixel in world units: a half height of 5 on a screen 1000 pixels high
    /// gives 0.01. Without a main camera it is 0.
    /// </summary>
    float PointSize() =>
        Object.GetInParent<Canvas>() is { } canvas ? 1 / canvas.ScaleFactor : 2 * Camera.Main?.HalfHeight / Screen.Height ?? 0;
}

/// <summary>A shape of one colour, which <see cref="Repaint"/> components can change.</summary>
public abstract class ColoredShape : Shape2DBehaviour, IRepaintTarget
{
    public Color Color { get; set => Change(ref field, value); } = Color.White;
}
