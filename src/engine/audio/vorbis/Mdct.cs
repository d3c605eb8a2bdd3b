/*
 * Computes an inverse MDCT by way of a complex Fourier transform of a quarter of the wave's
 * length. The constructor prepares the tables for one length; Run then packs the spectrum into
 * points, transforms them in place and spreads the results over the wave. _points is working space
 * that each Run overwrites, so runs on one instance must not overlap.
 */
namespace Gemtide.Engine;

/// <summary>Turns a spectrum into a wave twice as long, which overlaps with the ones before and after it.</summary>
sealed class Mdct
{
    readonly Complex32[] _turns;
    readonly Complex32[] _roots;
    readonly Complex32[] _points;
    readonly int[] _places;

    // The framework's own complex numbers are double.
    readonly record struct Complex32(float Real, float Imaginary)
    {
        public static Complex32 At(double angle) => new((float)Math.Cos(angle), (float)Math.Sin(angle));

        public static Complex32 operator +(Complex32 a, Complex32 b) => new(a.Real + b.Real, a.Imaginary + b.Imaginary);

        public static Complex32 operator -(Complex32 a, Complex32 b) => new(a.Real - b.Real, a.Imaginary - b.Imaginary);

        public static Complex32 operator *(Complex32 a, Complex32 b) =>
            new(a.Real * b.Real - a.Imaginary * b.Imaginary, a.Real * b.Imaginary + a.Imaginary * b.Real);
    }

    /// <param name="length">The wave's, a power of two.</param>
    public Mdct(int length)
    {
        var (half, count) = (length / 2, length / 4);
        _turns = [.. Enumerable.Range(0, count).Select(i => Complex32.At(-Math.PI * (i + 0.125) / half))];
        _roots = [.. Enumerable.Range(0, count / 2).Select(i => Complex32.At(-Math.Tau * i / count))];
        _points = new Complex32[count];
        var bits = BitOperations.Log2((uint)count);
        // Reverses the bits of each index, the order that Fourier needs to work in place: among 8
        // points, 1 goes to 4 and 3 to 6.
        _places = [.. Enumerable.Range(0, count).Select(i => Enumerable.Range(0, bits).Sum(bit => (i >> bit & 1) << (bits - 1 - bit)))];
    }

    /// <summary>
    /// The spectrum must have half the length given to the constructor, and the wave all of it.
    /// Every sample of the wave is overwritten.
    /// </summary>
    public void Run(ReadOnlySpan<float> spectrum, Span<float> wave)
    {
        var half = spectrum.Length;
        // Even values from the front pair up with odd ones from the back, so each value is used
        // once.
        for (var i = 0; i < _points.Length; i++)
            _points[_places[i]] = new Complex32(spectrum[2 * i], spectrum[half - 1 - 2 * i]) * _turns[i];
        Fourier();

        // What comes out is the wave's middle quarters; the outer ones mirror them.
        var quarter = half / 2;
        for (var i = 0; i < _points.Length; i++)
        {
            var point = _points[i] * _turns[i];
            Place(wave, 2 * i, point.Real, half, quarter);
            Place(wave, half - 1 - 2 * i, -point.Imaginary, half, quarter);
        }
    }

    /// <summary>
    /// Writes each value twice. With half 8 and quarter 4, index 5 fills samples 6 and 1, and index
    /// 1 fills 10 and 13; indexes 0 to 7 together fill all 16.
    /// </summary>
    static void Place(Span<float> wave, int index, float value, int half, int quarter)
    {
        wave[half + quarter - 1 - index] = -value;
        if (index >= quarter)
            wave[index - quarter] = value;
        else
            wave[index + half + quarter] = -value;
    }

    void Fourier()
    {
        // Each round joins neighbouring blocks into ones twice as long, while the stride through
        // the roots halves: for 8 points 4, 2, 1.
        for (var (size, step) = (1, _points.Length / 2); step > 0; (size, step) = (size * 2, step / 2))
            for (var start = 0; start < _points.Length; start += 2 * size)
                for (var i = 0; i < size; i++)
                {
                    var (first, second) = (_points[start + i], _points[start + i + size] * _roots[i * step]);
                    (_points[start + i], _points[start + i + size]) = (first + second, first - second);
                }
    }
}
