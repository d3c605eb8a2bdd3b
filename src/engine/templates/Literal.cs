/*
 * Converts short texts to typed values. Read picks a parser by type, and a type without its own
 * parser goes to Construct, which calls Read again for a constructor's arguments. Curves and
 * gradients share Keys, which splits the text into times, values and eases and leaves the values
 * to be parsed by the caller. Numbers are read in the invariant culture, so content means the same
 * on every machine. Text that doesn't fit throws a ContentException that says what was expected.
 */
using System.Globalization;
using System.Reflection;

namespace Gemtide.Engine;

/// <summary>Reads values that fit into a short text: numbers, vectors, colours, curves.</summary>
static class Literal
{
    public readonly record struct Key(float Time, string Value, Ease Ease);

    public static T Read<T>(string text) => (T)Read(typeof(T), text);

    public static object Read(Type type, string text)
    {
        if (type == typeof(string))
            return text.Replace("\\n", "\n");
        if (type == typeof(float))
            return Number(text);
        if (type.IsEnum)
            return ReadEnum(type, text);
        if (type.IsPrimitive || type == typeof(decimal))
            return ReadPrimitive(type, text);
        if (type == typeof(Color))
            return ReadColor(text);
        // The cast comes before boxing, because a boxed Color can't be unboxed as Color32.
        if (type == typeof(Color32))
            return (Color32)ReadColor(text);
        if (type == typeof(Curve))
            return ReadCurve(text);
        if (type == typeof(Gradient))
            return ReadGradient(text);
        if (type == typeof(Type))
            return TypeNamed(text, typeof(object));
        if (type == typeof(Vector2))
            return Vector(text, 2).AsVector2();
        if (type == typeof(Vector3))
            return Vector(text, 3).AsVector3();
        // "1:30" is an hour and a half, and "5" alone is five days.
        if (type == typeof(TimeSpan))
            return TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var span) ? span : throw Wrong(text, "[d.]hh:mm:ss");
        return Construct(type, text);
    }

    public static string[] Split(string text, params ReadOnlySpan<char> separators) =>
        text.Split(separators.ToArray(), StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public static float[] Numbers(string text) => Array.ConvertAll(Split(text, ' ', ','), Number);

    /// <summary>
    /// Candidates with the requested short name are listed by full name, which tells classes of the
    /// same name apart.
    /// </summary>
    public static Type TypeNamed(string name, Type baseType) => Types.Named(name, baseType) ?? throw ContentException.Unknown(
        $"{baseType.Name} class, or more than one, named", name,
        Types.Derived(baseType).Select(type => type.Name == name ? type.FullName! : type.Name));

    /// <summary>Keys without times are spread evenly from 0 to 1.</summary>
    public static Key[] Keys(string text)
    {
        var parts = Split(text, ';');
        if (parts.Length == 0)
            throw Wrong(text, "keys like \"0: 0; 0.3: 1 OutBack\"");

        var keys = new Key[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            var colon = parts[i].IndexOf(':');
            // Three keys without times get 0, 0.5 and 1. Math.Max keeps a single key at 0 instead
            // of dividing by zero.
            var time = colon < 0 ? i / Math.Max(1f, parts.Length - 1) : Number(parts[i][..colon]);
            // Equal times are allowed; only going back in time throws.
            if (i > 0 && time < keys[i - 1].Time)
                throw new ContentException($"the key at {time} comes after the one at {keys[i - 1].Time}");

            var value = parts[i][(colon + 1)..].Trim();
            // The last word is an ease if it starts with a letter: "1 OutBack" gives "1" and
            // OutBack. In "#1d1147 0.72" it starts with a digit, so the whole text stays the
            // value.
            var space = value.LastIndexOf(' ');
            keys[i] = space > 0 && char.IsLetter(value[space + 1])
                ? new Key(time, value[..space].Trim(), Read<Ease>(value[(space + 1)..]))
                : new Key(time, value, Ease.Linear);
        }
        return keys;
    }

    /// <summary>If the text gives no z, z is 1.</summary>
    public static Vector3 Scale(string text) => Numbers(text).Length == 3 ? Read<Vector3>(text) : new Vector3(Read<Vector2>(text), 1);

    /// <summary>
    /// NumberStyles.Float allows no thousands separators, so "1,5" is refused instead of being read
    /// as 15.
    /// </summary>
    static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(text, "a number");

    /// <summary>
    /// One number fills every component: "2" gives (2, 2, 2) for a Vector3. With two numbers, z is
    /// 0.
    /// </summary>
    static Vector4 Vector(string text, int size) => Numbers(text) switch
    {
        [var all] => new Vector4(all),
        [var x, var y] => new Vector4(x, y, 0, 0),
        [var x, var y, var z] when size == 3 => new Vector4(x, y, z, 0),
        _ => throw Wrong(text, size == 2 ? "\"x y\"" : "\"x y [z]\""),
    };

    static object ReadPrimitive(Type type, string text)
    {
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception failure) when (failure is FormatException or OverflowException)
        {
            throw Wrong(text, type == typeof(bool) ? "true or false" : $"a value that fits {type.Name}");
        }
    }

    static object ReadEnum(Type type, string text)
    {
        // Hyphens are dropped, so "out-back" matches OutBack. A number is parsed from the original
        // text and keeps its minus sign. Flags are joined with commas, which Enum.TryParse
        // combines; for other enums the space makes two words fail instead of being combined.
        var words = Split(text.Replace("-", ""), ' ', ',');
        var names = long.TryParse(text, out _) ? text : string.Join(type.IsDefined(typeof(FlagsAttribute)) ? "," : " ", words);
        return Enum.TryParse(type, names, ignoreCase: true, out var value)
            ? value
            : throw ContentException.Unknown(type.Name, text, Enum.GetNames(type));
    }

    static Color ReadColor(string text)
    {
        var words = Split(text, ' ');
        Color? color = words switch
        {
            ["white", ..] => Color.White,
            ["black", ..] => Color.Black,
            ["clear", ..] => Color.Clear,
            [var hex, ..] when Color.TryParse(hex, out var parsed) => parsed,
            _ => null,
        };
        // A second word is the alpha and replaces the one in the hex value. Empty text leaves the
        // colour null and throws here.
        if (color == null || words.Length > 2)
            throw Wrong(text, "a colour like #1d1147, #1d1147b8 or \"#1d1147 0.72\"");
        return words.Length == 2 ? color.Value.WithAlpha(Number(words[1])) : color.Value;
    }

    /// <summary>
    /// Digits, '-' and '.' sort before 'A', so a text that starts with a letter is an ease name and
    /// gives a curve from (0, 0) to (1, 1).
    /// </summary>
    static Curve ReadCurve(string text) => text is [>= 'A', ..]
        ? new Curve(new CurveKey(0, 0), new CurveKey(1, 1, Read<Ease>(text)))
        : new Curve(Array.ConvertAll(Keys(text), key => new CurveKey(key.Time, Number(key.Value), key.Ease)));

    static Gradient ReadGradient(string text) => new(Array.ConvertAll(Keys(text), key => new ColorKey(key.Time, ReadColor(key.Value))));

    /// <summary>
    /// Reads a small record, which is written as its constructor's arguments. If there is only one word, every argument gets it.
    /// </summary>
    static object Construct(Type type, string text)
    {
        var words = Split(text, ' ', ',');
        var constructors = Array.FindAll(type.GetConstructors(),
            each => each.GetParameters() is [_, ..] all && Array.TrueForAll(all, IsWord));
        if (constructors.Length == 0)
            throw new ContentException($"a {type.Name} doesn't fit into an attribute; write it as a child element");

        // The constructor with as many parameters as there are words wins; otherwise the first one
        // is tried, which lets "4" fill both arguments of a two-number record.
        var constructor = Array.Find(constructors, each => each.GetParameters().Length == words.Length) ?? constructors[0];
        var parameters = constructor.GetParameters();
        // This also stops empty text, for which the remainder below would divide by zero.
        if (words.Length != 1 && words.Length != parameters.Length)
            throw Wrong(text, $"\"{string.Join(' ', parameters.Select(parameter => parameter.Name))}\"");
        return constructor.Invoke(Array.ConvertAll(parameters, each => Read(each.ParameterType, words[each.Position % words.Length])));

        // These types fit into one word. A Color counts as well, but here it can't have a separate
        // alpha.
        static bool IsWord(ParameterInfo parameter) =>
            parameter.ParameterType is var kind && (kind.IsPrimitive || kind.IsEnum || kind == typeof(string) || kind == typeof(Color));
    }

    static ContentException Wrong(string text, string right) => new($"expected {right}, not \"{text}\"");
}
