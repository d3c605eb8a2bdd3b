namespace Zentro.Shapes;

/// <summary>Fills its rectangle with a shape between a circle (power 1) and a box (power 0).</summary>
public class ZSquircle2D : ColoredShape
{
    public MeshOptimization optimizeMesh;

    public float Power { get; set => Change(ref field, value); } = 0.5f;
    public int Details { get; set => Change(ref field, value); } = 32;

    public override void FillMesh(MeshBuilder builder)
    {
        var area = Rect.Area;
        if (area.Width <= 0 || area.Height <= 0)
            return;

        // The longer side gets the lower power, so that the corners stay round.
        var power = Vector2.Min(new Vector2(area.Height / area.Width, area.Width / area.Height), Vector2.One) * Power;
        builder.AddVert(area.Center, Color);
        for (var i = 0; i < Details; i++)
        {
            var (sin, cos) = float.SinCosPi(2f * i / Details);
            builder.AddVert(area.Center + new Vector2(Bend(cos, power.X), Bend(sin, power.Y)) * area.Size / 2, Color);
            builder.AddTriangle(0, i + 1, i == 0 ? Details : i);
        }
        builder.Optimize(optimizeMesh);
    }

    static float Bend(float value, float power) => MathF.Sign(value) * MathF.Pow(MathF.Abs(value), power);
}
