namespace Gemtide.Testing;

/// <summary>An object that the pointer can press or drag, and a pixel where nothing else covers it.</summary>
public sealed record Target(SceneObject Object, Vector2 Pixel)
{
    static readonly DrawOrder Order = new();

    public string Path { get; } = Object.Transform.Path.Replace("(Clone)", "");

    /// <summary>The objects that can be pressed or dragged at the moment, the frontmost first.</summary>
    public static List<Target> All(Random random)
    {
        List<Target> found = [];
        List<Rect> inFront = [];
        var camera = Camera.Main!;
        var entries = Order.Build(camera);
        for (var i = entries.Length - 1; i >= 0; i--)
        {
            if (entries[i] is not { PassesTaps: false, Renderer: Graphic { TakesTaps: true } graphic })
                continue;

            var world = graphic.Rect.WorldArea;
            var area = Rect.Between(camera.WorldToScreen(world.Min.XYZ), camera.WorldToScreen(world.Max.XYZ))
                .Intersect(Order.Masks[entries[i].Mask].Area);
            if (area.Size.X < 1 || area.Size.Y < 1)
                continue;

            if (OwnerOf(graphic) is { } owner && !found.Exists(target => target.Object == owner) && FreePixelIn(area) is { } pixel)
                found.Add(new Target(owner, pixel));
            if (area.Size == Screen.Size)
                break;
            inFront.Add(area);
        }
        return found;

        Vector2? FreePixelIn(Rect area)
        {
            for (var tries = 0; tries < 8; tries++)
            {
                var pixel = area.Min + area.Size * (new Vector2(0.05f) + 0.9f * new Vector2(random.NextSingle(), random.NextSingle()));
                if (!inFront.Exists(other => other.Contains(pixel)))
                    return pixel;
            }
            return null;
        }
    }

    /// <summary>The interface object that would get a tap on this pixel, or null if the tap would reach the board.</summary>
    public static SceneObject? Covering(Vector2 pixel) => Pointer.HitAt(pixel)?.Object;

    static SceneObject? OwnerOf(Graphic graphic)
    {
        for (var at = graphic.Transform; at is not null; at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component is IPressable or IDrag && component.IsRunning)
                    return at.Object;
        return null;
    }
}
