using System.Runtime.InteropServices;

namespace Gemtide.Engine;

[StructLayout(LayoutKind.Sequential)]
readonly record struct Vertex(Vector2 Pixel, uint Color, Vector2 Uv);

/// <param name="Uv">The position on the sprite: 0 to 1, y up.</param>
readonly record struct Corner(Vector2 Point, Vector2 Uv, Color Color);

/// <summary>
/// How triangles are drawn: in colour, in white, or as an invisible shape to which later triangles are cut. Blank removes all these shapes.
/// </summary>
enum Ink { Color, White, Cut, Blank }

/// <summary>Triangles that the graphics card can draw in one call.</summary>
/// <param name="Depth">If above 0, the batch shows only where this number of Ink.Cut shapes lie on top of each other.</param>
record struct Batch(Texture Texture, Rect Mask, Ink Ink, int Depth, int FirstVertex, int FirstIndex, int Vertices = 0, int Indices = 0);

/// <summary>
/// Turns the scene into batches of triangles, without using the graphics card. Colours are premultiplied. Those of additive pictures have
/// an alpha of 0, so that such pictures can share a batch with others.
/// </summary>
sealed partial class Painter
{
    readonly DrawOrder _order = new();
    Vertex[] _vertices = new Vertex[16384];
    short[] _indices = new short[24576];
    Batch _open;
    Rect _mask;
    Matrix3x2 _view;
    Matrix3x2 _toScreen;
    Color _tint;
    bool _additive;
    Ink _ink;
    int _shape = -1;
    int _depth;

    public List<Batch> Batches { get; } = [];
    public Vertex[] Vertices => _vertices;
    public short[] Indices => _indices;
    public Color Background { get; private set; }

    /// <summary>The size of one unit of the current renderer, in pixels.</summary>
    public float PixelsPerUnit => MathF.Sqrt(_toScreen.M21 * _toScreen.M21 + _toScreen.M22 * _toScreen.M22);

    public void PaintScene() => PaintScene(Camera.Main);

    public void PaintScene(Camera? camera)
    {
        Batches.Clear();
        (_open, _shape, _depth) = (default, -1, 0);
        if (camera is null)
            return;

        Background = camera.Background;
        _view = camera.WorldToScreenMatrix;
        foreach (ref readonly var entry in _order.Build(camera))
        {
            var renderer = entry.Renderer;
            _tint = Saturated(renderer.Color * renderer.Material.Tint);
            _tint.A *= entry.Alpha;
            if (_tint.A <= 0)
                continue;

            var mask = _order.Masks[entry.Mask];
            CutTo(mask.Shape);
            _mask = mask.Area;
            _toScreen = renderer.Transform.WorldPlane * _view;
            _additive = renderer.Additive || renderer.Material.Additive;
            if (entry.Mask > 0 && renderer is Image or Label && IsFarOutsideMask(renderer.Rect.Area))
                continue;

            if (MeshModifier.AppliesTo(renderer))
                Guarded.Run((entry, painter: this), static call => call.painter.DrawModified(call.entry.Renderer, call.entry.Alpha));
            else
                Guarded.Run((renderer, painter: this), static call => call.renderer.Draw(call.painter));
        }
        Close();
    }

    public void PaintSpecks()
    {
        (_toScreen, _tint, _mask) = (Matrix3x2.Identity, Color.White, new Rect(0, 0, 8, 8));
        Quad(Sprite.Plain, _mask);
        Silhouette(Sprite.Plain, _mask, alpha: 1);
        Close();
    }

    /// <summary>Whether any part of this area of the current renderer is visible.</summary>
    public bool Shows(Rect area) => DistanceToMask(area) < -0.5f;

    /// <summary>From now on, the current renderer's points are positions in the world.</summary>
    public void UseWorldSpace() => _toScreen = _view;

    /// <summary>Multiplies the current renderer's colour with this one.</summary>
    public void Tint(Color color) => _tint *= Saturated(color);

    public void Quad(Sprite sprite, Rect area) => Quad(sprite.Texture, sprite.Region, area, _toScreen, Pack(_tint, _additive));

    public void Quad(Sprite sprite, Rect area, Color color, in Matrix3x2 placement) =>
        Quad(sprite.Texture, sprite.Region, area, placement * _toScreen, Pack(_tint * Saturated(color), _additive));

    /// <summary>Draws with the renderer's alpha, but without its colour, because texts colour their letters themselves.</summary>
    public void Untinted(Sprite sprite, Rect area, Color color, in Matrix3x2 placement) =>
        Quad(sprite.Texture, sprite.Region, area, placement * _toScreen, Pack(Saturated(color.WithAlpha(color.A * _tint.A)), _additive));

    /// <summary>Draws the sprite's shape in plain white.</summary>
    public void Silhouette(Sprite sprite, Rect area, float alpha)
    {
        _ink = Ink.White;
        Quad(sprite.Texture, sprite.Region, area, _toScreen, Pack(Color.White.WithAlpha(_tint.A * alpha), additive: false));
        _ink = Ink.Color;
    }

