using NVorbis;

namespace Gemtide.Engine;

static class Decoding
{
    public static float SecondsOf(string file)
    {
        using var ogg = new VorbisReader(file);
        return (float)ogg.TotalSamples / ogg.SampleRate;
    }

    /// <summary>
    /// Copies the next samples into the span, and returns their number. At the end of the file, too few can be left to fill the span.
    /// </summary>
    public static int Decode(this VorbisReader ogg, Span<short> samples)
    {
        Span<float> part = stackalloc float[4096];
        var count = 0;
        while (ogg.ReadSamples(part[..Math.Min(part.Length, samples.Length - count)]) is > 0 and var read)
            foreach (var sample in part[..read])
                samples[count++] = (short)(sample * short.MaxValue);
        return count;
    }
}
