using System.Runtime.InteropServices;

namespace Zentro.Shapes;

/// <summary>Colours the corners of a graphic's mesh by their positions.</summary>
public abstract class GradientModifier : MeshModifier
{
    /// <summary>Whether the gradient is multiplied by the graphic's own colours instead of replacing them.</summary>
    public bool multiply;

    public sealed override void Modify(List<UiVertex> corners)
    {
        var detector = new BoundDetector2D();
        foreach (var corner in corners)
            detector.Set(corner.Position);
        if (corners.Count > 0)
            Recolor(CollectionsMarshal.AsSpan(corners), detector.GetBound());
    }

    protected abstract void Recolor(Span<UiVertex> corners, Rect bounds);

    protected void Paint(ref UiVertex corner, Color color) => corner.Color = multiply ? color * corner.Color : color;
}

public sealed class UIGradient : GradientModifier
{
    public enum Type { Linear, Radial }

    public Type GradientType;
    public Gradient gradient = new();
    public Vector2 offset;
    public float angle;
    public float scale = 1;

    protected override void Recolor(Span<UiVertex> corners, Rect bounds)
    {
        if (GradientType == Type.Linear)
            RecolorAlong(corners, Vector2.FromDirection(angle) * MathF.Sign(scale));
        else
            RecolorAround(corners, bounds.Center);
    }

    // A linear gradient always spans the whole mesh, so the fields offset and scale can't shift or stretch it.
    void RecolorAlong(Span<UiVertex> corners, Vector2 direction)
    {
        var (min, max) = (float.MaxValue, float.MinValue);
        foreach (var corner in corners)
            (min, max) = (MathF.Min(min, direction.Dot(corner.Position)), MathF.Max(max, direction.Dot(corner.Position)));
        foreach (ref var corner in corners)
            Paint(ref corner, gradient.Evaluate(max > min ? (direction.Dot(corner.Position) - min) / (max - min) : 0));
    }

    void RecolorAround(Span<UiVertex> corners, Vector2 centre)
    {
        var radius = 0f;
        foreach (var corner in corners)
            radius = MathF.Max(radius, Vector2.Distance(corner.Position, centre));

        var reach = radius * MathF.Abs(scale);
        foreach (ref var corner in corners)
            Paint(ref corner, gradient.Evaluate(reach > 0 ? MathF.Min(Vector2.Distance(corner.Position, centre + offset) / reach, 1) : 1));
    }
}

/// <summary>A gradient of two colours, from top to bottom or from left to right.</summary>
public sealed class UIGradientLegacy : GradientModifier
{
    public enum Type { Vertical, Horizontal }

    public Type GradientType;

    /// <summary>How far the gradient is shifted toward its end, as a share of the graphic's width or height.</summary>
    public float Offset;

    public Color StartColor = Color.White;
    public Color EndColor = Color.Black;

    public void SetStartColor(Color color) => StartColor = color;

    public void SetEndColor(Color color) => EndColor = color;

    protected override void Recolor(Span<UiVertex> corners, Rect bounds)
    {
        foreach (ref var corner in corners)
        {
            var place = (corner.Position - bounds.Min) / Vector2.Max(bounds.Size, new Vector2(float.Epsilon));
            var along = GradientType == Type.Vertical ? 1 - place.Y : place.X;
            Paint(ref corner, Color.Lerp(StartColor, EndColor, (along - Offset).Clamp01()));
        }
    }
}
