using System.Globalization;

namespace Vexo.App;

public static class StringExtension
{
    public static string Italic(this string? text) => $"<i>{text}</i>";

    /// <summary>Wraps the text in a size tag. The size is in percent of the label's font size.</summary>
    public static string Size(this string? text, int size) => $"<size={size}%>{text}</size>";

    public static string Color(this string? text, Color color) => text.ColorHex(color.ToString());

    public static string ColorHex(this string? text, string hex) => $"<color={(hex.Contains('#') ? "" : "#")}{hex}>{text}</color>";

    public static string ToTitleCase(this string title) => CultureInfo.CurrentCulture.TextInfo.ToTitleCase(title.ToLower());

    public static string FirstCharToUpper(this string input) => input switch
    {
        null => throw new ArgumentNullException(nameof(input)),
        "" => throw new ArgumentException("input cannot be empty", nameof(input)),
        _ => char.ToUpper(input[0]) + input[1..],
    };

    public static string ToDate(this TimeSpan span) => span.Days < 1 ? $@"{span:hh\:mm\:ss}" : $"{span:dd}d {span:hh}h";

    /// <summary>
    /// Returns how long ago this moment was, such as "5m ago". If the clock was set back, the moment can lie in the future. Then the result
    /// is "0s ago".
    /// </summary>
    public static string TotalTimeSpan(this DateTime time) => (Clock.UtcNow - time) switch
    {
        { Ticks: < 0 } => "0s ago",
        { TotalSeconds: < 60 and var seconds } => $"{seconds:0}s ago",
        { TotalMinutes: < 60 and var minutes } => $"{minutes:0}m ago",
        { TotalHours: < 24 and var hours } => $"{hours:0}h ago",
        var span => $"{span.TotalDays:0}d ago",
    };
}
