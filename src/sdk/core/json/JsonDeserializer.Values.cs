using System.Globalization;

namespace Pelagon;

public sealed partial class JsonDeserializer
{
    static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    /// <summary>Converts the text of a single JSON value to the given type.</summary>
    public static bool TryParseValueType(Type type, string text, out object? value)
    {
        var underlying = Nullable.GetUnderlyingType(type);
        value = null;
        if (underlying != null && text == JsonProperty.NullText)
            return true;
        try
        {
            value = Parse(underlying ?? type, text);
            return value != null;
        }
        catch (Exception failure) when (failure is FormatException or OverflowException)
        {
            return false;
        }
    }

    static bool IsScalar(Type type) => Type.GetTypeCode(type) != TypeCode.Object || type == typeof(TimeSpan);

    static object? Parse(Type type, string text) => type switch
    {
        _ when type == typeof(string) || type == typeof(object) => text,
        { IsEnum: true } => Enum.TryParse(type, text, out var member) ? member : null,
        _ when type == typeof(char) => text.Length == 1 ? text[0] : (char)ushort.Parse(text, Invariant),
        _ when type == typeof(decimal) => decimal.Parse(text, NumberStyles.Float, Invariant),
        _ when type == typeof(DateTime) => DateTime.Parse(text, Invariant, DateTimeStyles.AdjustToUniversal),
        _ when type == typeof(TimeSpan) => TimeSpan.Parse(text, Invariant),
        _ when type == typeof(Color) => Color.Parse(text),
        _ when type == typeof(Color32) => (Color32)Color.Parse(text),
        _ when type == typeof(Rect) => Array.ConvertAll(text.Split(' '), part => float.Parse(part, Invariant))
            is [var x, var y, var width, var height] ? new Rect(x, y, width, height) : null,
        _ => type == typeof(bool) || JsonUtility.IsNumber(type) ? Convert.ChangeType(text, type, Invariant) : null,
    };
}
