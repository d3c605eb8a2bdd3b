/*
 * Turns a label's text into a flat list of items, each with its complete style, which TextLayout
 * then measures and breaks into lines. Parse carries the current style along: Apply changes it at
 * an opening tag and remembers the earlier style in Open, and Close uses that entry to take the
 * change back. Open is shared by all calls and is cleared at the start of each.
 */
using System.Globalization;
using System.Text;

namespace Gemtide.Engine;

/// <param name="Scale">The font size as a multiple of the label's font size.</param>
/// <param name="Raise">How far the text is raised, as a share of the font size.</param>
/// <param name="Pitch">The distance from one letter to the next, as a share of the font size. 0 uses each letter's own width.</param>
readonly record struct TextStyle(
    float Scale, Color? Color = null, bool Bold = false, bool Italic = false, bool Underline = false, bool Struck = false,
    float Raise = 0, float Pitch = 0, float? Align = null);

/// <summary>A character or an inline picture.</summary>
readonly record struct TextItem(int CodePoint, TextStyle Style, Sprite? Sprite = null);

/// <summary>Reads tags such as &lt;b&gt;. Closing tags may be missing. Unknown tags and wrong values are ignored and never shown.</summary>
static class RichText
{
    static readonly List<(string Tag, TextStyle Before)> Open = [];
    static readonly string[] StyleTags = ["b", "i", "u", "s", "size", "color", "voffset", "mspace", "align"];

    public static void Parse(Label label, List<TextItem> items)
    {
        items.Clear();
        Open.Clear();
        var style = new TextStyle(Scale: 1);
        for (var text = label.Letters; !text.IsEmpty;)
        {
            // Only a '<' before a letter or a slash, with a '>' further on, starts a tag. "a < b"
            // and "<3" stay visible. The tag is therefore never empty, which Apply relies on when
            // it reads tag[0].
            if (label.RichText && text is ['<', '/' or (>= 'a' and <= 'z') or (>= 'A' and <= 'Z'), ..]
                && text.IndexOf('>') is > 0 and var end)
            {
                style = Apply(text[1..end], style, label, items);
                text = text[(end + 1)..];
                continue;
            }
            Rune.DecodeFromUtf16(text, out var rune, out var length);
            // Without '\r', a Windows line end counts as a single '\n'. A tab becomes a space, at
            // which TextLayout can break the line.
            if (rune.Value != '\r')
                items.Add(new TextItem(rune.Value == '\t' ? ' ' : rune.Value, style));
            text = text[length..];
        }
    }

    static TextStyle Apply(ReadOnlySpan<char> tag, TextStyle style, Label label, List<TextItem> items)
    {
        if (tag[0] == '/')
            return Close(tag[1..], style);

        // The slash ends the name too, so that "br/" is read as "br".
        var name = tag.IndexOfAny('=', ' ', '/') is >= 0 and var split ? tag[..split] : tag;
        var value = ValueOf(tag, name);
        if (name is "br")
            items.Add(new TextItem('\n', style));
        if (name is "sprite")
            AddSprite(tag, style, label, items);
        // The tag is remembered even if its value turns out to be wrong. Otherwise its closing tag
        // would close an outer tag of the same name.
        foreach (var known in StyleTags)
            if (name.SequenceEqual(known))
                Open.Add((known, style));

        // Sizes refer to the label, not to the enclosing tag: "50%" gives scale 0.5, also inside
        // another "50%", and "21" gives 0.5 if the label's size is 42. A value that can't be read
        // leaves the style unchanged.
        return name switch
        {
            "b" => style with { Bold = true },
            "i" => style with { Italic = true },
            "u" => style with { Underline = true },
            "s" => style with { Struck = true },
            "size" when Number(value) is > 0 and var size => style with { Scale = size / (value.EndsWith('%') ? 100 : label.Size) },
            "color" when Color.TryParse(value, out var color) => style with { Color = color },
            "voffset" when value is ".em" => style with { Raise = 0 },
            "voffset" when Number(value) is { } raise => style with { Raise = raise },
            "mspace" when Number(value) is > 0 and var pitch => style with { Pitch = pitch },
            "align" => style with { Align = value switch { "left" => 0, "center" => 0.5f, "right" => 1, _ => style.Align } },
            _ => style,
        };
    }

    /// <summary>Undoes only what the closed tag has changed, so that tags may overlap.</summary>
    static TextStyle Close(ReadOnlySpan<char> name, TextStyle style)
    {
        // The search runs backwards to find the innermost open tag of that name.
        var index = Open.Count - 1;
        while (index >= 0 && !name.SequenceEqual(Open[index].Tag))
            index--;
        if (index < 0)
            return style;

        var before = Open[index].Before;
        Open.RemoveAt(index);
        // In "<b>x<i>y</b>z</i>", the first closing tag resets only Bold, so z stays italic. The
        // last arm can only be "align", the one remaining name in StyleTags.
        return name switch
        {
            "b" => style with { Bold = before.Bold },
            "i" => style with { Italic = before.Italic },
            "u" => style with { Underline = before.Underline },
            "s" => style with { Struck = before.Struck },
            "size" => style with { Scale = before.Scale },
            "color" => style with { Color = before.Color },
            "voffset" => style with { Raise = before.Raise },
            "mspace" => style with { Pitch = before.Pitch },
            _ => style with { Align = before.Align },
        };
    }

    static void AddSprite(ReadOnlySpan<char> tag, TextStyle style, Label label, List<TextItem> items)
    {
        var name = ValueOf(tag, "name");
        var sprite = name.IsEmpty ? label.InlineSprite : Resources.Load<Sprite>(name.ToString());
        var tinted = tag.Contains(" tint", StringComparison.Ordinal);
        // A sprite's own color wins. Without one, " tint" takes over the text's color, and
        // otherwise White keeps that color off the picture.
        Color? color = Color.TryParse(ValueOf(tag, "color"), out var own) ? own : tinted ? style.Color : Color.White;
        if (sprite)
            items.Add(new TextItem(0, style with { Color = color }, sprite));
    }

    /// <summary>
    /// Gives an empty span if the first occurrence of the key isn't directly followed by '='.
    /// Quotes allow spaces in a value: name="gold coin" gives the whole name, while name=gold coin
    /// gives "gold".
    /// </summary>
    static ReadOnlySpan<char> ValueOf(ReadOnlySpan<char> tag, ReadOnlySpan<char> key)
    {
        var at = tag.IndexOf(key);
        if (at < 0 || tag[(at + key.Length)..] is not ['=', .. var value])
            return [];
        if (value is ['"', .. var quoted])
            return quoted.IndexOf('"') is >= 0 and var quote ? quoted[..quote] : quoted;
        return value.IndexOf(' ') is >= 0 and var space ? value[..space] : value;
    }

    /// <summary>
    /// Drops the unit without converting it, so "50%" gives 50. Infinity and NaN count as
    /// unreadable, since they would spoil the sums of widths in TextLayout.
    /// </summary>
    static float? Number(ReadOnlySpan<char> text) =>
        float.TryParse(text.TrimEnd("%em"), CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;
}
