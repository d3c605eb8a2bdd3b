using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>A text in a rectangle. If it is too long, it is wrapped or shrunk, but never cut off.</summary>
public sealed class Label : Graphic
{
    const float ShrinkBeforeWrap = 0.7f;
    const float SmallestFit = 0.3f;
    const float BoldWidening = 0.02f;

    readonly TextLayout _layout = new();
    bool _read;
    float? _fit;

    // _text is null while only _letters has the text.
    string? _text = "";
    List<char>? _letters;

    public Label() => TakesTaps = false;

    public string Text
    {
        get => _text ??= new string(Letters);
        set => Set(ref _text, value ?? "");
    }

    public FontFace Font { get; set => Set(ref field, value); }

    /// <summary>The font size, in the same units as the label's rectangle.</summary>
    public float Size { get; set => Set(ref field, value); } = 42;

    public Align Align { get; set; } = Align.Center;
    public bool Wrap { get; set => Set(ref field, value); } = true;

    /// <summary>Whether a word that is longer than a line goes on in the next line. For file paths and the like.</summary>
    public bool BreaksWords { get; set => Set(ref field, value); }

    public bool RichText { get; set => Set(ref field, value); } = true;
    public float LineHeight { get; set => Set(ref field, value); } = 1.25f;

    /// <summary>The picture for the tag "&lt;sprite=0&gt;".</summary>
    public Sprite? InlineSprite { get; set => Set(ref field, value); }

    /// <summary>
    /// The outline's width, as a share of the font size. If null, texts in FontFace.Show have an outline, and texts in FontFace.Text have
    /// none.
    /// </summary>
    public float? Outline { get; set; }

    public Color OutlineColor { get; set; } = Color.Parse("#1d1147");

    /// <summary>How far the shadow lies below the text, as a share of the font size. Only texts with an outline have a shadow.</summary>
    public float Shadow { get; set; } = 0.05f;

    public float PreferredWidth => Broken(float.MaxValue).Width * Size;

    /// <summary>The factor by which the text is shrunk to fit into its rectangle; 1 if it isn't shrunk.</summary>
    public float Fit => _fit ??= FindFit();

    public static bool HasSign(FontFace font, int codePoint) => Engine.Font.Of(font).Has(codePoint);

    public float PreferredHeight(float width) => Broken(Wrap && width > 0 ? width / Size : float.MaxValue).Height * LineHeight * Size;

    internal ReadOnlySpan<char> Letters => _text ?? (ReadOnlySpan<char>)CollectionsMarshal.AsSpan(_letters);

    float OutlineShown => Outline ?? (Font == FontFace.Show ? 0.1f : 0);

