namespace Gemtide.Engine;

/// <summary>Triangles to draw. Colours and texture coordinates may be left empty.</summary>
public sealed class Mesh : DataAsset
{
    /// <summary>
    /// If a triangle's points have this value in Uv2, the triangle shows only their colours, without the material's picture.
    /// </summary>
    public static readonly Vector2 PlainColor = new(-1, 0);

    public List<Vector3> Points { get; set; } = [];
    public List<Color32> Colors { get; set; } = [];

    /// <summary>Positions on the material's sprite: 0 to 1, y up.</summary>
    public List<Vector2> Uv { get; set; } = [];

    public List<Vector2> Uv2 { get; set; } = [];
    public List<int> Triangles { get; set; } = [];

    public Rect Bounds => Points.Count == 0 ? default : Rect.Between(Points.Aggregate(Vector3.Min).XY, Points.Aggregate(Vector3.Max).XY);

    public int AddPoint(Vector3 point, Color32 color, Vector2 uv = default, Vector2 uv2 = default)
    {
        Points.Add(point);
        Colors.Add(color);
        Uv.Add(uv);
        Uv2.Add(uv2);
        return Points.Count - 1;
    }

    public void AddTriangle(int a, int b, int c)
    {
        Triangles.Add(a);
        Triangles.Add(b);
        Triangles.Add(c);
    }

    public void Clear()
    {
        Points.Clear();
        Colors.Clear();
        Uv.Clear();
        Uv2.Clear();
        Triangles.Clear();
    }
}

public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    internal override void Draw(Painter painter)
    {
        if (Mesh)
            MeshPainter.Draw(painter, Mesh, Material, Material.Sprite);
    }
}
