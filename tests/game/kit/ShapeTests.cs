/*
 * Checks the meshes and colours that shape components produce, mostly by measuring area. A test
 * sets up a shape on a scene object, and AreaOf steps the host and adds up the triangles of the
 * resulting mesh. Expected areas follow from simple geometry on the shared square of Corners,
 * which has sides of 2 and an area of 4. The welding test works on a MeshBuilder directly, without
 * a scene object.
 */
using Zentro;
using Zentro.Shapes;

namespace Gemtide.Game.Tests.Kit;

public sealed class ShapeTests : IDisposable
{
    static readonly Vector2[] Corners = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];

    readonly TestHost _host = new();

    /// <summary>
    /// Field initialisers run before this body, so the host exists when the camera is created.
    /// </summary>
    public ShapeTests() => new SceneObject("camera").Add<Camera>();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(0.0004f, 4 + 4 * 4)]
    [InlineData(0.0006f, 5 + 6 * 4)]
    public void Only_edges_that_stay_open_after_welding_get_a_fringe(float gap, int vertices)
    {
        var builder = new MeshBuilder { PointSize = 0.5f };
        foreach (var corner in new[] { Corners[0], Corners[1], Corners[2], Corners[0] + new Vector2(gap, 0), Corners[2], Corners[3] })
            builder.AddVert(corner, Color.White);
        builder.AddTriangle(0, 1, 2);
        builder.AddTriangle(3, 4, 5);
        builder.Optimize(MeshOptimization.OptimizeVertices | MeshOptimization.Antialising);

        // A gap of 0.0004 is welded: 4 vertices remain, the diagonal is shared, and 4 open edges
        // add 4 vertices each, making 20. A gap of 0.0006 is not: 5 vertices remain, the diagonal
        // splits into two open edges, and 5 + 6 * 4 makes 29.
        Assert.Equal(vertices, builder.currentVertCount);
        Assert.Equal(1.5f, builder.vertices.Where(vertex => vertex.color.A == 0).Max(vertex => vertex.position.X), 0.001);
    }

    // The line is 0.5 thick, and runs along three sides of a square, in a loop along all four, or as bricks along two. Each side is 2 long.
    [Theory]
    [InlineData(ZLine2D.ConnectionType.Thread, false, 3)]
    [InlineData(ZLine2D.ConnectionType.Thread, true, 4)]
    [InlineData(ZLine2D.ConnectionType.Chain, true, 4)]
    [InlineData(ZLine2D.ConnectionType.Brick, false, 2)]
    public void A_line_keeps_its_thickness_round_corners(ZLine2D.ConnectionType type, bool loop, float area)
    {
        var line = new SceneObject("line").Add<ZLine2D>();
        (line.type, line.Loop, line.Thickness) = (type, loop, 0.5f);
        line.SetPoints(Corners);

        // Area is length times thickness: 6 * 0.5 = 3 for three sides, 8 * 0.5 = 4 for the loop
        // and 4 * 0.5 = 2 for two bricks. An overlap at a corner would count twice, and a gap
        // would be missing.
        Assert.Equal(area, AreaOf(line), 0.001);
    }

    [Theory]
    [InlineData(Mesh2D.Scaling.AsIs, null, 4)]
    [InlineData(Mesh2D.Scaling.Stretch, null, 32)]
    [InlineData(Mesh2D.Scaling.FitInside, null, 16)]
    [InlineData(Mesh2D.Scaling.FitOutside, null, 64)]
    [InlineData(Mesh2D.Scaling.Stretch, typeof(OutlineMeshEffect), 32 + 48)]
    [InlineData(Mesh2D.Scaling.Stretch, typeof(ShadowMeshEffect), 32 + 60)]
    [InlineData(Mesh2D.Scaling.Stretch, typeof(ExtrudeMeshEffect), 32 + 8)]
    public void A_mesh_is_fitted_into_its_rectangle_and_decorated(Mesh2D.Scaling scaling, Type? effectType, float area)
    {
        var shape = new SceneObject("shape").Add<Mesh2D>();
        // The 2 by 2 mesh becomes 8 by 4 when stretched, 4 by 4 when it must fit inside and 8 by 8
        // when it must cover.
        shape.Rect.Size = new Vector2(8, 4);
        shape.scalingMode = scaling;
        shape.options = Mesh2D.Options.DynimicBorderDirections;
        shape.transformMode = Mesh2D.TransformMode.FlipVertical;
        shape.meshAsset = new MeshAsset { vertices = Corners, triangles = [0, 1, 2, 0, 2, 3], borders = [new() { points = [0, 1, 2, 3] }] };
        // The settings below reach the effect only if it has the matching type. A shadow of size 1
        // adds a 10 by 6 rectangle, and the extrusion adds 8 by 1.
        var effect = effectType is null ? null : shape.Object.Add(effectType);
        (effect as ShadowMeshEffect)?.size = 1;
        (effect as ExtrudeMeshEffect)?.offset = new Vector2(0, -1);

        Assert.Equal(area, AreaOf(shape), 0.001);
    }

    [Theory]
    [InlineData(4, 16)]
    [InlineData(400, 8 * Math.PI)]
    public void A_squircle_of_full_power_is_round(int details, double area)
    {
        var shape = new SceneObject("shape").Add<ZSquircle2D>();
        // The side is the root of 32, so the radius squared is 8 and the circle's area 8π. Four
        // details give the inscribed square, with area 32 / 2 = 16.
        shape.Rect.Size = new Vector2(MathF.Sqrt(32));
        (shape.Power, shape.Details) = (1, details);

        Assert.Equal(area, AreaOf(shape), 0.01);
    }

    [Theory]
    [InlineData(RepaintColor.Type.RGB, "#0080FF66")]
    [InlineData(RepaintColor.Type.RGBA, "#0080FF99")]
    [InlineData(RepaintColor.Type.Red | RepaintColor.Type.Hue | RepaintColor.Type.Alpha, "#00333399")]
    [InlineData(RepaintColor.Type.Hue, "#334D6666")]
    [InlineData(RepaintColor.Type.Overlay, "#0033667A")]
    public void Repainting_mixes_colours_by_its_type_and_gives_the_same_result_when_repeated(RepaintColor.Type type, string expected)
    {
        var shape = new SceneObject("shape").Add<ZSquircle2D>();
        shape.Color = Color.Parse("#66333366");
        shape.Object.Add<RepaintTargetRepaint>().type = type;

        shape.Object.Repaint(Color.Parse("#0080FF99"));
        // The second call must not build on the first result. Overlay doubles the product of both
        // colours here, so blue goes from 33 to 66, and repeating it on 66 would give CC.
        shape.Object.Repaint(Color.Parse("#0080FF99"));
        Assert.Equal(expected, shape.Color.ToString());
    }

    [Fact]
    public void A_trail_keeps_its_length_round_a_corner_and_is_rebuilt_without_allocating()
    {
        var line = new SceneObject("line").Add<ZLine2D>();
        line.Object.Add<LineTrail>().maxDistance = 1.5f;
        // The path is 4 long. A trail of 1.5 keeps the last leg of 1 and 0.5 before the corner.
        foreach (var place in new[] { Vector2.Zero, new Vector2(3, 0), new Vector2(3, 1) })
        {
            line.Transform.Position = place.XYZ;
            _host.Step();
        }

        Assert.Equal(0, TestHost.Garbage(line.RebuildImmediate));
        Assert.Equal(1.5f, line.GetLength(), 0.001);
    }

    float AreaOf(Shape2DBehaviour shape)
    {
        _host.Step();
        var mesh = shape.Get<MeshRenderer>()!.Mesh!;
        // The cross product's length has no sign, so flipped triangles count as positive and
        // overlapping ones count twice.
        return mesh.Triangles.Select(index => mesh.Points[index])
            .Chunk(3).Sum(at => Vector3.Cross(at[1] - at[0], at[2] - at[0]).Length() / 2);
    }
}