    /// <summary>Stretches a sprite but keeps its borders, which shrink only if the area is too small for them.</summary>
    public void Sliced(Sprite sprite, Rect area, float unit)
    {
        var borders = sprite.Borders;
        var fit = Vector2.Min(new Vector2(unit), area.Size / Vector2.Max(borders.Total, Vector2.One));
        var (size, region, color) = (sprite.Size, sprite.Region, Pack(_tint, _additive));
        ReadOnlySpan<float> xs = [area.X, area.X + borders.Left * fit.X, area.XMax - borders.Right * fit.X, area.XMax];
        ReadOnlySpan<float> ys = [area.YMax, area.YMax - borders.Top * fit.Y, area.Y + borders.Bottom * fit.Y, area.Y];
        ReadOnlySpan<float> us = [0, borders.Left / size.X, 1 - borders.Right / size.X, 1];
        ReadOnlySpan<float> vs = [0, borders.Top / size.Y, 1 - borders.Bottom / size.Y, 1];

        Reserve(sprite.Texture, 16, 54);
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                var corner = row * 4 + column;
                Triangle(corner, corner + 1, corner + 5);
                Triangle(corner, corner + 5, corner + 4);
            }
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
                Add(Vector2.Transform(new Vector2(xs[column], ys[row]), _toScreen), color,
                    region.Min + new Vector2(us[column], vs[row]) * region.Size);
    }

    public void Fan(Sprite sprite, ReadOnlySpan<Corner> corners)
    {
        if (corners.Length < 3)
            return;
        Reserve(sprite.Texture, corners.Length, corners.Length * 3);
        for (var i = 2; i < corners.Length; i++)
            Triangle(0, i - 1, i);
        foreach (var corner in corners)
            Add(Vector2.Transform(corner.Point, _toScreen), Pack(_tint * Saturated(corner.Color), _additive), sprite.ToTexture(corner.Uv));
    }

    // Draws the shape into the stencil buffer, after all shapes that enclose it. The buffer counts the shapes at each pixel.
    void CutTo(int shape)
    {
        _depth = 0;
        if (shape < 0)
            return;

        var (sprite, toScreen, area, outer, depth) = _order.Shapes[shape];
        if (shape != _shape)
        {
            CutTo(outer);
            _mask = area;
            if (outer < 0)
                Stencil(Ink.Blank, Sprite.Plain, area, Matrix3x2.Identity);
            Stencil(Ink.Cut, sprite, sprite.Area, toScreen);
            _shape = shape;
        }
        _depth = depth;
    }

    void Stencil(Ink ink, Sprite sprite, Rect area, in Matrix3x2 toScreen)
    {
        _ink = ink;
        Quad(sprite.Texture, sprite.Region, area, toScreen, uint.MaxValue);
        _ink = Ink.Color;
    }

    // Renderers far outside their mask aren't drawn, for example the hidden rows of a long list. Those close to the mask are drawn, because
    // a text can reach beyond its rectangle.
    bool IsFarOutsideMask(Rect area) => DistanceToMask(area) > 0.1f * Screen.Height;

    /// <summary>The distance in pixels. It is negative if the area reaches into the mask.</summary>
    float DistanceToMask(Rect area)
    {
        var centre = Vector2.Transform(area.Center, _toScreen);
        var across = Vector2.Abs(new Vector2(_toScreen.M11, _toScreen.M12) * area.Width);
        var along = Vector2.Abs(new Vector2(_toScreen.M21, _toScreen.M22) * area.Height);
        var gap = Vector2.Abs(centre - _mask.Center) - (_mask.Size + across + along) / 2;
        return Math.Max(gap.X, gap.Y);
    }

    static Color Saturated(Color color)
    {
        var parts = Vector4.ClampNative(new Vector4(color.R, color.G, color.B, color.A), Vector4.Zero, Vector4.One);
        return new Color(parts.X, parts.Y, parts.Z, parts.W);
    }

    uint Pack(Color color, bool additive)
    {
        var bytes = new Vector4(0.5f) + (_isRecorder
            ? new Vector4(color.R, color.G, color.B, color.A) * 255
            : new Vector4(color.R, color.G, color.B, additive ? 0 : 1) * (color.A * 255));
        return (uint)((int)bytes.X | (int)bytes.Y << 8 | (int)bytes.Z << 16 | (int)bytes.W << 24);
    }

    void Quad(Texture texture, Rect region, Rect area, in Matrix3x2 toScreen, uint color)
    {
        Reserve(texture, 4, 6);
        Triangle(0, 1, 2);
        Triangle(0, 2, 3);

        var corner = Vector2.Transform(area.Min, toScreen);
        var right = new Vector2(toScreen.M11, toScreen.M12) * area.Width;
        var up = new Vector2(toScreen.M21, toScreen.M22) * area.Height;
        Add(corner, color, new Vector2(region.X, region.YMax));
        Add(corner + up, color, region.Min);
        Add(corner + up + right, color, new Vector2(region.XMax, region.Y));
        Add(corner + right, color, region.Max);
    }

    /// <summary>Corner 0 is the next vertex that will be added, so add a shape's triangles before its vertices.</summary>
    void Triangle(int a, int b, int c)
    {
        var free = _indices.AsSpan(_open.FirstIndex + _open.Indices, 3);
        (free[0], free[1], free[2]) = ((short)(_open.Vertices + a), (short)(_open.Vertices + b), (short)(_open.Vertices + c));
        _open.Indices += 3;
    }

    void Add(Vector2 pixel, uint color, Vector2 uv) => _vertices[_open.FirstVertex + _open.Vertices++] = new Vertex(pixel, color, uv);

    void Reserve(Texture texture, int vertices, int indices)
    {
        if (!ReferenceEquals(texture, _open.Texture) || _mask != _open.Mask || _ink != _open.Ink || _depth != _open.Depth
            || _open.Vertices + vertices > short.MaxValue)
        {
            Close();
            _open = new Batch(texture, _mask, _ink, _depth, _open.FirstVertex + _open.Vertices, _open.FirstIndex + _open.Indices);
        }
        if (_open.FirstVertex + _open.Vertices + vertices > _vertices.Length)
            Array.Resize(ref _vertices, _vertices.Length * 2);
        if (_open.FirstIndex + _open.Indices + indices > _indices.Length)
            Array.Resize(ref _indices, _indices.Length * 2);
    }

    void Close()
    {
        if (_open.Indices > 0)
            Batches.Add(_open);
    }
}
