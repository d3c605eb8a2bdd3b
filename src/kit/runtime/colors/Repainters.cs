/*
 * Connects the colour mixing of RepaintColor to the components that hold a colour. SetColor calls
 * TransformColor, which reads the present or remembered colour through GetColor, and then writes
 * the result back. If the component is missing, reading gives Color.Clear and writing does
 * nothing.
 */
namespace Zentro;

public sealed class GraphicUIColorRepaint : RepaintColor
{
    Graphic? graphic;

    /// <summary>
    /// Without a graphic the right side isn't evaluated, so Color.Clear isn't remembered as the
    /// original.
    /// </summary>
    public override void SetColor(Color color) => Cached(ref graphic)?.Color = TransformColor(color);

    public override Color GetColor() => Cached(ref graphic)?.Color ?? Color.Clear;
}

public sealed class SpriteColorRepaint : RepaintColor
{
    public override void SetColor(Color color) => spriteRenderer?.Color = TransformColor(color);

    public override Color GetColor() => spriteRenderer?.Color ?? Color.Clear;
}

public sealed class ParticlesColorRepaint : RepaintColor
{
    public override void SetColor(Color color) => particleSystem?.Color = TransformColor(color);

    public override Color GetColor() => particleSystem?.Color ?? Color.Clear;
}

public sealed class TrailColorRepaint : RepaintColor
{
    Trail? trailRenderer;
    ColorRange? remembered;

    public override void SetColor(Color color)
    {
        if (Cached(ref trailRenderer) is not { } trail)
            return;

        var present = new ColorRange(trail.StartColor, trail.EndColor);
        // The base class remembers one colour, but a trail has two, so the pair is kept here. It
        // must be taken before the first write, or overlays would build on their own result.
        var original = rememberOriginalColor ? remembered ??= present : present;
        trail.StartColor = TransformColor(original.start, color);
        trail.EndColor = TransformColor(original.end, color);
    }

    public override Color GetColor() => Color.Clear;
}

public sealed class RepaintTargetRepaint : RepaintColor
{
    IRepaintTargetBase? target;

    IRepaintTargetBase? Target => target ??= Object.Get<IRepaintTargetBase>();

    public override void SetColor(Color color)
    {
        if (Target is IRepaintTarget fine)
            fine.Color = TransformColor(color);
        else if (Target is IRepaint32Target coarse)
            coarse.Color = TransformColor(color);
    }

    public override Color GetColor() => Target switch
    {
        IRepaintTarget fine => fine.Color,
        IRepaint32Target coarse => (Color)coarse.Color,
        _ => Color.Clear,
    };
}
