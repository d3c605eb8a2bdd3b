namespace Zentro.Shapes;

/// <summary>
/// A nine-slice sprite with an extra border outside its rectangle. If the sprite is dark with a hole, everything but one spot is dimmed.
/// </summary>
public sealed class UIFocus : ShapeUIBehaviour
{
    public float pixelsPerUnitMultiplier { get; set => Change(ref field, value); } = 1;
    public float extraBorder { get; set => Change(ref field, value); }

    /// <summary>
    /// How much of a repeating texture the extra border shows, as a share of the texture. If the texture doesn't repeat, the extra border
    /// has the colour of the sprite's edge.
    /// </summary>
    public float extraBorderUV { get; set => Change(ref field, value); }

    public override void FillMesh(MeshBuilder builder)
    {
        var area = Rect.Area;
        if (Picture is not { } frame)
        {
            AddGrid(builder, [new(area.X, 0), new(area.XMax, 1)], [new(area.Y, 0), new(area.YMax, 1)]);
            return;
        }

        var (left, top, right, bottom) = frame.Borders;
        if (frame.Borders != default)
            AddGrid(builder, Cuts(frame, 0, left, right), Cuts(frame, 1, bottom, top));
    }

    static void AddGrid(MeshBuilder builder, Cut[] columns, Cut[] rows)
    {
        foreach (var (row, y) in rows.Index())
        {
            foreach (var (column, x) in columns.Index())
            {
                var own = builder.currentVertCount;
                builder.AddVert(new Vector2(x.At, y.At), White, new Vector2(x.Uv, y.Uv));
                if (row > 0 && column > 0)
                    builder.AddQuad(own - columns.Length - 1, own - columns.Length, own - 1, own);
            }
        }
    }

    Cut[] Cuts(Sprite frame, int axis, float low, float high)
    {
        var (start, end, size) = (Rect.Area.Min[axis], Rect.Area.Max[axis], frame.Size[axis]);
        var unit = MathF.Min(1 / MathF.Max(pixelsPerUnitMultiplier, 0.01f), (end - start) / MathF.Max(low + high, 1));

        // Reads the edge's colour two pixels inside the sprite, because the sprite's outermost pixels are blended with the empty gap around
        // the sprite.
        var edge = frame.Texture.Repeats ? 0 : 2 / size;
        var beyond = frame.Texture.Repeats ? -extraBorderUV : edge;
        return
        [
            new(start - extraBorder, beyond), new(start, edge), new(start + low * unit, low / size),
            new(end - high * unit, 1 - high / size), new(end, 1 - edge), new(end + extraBorder, 1 - beyond),
        ];
    }

    readonly record struct Cut(float At, float Uv);
}
