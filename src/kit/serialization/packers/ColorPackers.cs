/*
 * Turns colours, colour ranges and gradients into text and back. A colour becomes four whole
 * numbers joined by dots, with 255 for a channel of 1, and a range becomes eight. Both use Steps
 * and Parse of EngineColorPacker, so a change of scale or rounding there affects both formats. A
 * gradient is a nested block instead, with its times and values in parallel arrays.
 */
namespace Zentro;

public sealed class EngineColorPacker : ValuePacker<Color>
{
    /// <summary>
    /// The order is red, green, blue, alpha: (1, 0.2, 0, 1) gives 255, 51, 0 and 255.
    /// </summary>
    public override void PackValue(Color value, Writer writer) =>
        writer.AddNumbers(null, '.', Steps(value.R), Steps(value.G), Steps(value.B), Steps(value.A));

    /// <summary>
    /// A wrong number of parts gives the default colour, but a part that isn't a whole number
    /// throws.
    /// </summary>
    public override Color UnpackValue(Reader.Entry entry, Type targetType) =>
        entry.value?.Split('.') is { Length: 4 } channels ? Parse(channels) : default;

    // The result may be more than 255, because a colour can be brighter than white.
    internal static int Steps(float channel) => (channel * 255f).RoundToInt();

    internal static Color Parse(ReadOnlySpan<string> channels) =>
        new(Channel(channels[0]), Channel(channels[1]), Channel(channels[2]), Channel(channels[3]));

    static float Channel(string steps) => IntPacker.Parse(steps) / 255f;
}

public sealed class ColorRangePacker : ValuePacker<ColorRange>
{
    public override void PackValue(ColorRange value, Writer writer)
    {
        var (start, end) = (value.start, value.end);
        float[] channels = [start.R, start.G, start.B, start.A, end.R, end.G, end.B, end.A];
        writer.AddNumbers<int>(null, '.', Array.ConvertAll(channels, EngineColorPacker.Steps));
    }

    /// <summary>
    /// The first four numbers are the start colour, and the last four are the end.
    /// </summary>
    public override ColorRange UnpackValue(Reader.Entry entry, Type targetType) => entry.value?.Split('.') is { Length: 8 } channels
        ? new(EngineColorPacker.Parse(channels), EngineColorPacker.Parse(channels.AsSpan(4)))
        : default;
}

public sealed class GradientPacker : ExternalValuePacker<Gradient>
{
    public override void Serialize(Gradient value, Writer writer)
    {
        writer.Write("mode", value.Mode);
        writer.Write("alphaTime", Array.ConvertAll(value.AlphaKeys, key => key.Time));
        writer.Write("alphaValue", Array.ConvertAll(value.AlphaKeys, key => key.Alpha));
        writer.Write("colorTime", Array.ConvertAll(value.ColorKeys, key => key.Time));
        writer.Write("colorValue", Array.ConvertAll(value.ColorKeys, key => key.Color));
    }

    public override void Deserialize(Gradient value, Reader reader)
    {
        value.Mode = reader.Read<GradientMode>("mode");
        // Zip stops at the shorter array, so a time without a matching value is dropped.
        value.AlphaKeys = [.. reader.ReadCollection<float>("alphaTime")
            .Zip(reader.ReadCollection<float>("alphaValue"), (time, alpha) => new AlphaKey(time, alpha))];
        value.ColorKeys = [.. reader.ReadCollection<float>("colorTime")
            .Zip(reader.ReadCollection<Color>("colorValue"), (time, color) => new ColorKey(time, color))];
    }
}