    /// <summary>Sets the text without creating a string, for texts that change all the time, such as a countdown.</summary>
    public void Write(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(Letters))
            return;
        (_letters ??= []).Clear();
        _letters.AddRange(text);
        (_text, _read, _fit) = (null, false, null);
        Layout.Changed(Transform);
    }

    /// <summary>
    /// Makes the letter pictures in advance, so that a large text appears without a stutter. The label must be on a canvas, and its text
    /// must have no tags.
    /// </summary>
    public void PrepareLetters()
    {
        var (font, size) = (Engine.Font.Of(Font), Engine.Font.SizeFor(Size * Fit * (this.GetInParent<Canvas>()?.ScaleFactor ?? 1)));
        foreach (var letter in Text.EnumerateRunes())
        {
            font.Picture(font.Glyph(letter.Value).Id, size, OutlineShown);
            font.Picture(font.Glyph(letter.Value).Id, size, 0);
        }
    }

    protected override void OnRectChanged() => _fit = null;

    protected internal override float Preferred(int axis) => axis == 0 ? PreferredWidth : PreferredHeight(Rect.Size.X);

    internal override void Draw(Painter painter)
    {
        if (Letters.IsEmpty)
            return;

        // While a popup opens, it grows. The pictures of its letters are made once, for its final size, and scaled.
        var em = Size * Fit;
        var pixelsPerUnit = Math.Max(this.GetInParent<Canvas>()?.ScaleFactor ?? 0, painter.PixelsPerUnit / 1.3f);
        var pen = new Pen(painter, Engine.Font.Of(Font), em, pixelsPerUnit);

        var outline = OutlineShown;
        if (outline > 0 && Shadow > 0)
            DrawLayer(pen with { Outline = outline, Drop = Shadow });
        if (outline > 0)
            DrawLayer(pen with { Outline = outline });
        DrawLayer(pen);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        (_read, _fit) = (false, null);
        Layout.Changed(Transform);
    }

    TextLayout Broken(float limit)
    {
        if (!_read)
            _layout.Read(this);
        (_read, _fit) = (true, null);
        _layout.Break(limit, BreaksWords);
        return _layout;
    }

    /// <summary>The height from the top of the first line's capitals to the last base line, as a multiple of the font size.</summary>
    float InkHeight =>
        _layout.Lines.Count == 0 ? 0 : _layout.Height * LineHeight - _layout.Lines[0].Scale * (LineHeight - Engine.Font.CapHeight);

    float FindFit()
    {
        var room = Rect.Size / Size;
        var layout = Broken(float.MaxValue);
        if (room.X <= 0)
            return 1;
        if (room.Y <= 0)
            room.Y = float.MaxValue;

        var unwrapped = Math.Min(1, Math.Min(room.X / layout.Width, layout.Lines.Count > 1 ? room.Y / InkHeight : 1));
        var isParagraph = room.Y >= (layout.Lines.Count + 1) * LineHeight - 0.3f;
        if (unwrapped >= 0.999f || !Wrap || (unwrapped >= ShrinkBeforeWrap && !isParagraph))
            return unwrapped;

        for (var fit = isParagraph ? 1 : ShrinkBeforeWrap; fit > Math.Max(unwrapped, SmallestFit); fit -= 0.03f)
        {
            if (Broken(room.X / fit).Width * fit > room.X + 0.01f || InkHeight * fit > room.Y)
                continue;

            if (Align.Share().X == 0.5f && !BreaksWords)
                _layout.Balance(room.X / fit);
            return fit;
        }

        Broken(room.X / Math.Max(unwrapped, SmallestFit));
        return Math.Min(Math.Max(unwrapped, SmallestFit), room.X / layout.Width);
    }

    void DrawLayer(Pen pen)
    {
        var (area, share) = (Rect.Area, Align.Share());
        var y = area.YMax - (area.Height - InkHeight * pen.Em) * share.Y;
        foreach (var line in _layout.Lines)
        {
            y -= line.Scale * pen.Em * (line.Start == 0 ? Engine.Font.CapHeight : LineHeight);
            var x = area.X + (area.Width - line.Width * pen.Em) * (_layout.Items[line.Start].Style.Align ?? share.X);
            for (var i = line.Start; i < line.End; i++)
            {
                var (glyph, lead, advance) = _layout.Steps[i];
                x += lead * pen.Em;
                DrawItem(pen, _layout.Items[i], glyph, advance, new Vector2(x, y));
                x += advance * pen.Em;
            }
        }
    }

    void DrawItem(Pen pen, TextItem item, int glyph, float advance, Vector2 at)
    {
        var style = item.Style;
        var em = pen.Em * style.Scale;
        var color = pen.Outline > 0 ? OutlineColor : style.Color ?? Color.WithAlpha(1);
        var placement = new Matrix3x2(em, 0, style.Italic ? 0.2f * em : 0, em, at.X, at.Y + (style.Raise - pen.Drop) * em);
        var width = advance / style.Scale;

        if (item.Sprite is { } sprite)
        {
            var area = new Rect(0, (Engine.Font.CapHeight - TextLayout.SpriteHeight) / 2, width, TextLayout.SpriteHeight);
            if (pen.Outline == 0 && sprite.IsDrawable)
                pen.Painter.Untinted(sprite, area, color, placement);
            return;
        }

        var picture = pen.Font.Picture(glyph, Engine.Font.SizeFor(em * pen.PixelsPerUnit), pen.Outline + (style.Bold ? BoldWidening : 0));
        if (picture.Sprite is not null)
            pen.Painter.Untinted(picture.Sprite, picture.Area, color, placement);
        if (pen.Outline > 0)
            return;
        if (style.Underline)
            pen.Painter.Untinted(Sprite.Plain, new Rect(0, -0.16f, width, 0.07f), color, placement);
        if (style.Struck)
            pen.Painter.Untinted(Sprite.Plain, new Rect(0, 0.26f, width, 0.07f), color, placement);
    }

    readonly record struct Pen(Painter Painter, Font Font, float Em, float PixelsPerUnit, float Outline = 0, float Drop = 0);
}
