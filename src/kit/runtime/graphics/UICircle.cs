namespace Zentro.Shapes;

/// <summary>
/// The largest circle that fits into its rectangle. If there is room left, the circle is aligned to the rectangle's pivot.
/// </summary>
public sealed class UICircle : ShapeUIBehaviour
{
    static readonly Color32 borderColor = Color.White.WithAlpha(0);

    public int segments { get; set => Change(ref field, value); } = 32;

    /// <summary>The width over which the edge fades out.</summary>
    public float smoothBorderSize { get; set => Change(ref field, value); }

    public override void FillMesh(MeshBuilder builder)
    {
        var area = Rect.Area;
        var radius = MathF.Min(area.Width, area.Height) / 2;
        if (radius <= 0)
            return;

        var (count, border) = (Math.Max(segments, 3), Math.Clamp(smoothBorderSize, 0, radius));
        var centre = area.Center + (Rect.Pivot - new Vector2(0.5f)) * (area.Size - new Vector2(2 * radius));
        builder.AddVert(centre, White, new Vector2(0.5f));
        AddRing(radius - border, White);
        if (border > 0)
            AddRing(radius, borderColor);

        for (var own = 1; own <= count; own++)
        {
            var next = own % count + 1;
            builder.AddTriangle(0, own, next);
            if (border > 0)
                builder.AddQuad(own, next, own + count, next + count);
        }

        void AddRing(float reach, Color32 color)
        {
            for (var i = 0; i < count; i++)
            {
                var way = Vector2.FromDirection(360f * i / count) * reach;
                builder.AddVert(centre + way, color, new Vector2(0.5f) + way / (2 * radius));
            }
        }
    }
}
