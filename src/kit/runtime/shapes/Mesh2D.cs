/*
 * Turns a mesh asset into coloured triangles that fit the object's rectangle. FillMesh first lets
 * Fit write the turned and scaled positions to the vertices list, then adds the effects below, the
 * body and the effects above. The effects read Vertices, IsMirrored, Fringe and Outward while they
 * add their parts, so Fit and the assignment of Fringe must come first. Shadows reuse AddBody with
 * another colour and offset.
 */
namespace Zentro.Shapes;

/// <summary>Draws a mesh asset, which can be turned and scaled to the object's rectangle. Effects can add outlines and shadows.</summary>
public class Mesh2D : ColoredShape, IMeshAssetComponent
{
    [Flags]
    public enum TransformMode
    {
        FlipHorizontal = 2,
        FlipVertical = 4,
        RotateCW = 8,
        RotateCCW = 16,
        Rotate180 = 32,
    }

    public enum Scaling
    {
        AsIs,
        Stretch,
        FitInside,
        FitOutside,
        Slice,
    }

    [Flags]
    public enum Options
    {
        Antialising = 2,

        /// <summary>Calculates the outlines' outward directions from the scaled mesh. Use this if scaling distorts the mesh.</summary>
        DynimicBorderDirections = 4,
    }

    public Edges borders;
    /// <summary>
    /// Applied before the fitting. Stretching and fitting to the rectangle cancel a positive scale
    /// out, but with Slice it decides how much of the mesh lies within the borders.
    /// </summary>
    public float scale = 1;
    public TransformMode transformMode;
    public Scaling scalingMode;
    public Options options;
    public UVGenerator uvGenerator;

    /// <summary>
    /// Has the same indices as the asset's vertices, and is filled anew by each Fit.
    /// </summary>
    readonly List<Vector2> vertices = [];
    readonly List<MeshEffect> effects = [];

    public MeshAsset? meshAsset { get; set => Change(ref field, value); }

    internal IReadOnlyList<Vector2> Vertices => vertices;
    /// <summary>
    /// One flip reverses the direction of triangles and outlines. Two flips equal a half turn and
    /// keep it, as the rotations do.
    /// </summary>
    internal bool IsMirrored => Has(TransformMode.FlipHorizontal) != Has(TransformMode.FlipVertical);

    /// <summary>The width of the soft edge, or 0 for a hard edge.</summary>
    internal float Fringe { get; private set; }

    public void AddEffect(MeshEffect effect)
    {
        effects.Add(effect);
        SetDirty();
    }

    public void RemoveEffect(MeshEffect effect)
    {
        effects.Remove(effect);
        SetDirty();
    }

    public override void FillMesh(MeshBuilder builder)
    {
        if (meshAsset is not { vertices.Length: >= 3 } asset || !Fit(asset))
            return;

        Fringe = (options & Options.Antialising) != 0 ? builder.PointSize : 0;
        AddEffects(builder, MeshEffectOrder.Below);
        AddBody(builder, Color, Vector2.Zero, grow: 0, Fringe, textured: true);
        AddEffects(builder, MeshEffectOrder.Above);
        // Comes last because it takes the bounds of all vertices in the builder, including those
        // of the effects.
        builder.GenerateUV(uvGenerator);
    }

    /// <summary>
    /// Adds the mesh's triangles. The outline is moved outward by <paramref name="grow"/>, and fades out over the width
    /// <paramref name="soft"/>.
    /// </summary>
    internal void AddBody(MeshBuilder builder, Color color, Vector2 offset, float grow, float soft, bool textured)
    {
        // The builder can already hold effects, so the asset's indices must be shifted by the
        // vertex count at the start.
        var (asset, first) = (meshAsset!, builder.currentVertCount);
        for (var i = 0; i < vertices.Count; i++)
            builder.AddVert(vertices[i] + offset, color, textured ? At(asset.uv0, i) : default, textured ? At(asset.uv1, i) : default);
        for (var i = 0; i + 2 < asset.triangles.Length; i += 3)
            builder.AddTriangle(first + asset.triangles[i], first + asset.triangles[i + 1], first + asset.triangles[i + 2], IsMirrored);

        foreach (var border in asset.borders)
        {
            var ring = builder.currentVertCount;
            for (var i = 0; i < border.points.Length; i++)
            {
                var (own, next, outward) = (first + border.points[i], (i + 1) % border.points.Length, Outward(border, i));
                var vertex = builder.vertices[own];
                // Moves the vertex that the triangles above already use, so the body itself grows
                // and needs no extra triangles.
                builder.vertices[own] = vertex = vertex with { position = vertex.position + outward * grow };
                if (soft <= 0)
                    continue;
                builder.AddVert(vertex.position + outward * soft, color.WithAlpha(0), vertex.uv0, vertex.uv1);
                // The quad can refer to ring + next before that vertex is added; the last point
                // wraps around to the ring's first. The outline runs clockwise with the ring on
                // its left, so the quad must be flipped to be clockwise too. A mirrored outline
                // runs the other way and needs no flip.
                builder.AddQuad(own, first + border.points[next], ring + i, ring + next, !IsMirrored);
            }
        }
    }

