/*
 * Stores vectors, quaternions and integer pairs as components joined by x, such as 1.5x-2. Types
 * with three or four components split the text and return their default if the count is wrong.
 * Types with two cut it at the last x, found by LastCross, which throws if there is none. In all
 * of them, a component that isn't a number throws.
 */
namespace Zentro;

public sealed class Vector2Packer : ValuePacker<Vector2>
{
    public override void PackValue(Vector2 value, Writer writer) => writer.AddNumbers(FloatPacker.Format, 'x', value.X, value.Y);

    public override Vector2 UnpackValue(Reader.Entry entry, Type targetType)
    {
        // In 1.5x-2 the cross is at index 3, so the parts are 1.5 and -2.
        var cross = Int2Packer.LastCross(entry);
        return new(FloatPacker.Parse(entry.value.AsSpan(0, cross)), FloatPacker.Parse(entry.value.AsSpan(cross + 1)));
    }
}

public sealed class Vector3Packer : ValuePacker<Vector3>
{
    public override void PackValue(Vector3 value, Writer writer) => writer.AddNumbers(FloatPacker.Format, 'x', value.X, value.Y, value.Z);

    public override Vector3 UnpackValue(Reader.Entry entry, Type targetType) => entry.value?.Split('x') is [var x, var y, var z]
        ? new(FloatPacker.Parse(x), FloatPacker.Parse(y), FloatPacker.Parse(z))
        : default;
}

public sealed class QuaternionPacker : ValuePacker<Quaternion>
{
    public override void PackValue(Quaternion value, Writer writer) =>
        writer.AddNumbers(FloatPacker.Format, 'x', value.X, value.Y, value.Z, value.W);

    /// <summary>
    /// The default has four zero components, so it isn't the identity rotation.
    /// </summary>
    public override Quaternion UnpackValue(Reader.Entry entry, Type targetType) => entry.value?.Split('x') is [var x, var y, var z, var w]
        ? new(FloatPacker.Parse(x), FloatPacker.Parse(y), FloatPacker.Parse(z), FloatPacker.Parse(w))
        : default;
}

public sealed class Int2Packer : ValuePacker<int2>
{
    const string Null = "null";

    public override void PackValue(int2 value, Writer writer)
    {
        if (value.isNull)
            writer.AddQuoted(Null);
        else
            writer.AddNumbers(null, 'x', value.X, value.Y);
    }

    public override int2 UnpackValue(Reader.Entry entry, Type targetType)
    {
        // This test must come before LastCross, which would throw because the word contains no x.
        if (entry.value == Null)
            return int2.Null;
        var cross = LastCross(entry);
        return new(IntPacker.Parse(entry.value.AsSpan(0, cross)), IntPacker.Parse(entry.value.AsSpan(cross + 1)));
    }

    /// <summary>
    /// AsSpan turns a null string into an empty span, so a missing value throws the same
    /// FormatException as text without an x.
    /// </summary>
    internal static int LastCross(Reader.Entry entry) => entry.value.AsSpan().LastIndexOf('x') is >= 0 and var cross
        ? cross
        : throw new FormatException($"Not two numbers joined by x: {entry}");
}
