/*
 * Gathers a shape's vertices and triangles in lists until Build copies them to a Mesh. Shapes add
 * vertices first and refer to them by index, so they read currentVertCount before they add a part.
 * Optimize and GenerateUV change the lists in place and must run before Build to have an effect on
 * the mesh. Clear empties the lists for the next shape but keeps PointSize.
 */
namespace Zentro.Shapes;

[Flags]
public enum MeshOptimization
{
    OptimizeVertices = 2,
    Antialising = 4,
}

public enum UVGenerator
{
    /// <summary>
    /// Leaves the coordinates that were given to AddVert.
    /// </summary>
    None,
    Zero,
    Stretch,
}

/// <summary>
/// Collects the vertices and triangles of a flat shape. It can merge vertices at the same place, soften the edges and generate texture
/// coordinates.
/// </summary>
public sealed class MeshBuilder
{
    public record struct Vertex(Vector2 position, Color32 color, Vector2 uv0, Vector2 uv1);

    public readonly record struct Triangle(int idx0, int idx1, int idx2)
    {
        public bool IsEmpty() => idx0 == idx1 || idx1 == idx2 || idx0 == idx2;
    }

    /// <summary>
    /// Positions are rounded to 1/1000 of a unit. 0.0012 and 0.0014 both fall in cell 1 and are
    /// merged; 0.0014 and 0.0016 fall in cells 1 and 2 and stay apart.
    /// </summary>
    const float WeldGrid = 1000;

    public readonly List<Vertex> vertices = [];
    public readonly List<Triangle> triangles = [];

    // These collections are used again for each build, because an animated shape is rebuilt in every frame.
    readonly Dictionary<(int X, int Y), int> _welded = [];
    /// <summary>
    /// The new index of each vertex, by its old index.
    /// </summary>
    readonly List<int> _newIndices = [];
    /// <summary>
    /// Edges by their two indices in ascending order, so that both directions of an edge share one
    /// entry. A and B keep the direction of the triangle that was counted last.
    /// </summary>
    readonly Dictionary<(int Low, int High), (int A, int B, int Opposite, bool IsOuter)> edges = [];

    public int currentVertCount => vertices.Count;

    /// <summary>The size of one pixel of the screen, in the shape's units.</summary>
    public float PointSize { get; set; }

    public void AddVert(Vector2 position, Color32 color, Vector2 uv0 = default, Vector2 uv1 = default) =>
        vertices.Add(new Vertex(position, color, uv0, uv1));

    /// <summary>
    /// Swapping the last two indices reverses the winding, which mirrored shapes need to face the
    /// same way as others.
    /// </summary>
    public void AddTriangle(int idx0, int idx1, int idx2, bool flip = false) =>
        triangles.Add(flip ? new Triangle(idx0, idx2, idx1) : new Triangle(idx0, idx1, idx2));

    /// <summary>Fills the area between the edge from a to b and the edge from c to d. Both must run in the same direction.</summary>
    public void AddQuad(int a, int b, int c, int d, bool flip = false)
    {
        AddTriangle(a, b, c, flip);
        AddTriangle(b, d, c, flip);
    }

    public void Clear()
    {
        vertices.Clear();
        triangles.Clear();
    }

    public void Build(Mesh mesh)
    {
        mesh.Clear();
        foreach (var vertex in vertices)
            mesh.AddPoint(vertex.position.XYZ, vertex.color, vertex.uv0, vertex.uv1);
        foreach (var (a, b, c) in triangles)
            mesh.AddTriangle(a, b, c);
    }

    public void Optimize(MeshOptimization flags)
    {
        // Welding must come first, because AddFringe recognises inner edges by shared indices. Two
        // triangles with separate vertices along a common edge would get a soft edge in the middle
        // of the shape.
        if ((flags & MeshOptimization.OptimizeVertices) != 0)
            Weld();
        if ((flags & MeshOptimization.Antialising) != 0)
            AddFringe();
    }

    public void GenerateUV(UVGenerator generator)
    {
        if (generator == UVGenerator.Zero)
            GenerateUV(static (_, _) => Vector2.Zero);
        else if (generator == UVGenerator.Stretch)
            GenerateUV(static (bounds, position) => (position - bounds.Min) / bounds.Size);
    }

    /// <summary>
    /// Replaces uv0 of all vertices and leaves uv1 as it is. The bounds are those of everything
    /// added so far.
    /// </summary>
    public void GenerateUV(Func<Rect, Vector2, Vector2> uvOfPositionInBounds)
    {
        var detector = new BoundDetector2D();
        foreach (var vertex in vertices)
            detector.Set(vertex.position);

        var bounds = detector.GetBound();
        for (var i = 0; i < vertices.Count; i++)
            vertices[i] = vertices[i] with { uv0 = uvOfPositionInBounds(bounds, vertices[i].position) };
    }

    void Weld()
    {
        _welded.Clear();
        _newIndices.Clear();
        for (var i = 0; i < vertices.Count; i++)
        {
            var cell = Vector2.Round(vertices[i].position * WeldGrid);
            var key = ((int)cell.X, (int)cell.Y);
            // A new cell gets the next free index. Cells A, B, A, C give the indices 0, 1, 0, 2.
            _welded.TryAdd(key, _welded.Count);
            _newIndices.Add(_welded[key]);
            // The new index is never above i, so no unread vertex is overwritten. The last vertex
            // in a cell wins, with its colour and texture coordinates.
            vertices[_welded[key]] = vertices[i];
        }
        vertices.RemoveRange(_welded.Count, vertices.Count - _welded.Count);

        for (var i = 0; i < triangles.Count; i++)
            triangles[i] = new Triangle(_newIndices[triangles[i].idx0], _newIndices[triangles[i].idx1], _newIndices[triangles[i].idx2]);
        // A triangle that has lost a corner by merging has no area, and its edges would confuse
        // the count in AddFringe.
        triangles.RemoveAll(static triangle => triangle.IsEmpty());
    }

    void AddFringe()
    {
        edges.Clear();
        foreach (var (a, b, c) in triangles)
        {
            CountEdge(a, b, c);
            CountEdge(b, c, a);
            CountEdge(c, a, b);
        }

        // Runs only after all edges are counted, since a later triangle can still turn an outer
        // edge into an inner one. It also adds triangles, which the loop above couldn't allow
        // while it enumerates them.
        foreach (var edge in edges.Values)
        {
            if (!edge.IsOuter)
                continue;

            var (a, b, first) = (vertices[edge.A], vertices[edge.B], vertices.Count);
            // Points from the triangle's third corner to the edge, and so selects the
            // perpendicular that leads out of the shape.
            var away = a.position - vertices[edge.Opposite].position;
            var outward = (b.position - a.position).Perpendicular(up: away).WithMagnitude(PointSize);
            vertices.Add(a);
            vertices.Add(b);
            vertices.Add(a with { position = a.position + outward, color = a.color with { A = 0 } });
            vertices.Add(b with { position = b.position + outward, color = b.color with { A = 0 } });
            AddQuad(first, first + 1, first + 2, first + 3);
        }
    }

    void CountEdge(int a, int b, int opposite)
    {
        var key = (Math.Min(a, b), Math.Max(a, b));
        // ContainsKey is read before the entry is written, so an edge is outer only if it's
        // counted once. Triangles (0, 1, 2) and (0, 2, 3) both count the key (0, 2), which makes
        // it an inner edge.
        edges[key] = (a, b, opposite, IsOuter: !edges.ContainsKey(key));
    }
}
