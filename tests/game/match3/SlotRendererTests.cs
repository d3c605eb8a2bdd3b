/*
 * Draws cells as text, lets SlotRenderer build their mesh, and compares the summed triangle area
 * with one computed from cells, open edges and corners.
 */
using Zentro;
using Zentro.Shapes;
using ZMatchThree.Core;

namespace Gemtide.Game.Tests.Match3;

public sealed class SlotRendererTests
{
    // A rounded corner takes (1 - π/4) r² from the area when convex and adds as much when concave.
    [Theory]
    [InlineData("#", 0, 0.1f, 0.1f, 4, 0)]
    [InlineData("###", 0.05f, 0, 0, 4, 0)]
    [InlineData("#. ##", 0.05f, 0.2f, 0.1f, 5, 1)]
    [InlineData("#. ##", 0, 0, 0.2f, 5, 1)]
    [InlineData("#. ##", 0, 0.2f, 0, 5, 1)]
    [InlineData(".# #.", 0.1f, 0.1f, 0.1f, 8, 0)]
    [InlineData(".#.. #### #.## ####", 0.03f, 0.15f, 0.12f, 6, 6)]
    public void The_mesh_covers_the_rounded_outline_once(string picture, float offset, float outer, float inner, int convex, int concave)
    {
        using var host = new TestHost();
        // Rows are reversed so that the picture's bottom row gets y = 0.
        var cells = picture.Split(' ').Reverse()
            .SelectMany((row, y) => row.Index().Where(cell => cell.Item == '#').Select(cell => new int2(cell.Index, y))).ToArray();
        var shape = new SceneObject("shape").Add<SlotRenderer>();
        (shape.Offset, shape.OuterCornerRadius, shape.InnerCornerRadius) = (offset, outer, inner);
        shape.OuterCornerDetails = shape.InnerCornerDetails = 60;
        // The first cell is passed twice, but the expected area counts it once.
        shape.Rebuild([.. cells, cells[0]]);

        var mesh = new MeshBuilder();
        shape.FillMesh(mesh);

        var openEdges = cells.Sum(cell => Sides.straight.Count(side => !cells.Contains(cell + side)));
        // The strips cut from open edges overlap at convex corners and leave a square uncut at
        // concave ones. "###" with offset 0.05 gives 1.47 - 0.28 + 0.01 = 1.2, which is 2 × 0.6.
        var expected = cells.Length * 0.49f - openEdges * 0.7f * offset + (convex - concave) * offset * offset
            + (1 - MathF.PI / 4) * (concave * inner * inner - convex * outer * outer);
        var clockwiseAreas = mesh.triangles.ConvertAll(triangle =>
        {
            var origin = mesh.vertices[triangle.idx0].position;
            return Vector2.Cross(mesh.vertices[triangle.idx2].position - origin, mesh.vertices[triangle.idx1].position - origin) / 2;
        });
        // Without this check, a flipped triangle's negative area could cancel an overlap in the
        // sum.
        Assert.All(clockwiseAreas, area => Assert.True(area > -1e-6f));
        Assert.Equal(expected, clockwiseAreas.Sum(), 1e-4f);
    }
}