    /// <summary>
    /// Returns a vector for moving an outline point, which isn't always of length 1. At a right
    /// angle, the calculated middle has a dot product of 0.707 with the edge's normal, so the
    /// result is 1.414 long and both edges move by exactly 1. In a mirrored outline the calculated
    /// normals point inward, hence the factor -1.
    /// </summary>
    internal Vector2 Outward(MeshAsset.Border border, int index)
    {
        if ((options & Options.DynimicBorderDirections) == 0)
            return Turned(border.directions[index]);

        var count = border.points.Length;
        var point = vertices[border.points[index]];
        var before = (vertices[border.points[(index + count - 1) % count]] - point).FastNormalized().Perpendicular(cw: true);
        var after = (point - vertices[border.points[(index + 1) % count]]).FastNormalized().Perpendicular(cw: true);
        var middle = (before + after).FastNormalized();
        return middle / Vector2.Dot(middle, before) * (IsMirrored ? -1 : 1);
    }

    static Vector2 At(Vector2[] channel, int index) => index < channel.Length ? channel[index] : default;

    /// <summary>
    /// Maps a coordinate from the mesh's bounds to the rectangle: the borders keep their size times
    /// shrink, and the middle takes the rest. With bounds 0 to 10, borders of 2, shrink 1 and a
    /// length of 100 from 0, 1 becomes 1, 5 becomes 50 and 9 becomes 99. The last line is reached
    /// only between the borders, so its divisor is above 0.
    /// </summary>
    static float Sliced(float value, float min, float max, float low, float high, float shrink, float start, float length)
    {
        if (value <= min + low)
            return start + shrink * (value - min);
        if (value >= max - high)
            return start + length - shrink * (max - value);
        return start + float.Lerp(shrink * low, length - shrink * high, (value - min - low) / (max - min - low - high));
    }

    bool Has(TransformMode mode) => (transformMode & mode) != 0;

    /// <summary>
    /// Flips first, then rotates; the other order would give a different result. With
    /// FlipHorizontal and RotateCW, (1, 2) becomes (-1, 2) and then (2, 1). Nothing is shifted, so
    /// it works for directions as well as positions.
    /// </summary>
    Vector2 Turned(Vector2 point)
    {
        point *= new Vector2(Has(TransformMode.FlipHorizontal) ? -1 : 1, Has(TransformMode.FlipVertical) ? -1 : 1);
        if (Has(TransformMode.RotateCW))
            point = point.Perpendicular(cw: true);
        if (Has(TransformMode.RotateCCW))
            point = point.Perpendicular(cw: false);
        return Has(TransformMode.Rotate180) ? -point : point;
    }

    bool Fit(MeshAsset asset)
    {
        var detector = new BoundDetector2D();
        vertices.Clear();
        foreach (var vertex in asset.vertices)
        {
            vertices.Add(Turned(vertex) * scale);
            detector.Set(vertices[^1]);
        }
        if (scalingMode == Scaling.AsIs)
            return true;

        var (bounds, area) = (detector.GetBound(), Rect.Area);
        // A flat mesh would cause a division by 0 below. AsIs has already returned, so it draws
        // flat meshes and ignores the rectangle.
        if (bounds.Width == 0 || bounds.Height == 0 || area.Width <= 0 || area.Height <= 0)
            return false;

        if (scalingMode is Scaling.FitInside or Scaling.FitOutside)
        {
            // Bounds of 10 x 20 in an area of 100 x 100 give the ratios 10 and 5. FitInside takes
            // 5 and gets 50 x 100, FitOutside takes 10 and gets 100 x 200.
            var ratio = area.Size / bounds.Size;
            var size = bounds.Size * (scalingMode == Scaling.FitInside ? MathF.Min(ratio.X, ratio.Y) : MathF.Max(ratio.X, ratio.Y));
            // Places the new area so that its pivot lies at the local origin.
            area = new Rect(-size * Rect.Pivot, size);
        }

        // Stretching is the same as slicing without borders.
        var edges = scalingMode == Scaling.Slice ? borders : default;
        // Borders wider than the area must shrink: 30 + 30 in a width of 40 gives 0.67, so each
        // becomes 20. The smaller ratio applies to both axes, which keeps the corners'
        // proportions. Without borders the division gives infinity, and shrink stays 1.
        var room = area.Size / edges.Total;
        var shrink = MathF.Min(1, MathF.Min(room.X, room.Y));
        for (var i = 0; i < vertices.Count; i++)
        {
            vertices[i] = new Vector2(
                Sliced(vertices[i].X, bounds.X, bounds.XMax, edges.Left, edges.Right, shrink, area.X, area.Width),
                Sliced(vertices[i].Y, bounds.Y, bounds.YMax, edges.Bottom, edges.Top, shrink, area.Y, area.Height));
        }
        return true;
    }

    void AddEffects(MeshBuilder builder, MeshEffectOrder order)
    {
        // Effects of the same order are added in the order in which they were registered.
        foreach (var effect in effects)
        {
            if (effect.order == order)
                effect.AddTo(builder, this);
        }
    }
}
