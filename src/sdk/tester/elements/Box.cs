/*
 * Draws the box as one mesh from two outlines with equal point counts: triangles from the centre
 * fill the inner one, and a ring between the two forms the border. The property setters mark the
 * mesh dirty, so that Fill builds it again.
 */
namespace Pelagon.TesterGUI;

/// <summary>A rectangle with rounded corners and a border.</summary>
public sealed class Box : MeshGraphic
{
    const int StepsPerCorner = 4;

    public Color Background { get; set => Set(ref field, value); } = Color.Clear;
    public Color BorderColor { get; set => Set(ref field, value); } = Color.White;
    public float BorderWidth { get; set => Set(ref field, value); }
    public float Radius { get; set => Set(ref field, value); }

    /// <summary>The distance from the edge of the object's rectangle to the border.</summary>
    public float Margin { get; set => Set(ref field, value); }

    protected override void Fill(Mesh mesh)
    {
        var (outer, inner) = (Outline(Margin), Outline(Margin + BorderWidth));
        // The variable last starts at the final point, so the first pass closes the ring: with 20
        // points it joins 19 and 0.
        for (var (i, last) = (0, outer.Length - 1); i < outer.Length; last = i++)
        {
            Triangle(Background, Rect.Area.Center, inner[last], inner[i]);
            if (BorderWidth <= 0)
                continue;
            Triangle(BorderColor, inner[last], outer[last], outer[i]);
            Triangle(BorderColor, inner[last], outer[i], inner[i]);
        }

        void Triangle(Color color, Vector2 a, Vector2 b, Vector2 c) =>
            mesh.AddTriangle(mesh.AddPoint(a.XYZ, color), mesh.AddPoint(b.XYZ, color), mesh.AddPoint(c.XYZ, color));
    }

    Vector2[] Outline(float inset)
    {
        // The inner radius shrinks by the border width, which keeps both curves round the same
        // centres. With Radius 8, Margin 1 and BorderWidth 2, the radii are 8 and 6, and inset +
        // radius is 9 for both. At radius 0 a corner's points coincide, which makes it square.
        var radius = Math.Max(Radius + Margin - inset, 0);
        var reach = Rect.Size / 2 - new Vector2(inset + radius);
        return
        [
            .. from corner in Enumerable.Range(0, 4)
               let side = new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1)
               from step in Enumerable.Range(0, StepsPerCorner + 1)
               select Rect.Area.Center + side * reach + radius * Vector2.FromDirection(90f * corner + 90f * step / StepsPerCorner),
        ];
    }

    void Set<T>(ref T field, T value)
    {
        field = value;
        MarkDirty();
    }
}
