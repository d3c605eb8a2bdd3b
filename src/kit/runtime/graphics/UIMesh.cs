/*
 * Draws an assigned mesh stretched over the graphic's rectangle, optionally mirrored or with its
 * proportions kept. Points are scaled from the mesh's bounds to the rectangle, and the triangle
 * list is reused as it is.
 */
namespace Zentro.Shapes;

public sealed class UIMesh : ShapeUIBehaviour
{
    public Mesh? mesh { get; set => Change(ref field, value); }
    public bool flipHorizontal { get; set => Change(ref field, value); }
    public bool flipVertical { get; set => Change(ref field, value); }
    public bool preserveAspect { get; set => Change(ref field, value); }

    public override void FillMesh(MeshBuilder builder)
    {
        // Flat or missing meshes draw nothing, which also keeps the divisions below from dividing
        // by zero.
        if (mesh?.Bounds is not { Width: > 0, Height: > 0 } bounds)
            return;

        var ratio = Rect.Size / bounds.Size;
        // With bounds of 2 x 2 in a 200 x 100 rectangle, the ratios are 100 and 50, so the kept
        // aspect gives 100 x 100.
        var size = preserveAspect ? bounds.Size * MathF.Min(ratio.X, ratio.Y) : Rect.Size;
        for (var i = 0; i < mesh.Points.Count; i++)
        {
            var place = (mesh.Points[i].XY - bounds.Min) / bounds.Size;
            place = new Vector2(flipHorizontal ? 1 - place.X : place.X, flipVertical ? 1 - place.Y : place.Y);
            builder.AddVert((place - Rect.Pivot) * size, White, mesh.Uv.ElementAtOrDefault(i));
        }

        for (var i = 0; i + 2 < mesh.Triangles.Count; i += 3)
            builder.AddTriangle(mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]);
    }

    protected override float Preferred(int axis) => mesh?.Bounds.Size[axis] ?? 0;
}
