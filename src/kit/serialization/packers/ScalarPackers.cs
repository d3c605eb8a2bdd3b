/*
 * Converts single values, such as numbers, strings, flags, dates and ranges, to text and back. The
 * number parsers here use the invariant format, so the system's language doesn't change the
 * result. Unreadable text is treated differently by type: int, long, dates and time spans silently
 * become 0, bytes, enums and ranges also log, and floats and ZRandom throw. The internal Parse
 * methods of IntPacker and FloatPacker also serve packers of composite values.
 */
using System.Globalization;

namespace Zentro;

public sealed class IntPacker : ValuePacker<int>
{
    public override void PackValue(int value, Writer writer) => writer.AddNumber(value);

    public override int UnpackValue(Reader.Entry entry, Type targetType) =>
        int.TryParse(entry.value, NumberFormatInfo.InvariantInfo, out var value) ? value : 0;

    /// <summary>
    /// Unlike UnpackValue, this throws on malformed or overflowing text. Colours and integer pairs
    /// read their parts with it.
    /// </summary>
    internal static int Parse(ReadOnlySpan<char> text) => int.Parse(text, NumberFormatInfo.InvariantInfo);
}

public sealed class BytePacker : ValuePacker<byte>
{
    /// <summary>
    /// Hexadecimal without a prefix: 10 is written as A, and 255 as FF.
    /// </summary>
    public override void PackValue(byte value, Writer writer) => writer.AddNumber(value, "X");

    public override byte UnpackValue(Reader.Entry entry, Type targetType)
    {
        // A failed TryParse sets value to 0, which is returned after the error is logged.
        if (!byte.TryParse(entry.value, NumberStyles.HexNumber, NumberFormatInfo.InvariantInfo, out var value))
            ZDebug.Log.Error($"Not a hexadecimal byte: {entry}");
        return value;
    }
}

public sealed class LongPacker : ValuePacker<long>
{
    public override void PackValue(long value, Writer writer) => writer.AddNumber(value);

    public override long UnpackValue(Reader.Entry entry, Type targetType) => ParseOrZero(entry.value);

    /// <summary>
    /// Null, malformed and overflowing text all give 0, from which the packers below make
    /// DateTime.MinValue and TimeSpan.Zero.
    /// </summary>
    internal static long ParseOrZero(string? text) => long.TryParse(text, NumberFormatInfo.InvariantInfo, out var value) ? value : 0;
}

public sealed class FloatPacker : ValuePacker<float>
{
    /// <summary>
    /// Seven significant digits can lose precision: 16777216 is written as 1.677722E+07 and read
    /// back as 16777220.
    /// </summary>
    internal const string Format = "G7";

    public override void PackValue(float value, Writer writer) => writer.AddNumber(value, Format);

    /// <summary>
    /// A null value becomes an empty span, so it throws a FormatException and doesn't give 0.
    /// </summary>
    public override float UnpackValue(Reader.Entry entry, Type targetType) => Parse(entry.value);

    // NumberStyles.Float allows no thousands separators. If it did, "1,5" would be read as 15.
    internal static float Parse(ReadOnlySpan<char> text) => float.Parse(text, NumberStyles.Float, NumberFormatInfo.InvariantInfo);
}

public sealed class StringPacker : ValuePacker<string>
{
    public override void PackValue(string value, Writer writer) => writer.AddQuoted(value);

    public override string? UnpackValue(Reader.Entry entry, Type targetType) => entry.value;
}

public sealed class BoolPacker : ValuePacker<bool>
{
    public override void PackValue(bool value, Writer writer) => writer.Add(value ? "\"1\"" : "\"0\"");

    /// <summary>
    /// Only the exact text 1 is true. Any other text, even "true", and null are false.
    /// </summary>
    public override bool UnpackValue(Reader.Entry entry, Type targetType) => entry.value == "1";
}

public sealed class EnumPacker : ValuePacker<Enum>
{
    /// <summary>
    /// The number is stored, not the name, so members can be renamed, but renumbering them changes
    /// the meaning of stored data.
    /// </summary>
    public override void PackValue(Enum value, Writer writer) => writer.AddNumber(Convert.ToInt32(value, CultureInfo.InvariantCulture));

    public override Enum? UnpackValue(Reader.Entry entry, Type targetType)
    {
        // Enum.ToObject also accepts a number that no member has, so the result can be an
        // undefined value.
        if (int.TryParse(entry.value, NumberFormatInfo.InvariantInfo, out var number))
            return (Enum)Enum.ToObject(targetType, number);
        ZDebug.Log.Error($"Not the number of a {targetType.Name}: {entry}");
        // Unpack turns this null into default(K), which for an enum type is the value 0.
        return null;
    }
}

public sealed class DateTimePacker : ValuePacker<DateTime>
{
    /// <summary>
    /// Only the ticks are stored, so the date comes back with DateTimeKind.Unspecified.
    /// </summary>
    public override void PackValue(DateTime value, Writer writer) => writer.AddNumber(value.Ticks);

    public override DateTime UnpackValue(Reader.Entry entry, Type targetType) => new(LongPacker.ParseOrZero(entry.value));
}

public sealed class TimeSpanPacker : ValuePacker<TimeSpan>
{
    public override void PackValue(TimeSpan value, Writer writer) => writer.AddNumber(value.Ticks);

    public override TimeSpan UnpackValue(Reader.Entry entry, Type targetType) => new(LongPacker.ParseOrZero(entry.value));
}

public sealed class ZRandomPacker : ValuePacker<ZRandom>
{
    public override void PackValue(ZRandom value, Writer writer)
    {
        // One number is enough while last still equals seed. Otherwise both are needed: seed for
        // draws with a key, and last to continue the sequence. A generator made from 0 has seed 1
        // and last 0, so it is written as two numbers even before its first draw.
        if (value.seed == value.last)
            writer.AddNumber(value.seed);
        else
            writer.AddNumbers(null, '.', value.seed, value.last);
    }

    /// <summary>
    /// Any other number of parts gives null, while a part that isn't a long throws.
    /// </summary>
    public override ZRandom? UnpackValue(Reader.Entry entry, Type targetType) => entry.value?.Split('.') switch
    {
        [var seed] => new ZRandom(Parse(seed)),
        [var seed, var last] => new ZRandom(Parse(seed), Parse(last)),
        _ => null,
    };

    static long Parse(string text) => long.Parse(text, NumberFormatInfo.InvariantInfo);
}

public sealed class IntRangePacker : ValuePacker<IntRange>
{
    public override void PackValue(IntRange value, Writer writer) => writer.AddQuoted(value.ToString());

    public override IntRange UnpackValue(Reader.Entry entry, Type targetType)
    {
        try
        {
            return IntRange.Parse(entry.value ?? "");
        }
        catch (FormatException failure)
        {
            // Unreadable text costs only this value, which becomes a default range. Exceptions
            // other than FormatException still reach the caller.
            ZDebug.Log.Exception(failure);
            return new IntRange();
        }
    }
}

public sealed class FloatRangePacker : ValuePacker<FloatRange>
{
    public override void PackValue(FloatRange value, Writer writer) => writer.AddQuoted(value.ToString());

    public override FloatRange UnpackValue(Reader.Entry entry, Type targetType)
    {
        try
        {
            return FloatRange.Parse(entry.value ?? "");
        }
        catch (FormatException failure)
        {
            ZDebug.Log.Exception(failure);
            return new FloatRange();
        }
    }
}
