/*
 * Turns a mesh into fans for the painter, one triangle at a time. Draw builds three corners from
 * the mesh's lists, CutToSprite clips them to the sprite's 0 to 1 square, and Painter.Fan places
 * and tints what is left. A triangle wholly outside ends with no corners, which Fan ignores.
 */
namespace Gemtide.Engine;

/// <summary>
/// Paints meshes. Unless the texture repeats, each triangle is cut at the edge of its sprite, so that it doesn't show other sprites on the
/// same texture.
/// </summary>
static class MeshPainter
{
    public static void Draw(Painter painter, Mesh mesh, Material material, Sprite? picture)
    {
        if (picture is { IsDrawable: false })
            return;

        // Each of the four cuts adds at most one corner to the triangle's three, so 7 is the
        // maximum.
        Span<Corner> polygon = stackalloc Corner[8];
        Span<Corner> spare = stackalloc Corner[8];
        for (var first = 0; first + 2 < mesh.Triangles.Count; first += 3)
        {
            for (var i = 0; i < 3; i++)
                polygon[i] = CornerOf(mesh, mesh.Triangles[first + i], material);

            var index = mesh.Triangles[first];
            // The triangle's first point alone decides for all three.
            var sprite = index < mesh.Uv2.Count && mesh.Uv2[index] == Mesh.PlainColor ? null : picture;
            var count = sprite is { Texture.Repeats: false } ? CutToSprite(polygon, spare) : 3;
            painter.Fan(sprite ?? Sprite.Plain, polygon[..count]);
        }
    }

    static Corner CornerOf(Mesh mesh, int index, Material material)
    {
        var uv = index < mesh.Uv.Count ? mesh.Uv[index] : default;
        if (material.Mirrored)
            uv.X = 1 - uv.X;
        var color = index < mesh.Colors.Count ? (Color)mesh.Colors[index] : Color.White;
        return new Corner(mesh.Points[index].XY, uv * material.Scale + material.Offset, color);
    }

    static int CutToSprite(Span<Corner> polygon, Span<Corner> spare)
    {
        // Each cut reads one buffer and fills the other, so after four the result is back in
        // polygon, where Draw expects it.
        var count = Cut(polygon[..3], spare, Vector2.UnitX, 0);
        count = Cut(spare[..count], polygon, -Vector2.UnitX, 1);
        count = Cut(polygon[..count], spare, Vector2.UnitY, 0);
        return Cut(spare[..count], polygon, -Vector2.UnitY, 1);
    }

    static int Cut(ReadOnlySpan<Corner> polygon, Span<Corner> kept, Vector2 inwards, float offset)
    {
        var count = 0;
        for (var i = 0; i < polygon.Length; i++)
        {
            var (a, b) = (polygon[i], polygon[(i + 1) % polygon.Length]);
            var (depthA, depthB) = (Vector2.Dot(a.Uv, inwards) + offset, Vector2.Dot(b.Uv, inwards) + offset);
            if (depthA >= 0)
                kept[count++] = a;
            if (depthA >= 0 == depthB >= 0)
                continue;

            // The depths lie on different sides of 0, so the divisor can't be 0. For the edge at
            // 1, U values 0.5 and 1.5 give depths 0.5 and -0.5, so t is 0.5 and the new corner has
            // U 1.
            var t = depthA / (depthA - depthB);
            kept[count++] = new Corner(Vector2.Lerp(a.Point, b.Point, t), Vector2.Lerp(a.Uv, b.Uv, t), Color.Lerp(a.Color, b.Color, t));
        }
        return count;
    }
}
