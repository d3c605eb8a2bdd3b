namespace Gemtide.Engine;

/// <summary>Draws a ribbon along the way that its object has just moved.</summary>
public sealed class Trail : Renderer
{
    readonly List<(Vector2 Point, double At)> _way = [];

    public float Seconds { get; set; } = 0.2f;

    /// <summary>The width at the object, in the object's own units. The ribbon gets narrower towards its end.</summary>
    public float Width { get; set; } = 0.2f;

    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White.WithAlpha(0);

    /// <summary>The picture on the ribbon. The picture's right side is at the object, its left side at the ribbon's end.</summary>
    public Sprite? Sprite { get; set; }

    public void Clear() => _way.Clear();

    protected override void OnDisabled() => Clear();

    /// <summary>Also stores the object's position: by now, everything that moves the object in this frame has run.</summary>
    internal override void Draw(Painter painter)
    {
        var head = Transform.Position.XY;
        if (_way.Count == 0 || _way[^1].Point != head)
            _way.Add((head, Time.Exact));
        while (_way.Count > 1 && Time.Exact - _way[1].At > Seconds)
            _way.RemoveAt(0);

        painter.UseWorldSpace();
        for (var i = 1; i < _way.Count; i++)
        {
            var (tail, front) = (Edge(i - 1), Edge(i));
            painter.Fan(Sprite is { IsDrawable: true } ? Sprite : Sprite.Plain, [tail.Left, front.Left, front.Right, tail.Right]);
        }
    }

    (Corner Left, Corner Right) Edge(int index)
    {
        var (point, at) = _way[index];
        var freshness = Math.Clamp(1 - (float)(Time.Exact - at) / Seconds, 0, 1);
        var heading = _way[Math.Min(index + 1, _way.Count - 1)].Point - _way[Math.Max(index - 1, 0)].Point;
        var side = Vector2.FromDirection(heading.Direction + 90) * (Width * Math.Abs(Transform.WorldScale.Y) * freshness / 2);
        var color = Color.Lerp(EndColor, StartColor, freshness);
        return (new Corner(point + side, new Vector2(freshness, 1), color), new Corner(point - side, new Vector2(freshness, 0), color));
    }
}
