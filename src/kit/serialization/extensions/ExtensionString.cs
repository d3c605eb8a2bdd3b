using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zentro;

public static partial class ExtensionString
{
    /// <summary>
    /// A hash code that is the same in each run of the app. Never change its calculation, because the numbers of <see cref="ZRandom"/>
    /// depend on it.
    /// </summary>
    public static long CheckSum(this string text)
    {
        var sum = Zentro.CheckSum.Start;
        foreach (var sign in text)
            sum = Zentro.CheckSum.Step(sum, sign);
        return sum;
    }

    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);

    public static string Join<T>(this IEnumerable<T> values, string? separator = null) =>
        string.Join(separator, values.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture)));

    /// <summary>Turns an identifier into a title: slotContentBody becomes Slot Content Body.</summary>
    public static string NameFormat(this string? name) => name.IsNullOrEmpty() ? "" : WordGap().Replace(name, " ").FirstCharToUppercase();

    public static string NameFormat(this string? name, string? prefix, string? suffix, bool addSpaces)
    {
        if (name.IsNullOrEmpty())
            return "";
        var start = prefix != null && name.StartsWith(prefix, StringComparison.Ordinal) ? prefix.Length : 0;
        var end = suffix != null && name.EndsWith(suffix, StringComparison.Ordinal) ? name.Length - suffix.Length : name.Length;
        var rest = name[start..Math.Max(start, end)];
        return addSpaces ? rest.NameFormat() : rest.FirstCharToUppercase();
    }

    [return: NotNullIfNotNull(nameof(name))]
    public static string? FirstCharToUppercase(this string? name) =>
        name.IsNullOrEmpty() ? name : char.ToUpperInvariant(name[0]) + name[1..];

    public static string FormatText(this string text, params object?[] values) => string.Format(CultureInfo.InvariantCulture, text, values);

    /// <summary>Returns null if the text is empty.</summary>
    public static string? Replace(this string? original, Regex regex, Func<Match, string> replace)
    {
        if (original.IsNullOrEmpty())
            return null;
        _ = regex ?? throw new NullReferenceException(nameof(regex));
        _ = replace ?? throw new NullReferenceException(nameof(replace));
        return regex.Replace(original, replace.Invoke);
    }

    public static string? Replace(this string? original, Regex regex, Func<string, string> replace)
    {
        _ = replace ?? throw new NullReferenceException(nameof(replace));
        return original.Replace(regex, (Match match) => replace(match.Value));
    }

    public static string? Replace(this string? original, string pattern, Func<string, string> replace) =>
        original.Replace(new Regex(pattern), replace);

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordGap();
}
