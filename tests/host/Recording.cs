using System.Runtime.InteropServices;

namespace Gemtide.Testing;

/// <summary>Records in game time what the player would hear. The real sound library mixes the sounds.</summary>
public sealed class Recording : IDisposable
{
    public const int Rate = 44100;

    const int Side = 2;

    /// <summary>Loudness is measured over 400 ms, as the standard ITU-R BS.1770 says.</summary>
    const float MomentSeconds = 0.4f;

    readonly List<float> _samples = [];
    float _due;

    public Recording() => Speaker.SwitchToRecording(Rate);

    /// <summary>The recorded samples, alternately for the left and the right side.</summary>
    public ReadOnlySpan<float> Samples => CollectionsMarshal.AsSpan(_samples);

    public float Seconds => _samples.Count / Side / (float)Rate;

    public void Dispose() => Speaker.SwitchOff();

    public void Take(float seconds)
    {
        _due += seconds * Rate;
        var count = (int)MathF.Round(_due);
        _due -= count;
        var start = _samples.Count;
        CollectionsMarshal.SetCount(_samples, start + count * Side);
        Speaker.Record(CollectionsMarshal.AsSpan(_samples)[start..]);
    }

    /// <summary>
    /// The loudness, in LUFS, of the loudest moment between the seconds <paramref name="from"/> and <paramref name="to"/>.
    /// </summary>
    public float Loudness(float from = 0, float to = float.MaxValue) => Moments(from, to).Max();

    /// <summary>
    /// The average loudness, in LUFS, between the seconds <paramref name="from"/> and <paramref name="to"/>. Silent moments don't count.
    /// </summary>
    public float AverageLoudness(float from = 0, float to = float.MaxValue)
    {
        var heard = Moments(from, to).Where(moment => moment > -60).Select(moment => MathF.Pow(10, moment / 10)).ToList();
        return 10 * MathF.Log10(heard.Average());
    }

    /// <summary>The highest point of the sound wave, which may lie between two samples, in decibels relative to full scale.</summary>
    public float Peak(float from = 0, float to = float.MaxValue)
    {
        const int reach = 8;
        var (first, last) = Range(from, to);
        var highest = 0f;
        for (var part = 0; part < 4; part++)
        {
            var weights = Enumerable.Range(1 - reach, 2 * reach).Select(i => Weight(i - part / 4f)).ToArray();
            for (var i = Math.Max(first, reach); i < Math.Min(last, _samples.Count / Side - reach - 1); i++)
                for (var side = 0; side < Side; side++)
                {
                    var sum = 0f;
                    for (var j = 0; j < weights.Length; j++)
                        sum += weights[j] * _samples[(i + j + 1 - reach) * Side + side];
                    highest = Math.Max(highest, Math.Abs(sum));
                }
        }
        return 20 * MathF.Log10(highest);

        static float Weight(float x) =>
            x == 0 ? 1 : MathF.Sin(MathF.PI * x) / (MathF.PI * x) * (0.5f + 0.5f * MathF.Cos(MathF.PI * x / reach));
    }

    /// <summary>Writes the recording to artifacts/sounds/NAME.wav, so that it can be listened to.</summary>
    public string Save(string name)
    {
        var path = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../sounds", name + ".wav"));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = new BinaryWriter(File.Create(path));
        var bytes = _samples.Count * sizeof(float);
        file.Write("RIFF"u8);
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)3);
        file.Write((short)Side);
        file.Write(Rate);
        file.Write(Rate * Side * sizeof(float));
        file.Write((short)(Side * sizeof(float)));
        file.Write((short)(8 * sizeof(float)));
        file.Write("data"u8);
        file.Write(bytes);
        file.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(_samples)));
        return path;
    }

    (int First, int Last) Range(float from, float to) => ((int)(from * Rate), (int)Math.Min(to * Rate, _samples.Count / Side));

    /// <summary>The loudness of moments of 400 ms, one every tenth of a second, computed as in ITU-R BS.1770.</summary>
    IEnumerable<float> Moments(float from, float to)
    {
        var (first, last) = Range(from, to);
        var power = new double[last - first];
        for (var side = 0; side < Side; side++)
        {
            // The filters imitate hearing: high tones count more, and very low ones don't count.
            var shelf = new Filter(1.530841, -2.650980, 1.169079, -1.663655, 0.712595);
            var highPass = new Filter(1, -2, 1, -1.98916967, 0.98919904);
            for (var i = 0; i < power.Length; i++)
            {
                var heard = highPass.Next(shelf.Next(_samples[(first + i) * Side + side]));
                power[i] += heard * heard;
            }
        }
        var length = Math.Min((int)(MomentSeconds * Rate), power.Length);
        for (var start = 0; start + length <= power.Length; start += Rate / 10)
        {
            var sum = 0.0;
            foreach (var value in power.AsSpan(start, length))
                sum += value;
            yield return -0.691f + 10 * (float)Math.Log10(sum / length + 1e-10);
        }
    }

    sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        double _first, _second;

        public double Next(double input)
        {
            var output = b0 * input + _first;
            _first = b1 * input - a1 * output + _second;
            _second = b2 * input - a2 * output;
            return output;
        }
    }
}
