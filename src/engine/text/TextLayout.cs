namespace Gemtide.Engine;

/// <summary>Breaks a text into lines. The unit of all lengths is the label's font size.</summary>
sealed class TextLayout
{
    public const float SpriteHeight = 1.15f;

    public List<TextItem> Items { get; } = [];
    public List<Line> Lines { get; } = [];

    /// <summary>
    /// For each item: the id of its glyph in the font, and how far to move to the right before and after drawing the item.
    /// </summary>
    public List<(int Glyph, float Lead, float Advance)> Steps { get; } = [];

    public float Width { get; private set; }

    /// <summary>The sum of the lines' heights. Each line is as high as the largest font size in it.</summary>
    public float Height { get; private set; }

    public void Read(Label label)
    {
        RichText.Parse(label, Items);
        Steps.Clear();
        var font = Font.Of(label.Font);
        var previous = 0;
        foreach (var (codePoint, style, sprite) in Items)
        {
            var (glyph, advance) = sprite is null ? font.Glyph(codePoint) : (0, SpriteHeight * sprite.Size.X / sprite.Size.Y);
            var lead = previous != 0 && glyph != 0 ? font.Kerning(previous, glyph) : 0;
            if (style.Pitch > 0)
                (lead, advance) = ((style.Pitch - advance) / 2, (style.Pitch + advance) / 2);
            Steps.Add((glyph, lead * style.Scale, advance * style.Scale));
            previous = codePoint == '\n' ? 0 : glyph;
        }
    }

    /// <summary>
    /// Breaks the text into lines at spaces. If <paramref name="breaksWords"/> is true, words longer than <paramref name="limit"/> are
    /// broken too, after a slash or a hyphen if possible.
    /// </summary>
    public void Break(float limit, bool breaksWords)
    {
        Lines.Clear();
        (Width, Height) = (0, 0);
        for (var start = 0; start < Items.Count;)
        {
            var end = EndOfLine(start, limit, breaksWords);
            AddLine(start, end);
            // If the line ends at a space with a '\n' behind it, both are skipped. Otherwise the '\n' would add an empty line.
            if (SignAt(end) == ' ' && SignAt(end + 1) == '\n')
                end++;
            start = SignAt(end) is ' ' or '\n' ? end + 1 : end;
        }
    }

    /// <summary>Makes the lines similarly long, without changing their number.</summary>
    public void Balance(float limit)
    {
        var count = Lines.Count;
        if (count < 2)
            return;

        var (tooNarrow, fits) = (limit / 2, limit);
        for (var i = 0; i < 6; i++)
        {
            var middle = (tooNarrow + fits) / 2;
            Break(middle, breaksWords: false);
            if (Lines.Count == count && Width <= middle + 0.001f)
                fits = middle;
            else
                tooNarrow = middle;
        }

        Break(fits, breaksWords: false);
    }

    int SignAt(int index) => index < Items.Count ? Items[index].CodePoint : '\n';

    int EndOfLine(int start, float limit, bool breaksWords)
    {
        var (width, space, joint) = (0f, -1, -1);
        for (var i = start; i < Items.Count; i++)
        {
            if (Items[i].CodePoint == '\n')
                return i;
            if (Items[i].CodePoint == ' ')
                space = i;
            width += Steps[i].Lead + Steps[i].Advance;
            if (width > limit + 0.001f && space > start)
                return space;
            if (width > limit + 0.001f && breaksWords && i > start)
                return joint > start ? joint : i;
            if (Items[i].CodePoint is '/' or '-' && width > limit / 3)
                joint = i + 1;
        }
        return Items.Count;
    }

    void AddLine(int start, int end)
    {
        var (width, scale) = (0f, Items[start].Style.Scale);
        for (var i = start; i < end; i++)
        {
            width += Steps[i].Lead + Steps[i].Advance;
            scale = Math.Max(scale, Items[i].Style.Scale);
        }
        Lines.Add(new Line(start, end, width, scale));
        Width = Math.Max(Width, width);
        Height += scale;
    }

    public readonly record struct Line(int Start, int End, float Width, float Scale);
}
