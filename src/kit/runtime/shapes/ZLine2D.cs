namespace Zentro.Shapes;

public class ZLine2D : ColoredShape
{
    public enum ConnectionType
    {
        /// <summary>One continuous strip that goes round the corners.</summary>
        Thread,

        /// <summary>A separate piece for each segment.</summary>
        Chain,

        /// <summary>Like <see cref="Chain"/>, but every second segment is left out.</summary>
        Brick,
    }

    public MeshOptimization optimizeMesh;
    public ConnectionType type;

    /// <summary>
    /// The number of parts into which each segment of a <see cref="ConnectionType.Thread"/> is divided, so that the line is curved. Below
    /// 2, the segments are straight.
    /// </summary>
    public int smooth;

    public float smoothPower = 0.33f;

    /// <summary>
    /// How often a <see cref="ConnectionType.Thread"/> repeats the texture along its length. In the other types, each piece shows it once.
    /// </summary>
    public float tileY = 1;

    readonly List<Vector2> points = [];
    readonly List<Vector2> _smoothed = [];

    public float Thickness { get; set => Change(ref field, value); } = 1;
    public bool Loop { get; set => Change(ref field, value); }

    public void AddPoint(Vector2 point)
    {
        points.Add(point);
        SetDirty();
    }

    public void SetPoints(IEnumerable<Vector2> points)
    {
        Clear();
        this.points.AddRange(points);
    }

    public void ChangePoint(int index, Vector2 point)
    {
        points[index] = point;
        SetDirty();
    }

    public override void Clear()
    {
        points.Clear();
        SetDirty();
    }

    public float GetLength() => LengthOf(points);

    public override void FillMesh(MeshBuilder builder)
    {
        if (Thickness <= 0 || points.Count < 2)
            return;

        if (type == ConnectionType.Thread)
            FillThread(builder, smooth >= 2 && points.Count >= 3 ? Smoothed() : points);
        else
            FillPieces(builder);
        builder.Optimize(optimizeMesh);
    }

    static float LengthOf(List<Vector2> way)
    {
        var length = 0f;
        for (var i = 1; i < way.Count; i++)
            length += Vector2.Distance(way[i - 1], way[i]);
        return length;
    }

    static Vector2 Unit(Vector2 vector) => vector.Length() > 1e-5f ? Vector2.Normalize(vector) : Vector2.Zero;

    static Vector2 Left(Vector2 vector) => new(-vector.Y, vector.X);

    // Beyond its ends, an open line is continued in a straight line, so that the ends are cut at right angles.
    Vector2 PointAt(List<Vector2> way, int index) =>
        index < 0 ? (Loop ? way[^1] : 2 * way[0] - way[1])
        : index >= way.Count ? (Loop ? way[0] : 2 * way[^1] - way[^2])
        : way[index];

    void FillThread(MeshBuilder builder, List<Vector2> way)
    {
        var total = LengthOf(way) + (Loop ? Vector2.Distance(way[^1], way[0]) : 0);
        var travelled = 0f;
        for (var i = 0; i < way.Count + (Loop ? 1 : 0); i++)
        {
            var point = PointAt(way, i);
            travelled += i > 0 ? Vector2.Distance(way[i - 1], point) : 0;
            var along = total > 0 ? travelled / total * tileY : 0;
            var side = Mitre(way, i % way.Count) * Thickness / 2;

            builder.AddVert(point - side, Color, new Vector2(1, along));
            builder.AddVert(point + side, Color, new Vector2(0, along));
            if (i > 0)
                JoinLastPairs(builder);
        }
    }

    /// <summary>
    /// A vector across the line at a point. At a corner, the vector is longer than 1, so that the line has the same width everywhere.
    /// </summary>
    Vector2 Mitre(List<Vector2> way, int index)
    {
        var back = Unit(PointAt(way, index - 1) - way[index]);
        var ahead = Unit(PointAt(way, index + 1) - way[index]);
        var across = Left(back == Vector2.Zero ? -ahead : back);
        var bisector = Unit(Left(back - ahead));
        var share = Vector2.Dot(bisector, across);
        // Where the line turns back on itself, the vector would become endlessly long. There it keeps the length 1.
        return share > 0.01f ? bisector / share : across;
    }

    void FillPieces(MeshBuilder builder)
    {
        var isChain = type == ConnectionType.Chain;
        for (var i = isChain && Loop ? 0 : 1; i < points.Count; i += isChain ? 1 : 2)
        {
            var (from, to) = (PointAt(points, i - 1), points[i]);
            var side = Unit(Left(to - from)) * Thickness / 2;
            builder.AddVert(from + side, Color, new Vector2(0, 0));
            builder.AddVert(from - side, Color, new Vector2(1, 0));
            builder.AddVert(to + side, Color, new Vector2(0, 1));
            builder.AddVert(to - side, Color, new Vector2(1, 1));
            JoinLastPairs(builder);
        }
    }

    static void JoinLastPairs(MeshBuilder builder)
    {
        var first = builder.currentVertCount - 4;
        builder.AddQuad(first, first + 1, first + 2, first + 3, flip: true);
    }

    List<Vector2> Smoothed()
    {
        _smoothed.Clear();
        for (var i = 0; i < points.Count - 1; i++)
        {
            var (from, to) = (points[i], points[i + 1]);
            var reach = Vector2.Distance(from, to) * smoothPower;
            var (leave, arrive) = (from + Tangent(i) * reach, to - Tangent(i + 1) * reach);
            for (var part = 0; part < smooth; part++)
            {
                var t = part / (float)smooth;
                var u = 1 - t;
                _smoothed.Add(u * u * u * from + 3 * u * u * t * leave + 3 * u * t * t * arrive + t * t * t * to);
            }
        }
        _smoothed.Add(points[^1]);
        return _smoothed;
    }

    Vector2 Tangent(int index) => index == 0 || index == points.Count - 1
        ? Vector2.Zero
        : Unit(Unit(points[index + 1] - points[index]) - Unit(points[index - 1] - points[index]));
}
