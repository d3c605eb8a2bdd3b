/*
 * Wraps text in rich text tags, and formats numbers, lists and long texts for display. The text
 * goes into a tag unchanged, so calls can be chained, and the last call gives the outermost tag.
 */
using System.Globalization;

namespace Zentro;

/// <summary>
/// The order matters: Brackets uses the values as positions in its two strings, so a new kind needs
/// a character at the same place in both.
/// </summary>
public enum Bracket
{
    Round,
    Box,
    Curly,
    Angle,
}

public static class RichTextString
{
    public static string Colorize(this string text, Color color) => $"<color=#{color.ToHex()}>{text}</color>";

    public static string Align(this string text, Enum alignment) => $"<align={alignment.ToString().ToLowerInvariant()}>{text}</align>";

    /// <summary>
    /// The invariant culture keeps the decimal point, so 0.5 doesn't become "0,5" on a device with
    /// another language.
    /// </summary>
    public static string Monospace(this string text, float spacing) =>
        string.Create(CultureInfo.InvariantCulture, $"<mspace={spacing}em>{text}</mspace>");

    public static string AsInlineSprite(this string name) => $"<sprite name=\"{name}\">";

    public static string AsInlineSpriteTint(this string name) => $"<sprite name=\"{name}\" tint>";

    public static string AsInlineSpriteColor(this string name, string hex) => $"<sprite name=\"{name}\" color=#{hex}>";

    public static string AsInlineSpriteColor(this string name, Color color) => name.AsInlineSpriteColor(color.ToHex());

    public static string Italic(this string text) => $"<i>{text}</i>";

    public static string Bold(this string? text) => $"<b>{text}</b>";

    public static string Strikethrough(this string text) => $"<s>{text}</s>";

    public static string Underline(this string text) => $"<u>{text}</u>";

    /// <summary>
    /// Turns the factor into a whole percentage, so 1.25 gives 125%. Halves round to the even
    /// number: 0.125 gives 12%.
    /// </summary>
    public static string Scale(this string text, float scale) => $"<size={(int)MathF.Round(scale * 100)}%>{text}</size>";

    public static string HyperLinkURL(this string text, string url) => $"<a href=\"{url}\">{text}</a>";

    public static string HyperLink(this string text, IEnumerable<KeyValuePair<string, string>> data) =>
        $"<a {string.Join(' ', data.Select(pair => $"{pair.Key}=\"{pair.Value}\""))}>{text}</a>";

    /// <summary>
    /// The separator only goes between two parts. A list built up from null therefore doesn't start
    /// with one.
    /// </summary>
    public static string Add(this string? text, string addition, string separator) =>
        string.IsNullOrEmpty(text) ? addition : text + separator + addition;

    public static string Brackets(this string text, Bracket bracket = Bracket.Round) =>
        $"{"([{<"[(int)bracket]}{text}{")]}>"[(int)bracket]}";

    /// <summary>
    /// Zero gets no sign, and a negative number brings its own: 5 gives "+5", 0 gives "0" and -5
    /// gives "-5".
    /// </summary>
    public static string PlusIfPossitive(this int number) => (number > 0 ? "+" : "") + number.ToString(CultureInfo.InvariantCulture);

    public static string PlusIfPossitive(this float number, string? format = null) =>
        (number > 0 ? "+" : "") + number.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>
    /// The dots come on top of maxLength: "abcdef" with 4 gives "abcd...". Null, and any text when
    /// maxLength is below 1, is returned unchanged.
    /// </summary>
    public static string? Ellipsis(this string? text, int maxLength) =>
        maxLength >= 1 && text?.Length > maxLength ? text[..maxLength] + "..." : text;
}
