/*
 * Adds shadows, outlines and thick sides to a Mesh2D. An effect registers with its shape when it's
 * enabled, and the shape calls AddTo each time it fills its mesh, before or after its own body
 * depending on order. AddTo relies on the positions and the fringe width that the shape has just
 * calculated, so it must not be called from elsewhere. The effects add their vertices straight to
 * the shape's builder.
 */
namespace Zentro.Shapes;

public enum MeshEffectOrder
{
    Below,
    Above,
}

/// <summary>An effect that is added to <c>shape</c> or, if that isn't set, to the <see cref="Mesh2D"/> on its own object.</summary>
public abstract class MeshEffect : Component
{
    public MeshEffectOrder order;
    public Color color = Color.Black;

    Mesh2D? shape;

    public void SetDirty() => shape?.SetDirty();

    internal abstract void AddTo(MeshBuilder builder, Mesh2D target);

    /// <summary>
    /// The shape that is found is kept, so that OnDisabled removes the effect from the same one.
    /// Without a shape the effect does nothing.
    /// </summary>
    protected override void OnEnabled() => (shape ??= Object.Get<Mesh2D>())?.AddEffect(this);

    protected override void OnDisabled() => shape?.RemoveEffect(this);

    protected override void OnFieldsChanged() => SetDirty();
}

public sealed class ShadowMeshEffect : MeshEffect
{
    public Vector2 offset;
    public float smooth;
    public float size;

    internal override void AddTo(MeshBuilder builder, Mesh2D target)
    {
        var soft = MathF.Max(smooth, target.Fringe);
        // Puts the middle of the fade at the distance size. With size 4 and smooth 6, the shadow
        // is solid up to 1 and clear from 7 on. A negative size counts as 0.
        target.AddBody(builder, color, offset, grow: MathF.Max(size, 0) - soft / 2, soft, textured: false);
    }
}

public sealed class OutlineMeshEffect : MeshEffect
{
    public float lineOffset;
    public float lineWidth = 2;

    public OutlineMeshEffect() => color = new Color(0, 1, 0);

    internal override void AddTo(MeshBuilder builder, Mesh2D target)
    {
        // With offset 0, width 2 and a fringe of 0.5, the rings lie at -1.5, -1, 1 and 1.5, and
        // only the middle two are coloured. A hard edge needs just those two.
        var (inner, outer, clear) = (lineOffset - lineWidth / 2, lineOffset + lineWidth / 2, color.WithAlpha(0));
        ReadOnlySpan<(float Distance, Color Color)> rings =
            [(inner - target.Fringe, clear), (inner, color), (outer, color), (outer + target.Fringe, clear)];
        if (target.Fringe == 0)
            rings = rings[1..3];

        foreach (var border in target.meshAsset!.borders)
        {
            var first = builder.currentVertCount;
            for (var i = 0; i < border.points.Length; i++)
            {
                foreach (var ring in rings)
                    builder.AddVert(target.Vertices[border.points[i]] + target.Outward(border, i) * ring.Distance, ring.Color);

                // Each outline point owns rings.Length vertices in a row, and the last point
                // connects to the first. With 4 rings and 3 points, i = 2 gives first + 8 and
                // first + 0.
                var (own, next) = (first + i * rings.Length, first + (i + 1) % border.points.Length * rings.Length);
                for (var ring = 0; ring < rings.Length - 1; ring++)
                    builder.AddQuad(own + ring, own + ring + 1, next + ring, next + ring + 1, target.IsMirrored);
            }
        }
    }
}

/// <summary>Makes the shape look thick: each edge that faces in the direction of the offset gets a wall.</summary>
public sealed class ExtrudeMeshEffect : MeshEffect
{
    public Vector2 offset;

    internal override void AddTo(MeshBuilder builder, Mesh2D target)
    {
        foreach (var border in target.meshAsset!.borders)
        {
            for (var i = 0; i < border.points.Length; i++)
            {
                if (!Faces(target, border, i))
                    continue;

                var (from, to) = (Point(target, border, i), Point(target, border, i + 1));
                AddStrip(builder, target, from, to, offset, color);
                if (target.Fringe == 0)
                    continue;

                // Points sideways from the wall, towards the end of the edge; negated, it serves
                // the edge's start.
                var (clear, across) = (color.WithAlpha(0), offset.Perpendicular(up: to - from).WithMagnitude(target.Fringe));
                AddStrip(builder, target, from + offset, to + offset, Normal(target, border, i) * target.Fringe, clear);
                // Only the ends of a run of walls get a soft side. Between two neighbouring walls
                // it would lie over the next wall.
                if (!Faces(target, border, i - 1))
                    AddStrip(builder, target, from, from + offset, -across, clear);
                if (!Faces(target, border, i + 1))
                    AddStrip(builder, target, to, to + offset, across, clear);
            }
        }
    }

    /// <summary>
    /// Adding the length before the modulo lets index -1 reach the last point, which the check of
    /// the previous edge needs.
    /// </summary>
    static Vector2 Point(Mesh2D target, MeshAsset.Border border, int index) =>
        target.Vertices[border.points[(index + border.points.Length) % border.points.Length]];

    /// <summary>
    /// A clockwise outline has its outside on the left, and a mirrored one on the right.
    /// </summary>
    static Vector2 Normal(Mesh2D target, MeshAsset.Border border, int edge) =>
        (Point(target, border, edge + 1) - Point(target, border, edge)).FastNormalized().Perpendicular(cw: target.IsMirrored);

    /// <summary>
    /// The dot product is the cosine of the angle between the two directions, so 0.1 means about 84
    /// degrees. Edges almost parallel to the offset get no wall, as it would have hardly any area.
    /// </summary>
    bool Faces(Mesh2D target, MeshAsset.Border border, int edge) =>
        Vector2.Dot(Normal(target, border, edge), offset.FastNormalized()) > 0.1f;

    /// <summary>
    /// Spans from the edge to its copy moved by reach, and blends from color to farColor. Each
    /// strip has its own vertices, because the same position can need a solid colour in one strip
    /// and a clear one in another.
    /// </summary>
    void AddStrip(MeshBuilder builder, Mesh2D target, Vector2 from, Vector2 to, Vector2 reach, Color farColor)
    {
        var first = builder.currentVertCount;
        builder.AddVert(from, color);
        builder.AddVert(from + reach, farColor);
        builder.AddVert(to, color);
        builder.AddVert(to + reach, farColor);
        builder.AddQuad(first, first + 1, first + 2, first + 3, target.IsMirrored);
    }
}
