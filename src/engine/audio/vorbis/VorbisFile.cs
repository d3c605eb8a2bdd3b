/*
 * Ties the decoder together. The constructor reads the setup and creates all tables and working
 * arrays; Read hands out decoded samples and calls DecodePacket whenever they run out.
 * DecodePacket has ReadSpectra rebuild each channel's spectrum, turns it into a wave and blends
 * its start with the tail that the packet before left behind. The position, the waves and the
 * tails belong to the instance, so it can serve only one listener at a time.
 */
namespace Gemtide.Engine;

/// <summary>
/// Decodes an OGG Vorbis file, in pieces and from any sample on. Once it has begun it allocates nothing: music plays all the time,
/// and its garbage would stop the game for a moment every few seconds.
/// </summary>
sealed class VorbisFile
{
    const int HeaderPackets = 3;
    const int NameBits = 7 * 8;

    readonly OggPackets _packets;
    readonly Codebook[] _books;
    readonly Floor[] _floors;
    readonly Residue[] _residues;
    readonly Mapping[] _mappings;
    readonly Mode[] _modes;

    // The first for short blocks, the second for long ones; a mode says which.
    readonly int[] _sizes = new int[2];
    readonly Mdct[] _transforms;
    readonly float[][] _slopes;

    // The sample with which each packet's part begins.
    readonly int[] _firstSamples;

    readonly float[][] _spectra;
    readonly float[][] _waves;
    /// <summary>
    /// The falling end of the last wave, not yet blended; _tailLength says how much of it counts,
    /// and 0 means there is none.
    /// </summary>
    readonly float[][] _tails;
    readonly int[][] _heights;
    readonly bool[] _isSilent;

    int _packet = HeaderPackets;
    int _tailLength;

    // What is decoded and not yet read.
    int _next;
    /// <summary>
    /// _next and _end are indexes into _waves, the same for all channels.
    /// </summary>
    int _end;
    int _position;

    readonly record struct Mode(int Block, int Mapping);

    readonly record struct Mapping((int Magnitude, int Angle)[] Couplings, Floor Floor, Residue Residue);

    public VorbisFile(string file)
    {
        _packets = new OggPackets(file);
        var bits = _packets.Read(0);
        bits.Skip(NameBits + 32);
        (Channels, SampleRate) = (bits.Read(8), bits.Read(32));
        bits.Skip(3 * 32);
        (_sizes[0], _sizes[1]) = (1 << bits.Read(4), 1 << bits.Read(4));

        // The packet between, with the comments, isn't needed. In the setup the parts refer to
        // earlier ones by number, so books must exist before residues, and floors and residues
        // before mappings.
        bits = _packets.Read(HeaderPackets - 1);
        bits.Skip(NameBits);
        _books = new Codebook[bits.Read(8) + 1];
        for (var i = 0; i < _books.Length; i++)
            _books[i] = new Codebook(ref bits);
        bits.Skip(16 * (bits.Read(6) + 1));
        _floors = new Floor[bits.Read(6) + 1];
        for (var i = 0; i < _floors.Length; i++)
            _floors[i] = new Floor(ref bits);
        _residues = new Residue[bits.Read(6) + 1];
        for (var i = 0; i < _residues.Length; i++)
            _residues[i] = new Residue(ref bits, _books);
        _mappings = new Mapping[bits.Read(6) + 1];
        for (var i = 0; i < _mappings.Length; i++)
            _mappings[i] = ReadMapping(ref bits);
        _modes = new Mode[bits.Read(6) + 1];
        for (var i = 0; i < _modes.Length; i++)
        {
            var block = bits.Read(1);
            bits.Skip(2 * 16);
            _modes[i] = new Mode(block, bits.Read(8));
        }

        _transforms = [.. _sizes.Select(size => new Mdct(size))];
        _slopes = [.. _sizes.Select(Slope)];
        // All working arrays have room for a long block; a short one uses their beginning.
        _spectra = PerChannel(_sizes[1] / 2);
        _waves = PerChannel(_sizes[1]);
        _tails = PerChannel(_sizes[1] / 2);
        _heights = [.. Enumerable.Range(0, Channels).Select(_ => new int[_floors.Max(floor => floor.Points)])];
        _isSilent = new bool[Channels];
        // Needs the sizes and the modes, so it comes after them.
        _firstSamples = FindFirstSamples();
    }

    public int Channels { get; }
    public int SampleRate { get; }

    /// <summary>Of each channel.</summary>
    public int TotalSamples => _packets.TotalSamples;

    /// <summary>Fills the span with the next samples of all channels by turns; fewer only at the end.</summary>
    public int Read(Span<short> samples)
    {
        // Counts single values, not moments. The span must have room for whole rounds of all
        // channels, because the loop ends only when it is full or the file is over.
        var count = 0;
        while (count < samples.Length && _position < TotalSamples)
        {
            // This can repeat: the first packet after a start or a seek only leaves a tail and
            // yields no samples.
            if (_next == _end)
            {
                DecodePacket();
                continue;
            }
            var part = Math.Min(Math.Min(_end - _next, (samples.Length - count) / Channels), TotalSamples - _position);
            for (var i = 0; i < part; i++)
                foreach (var wave in _waves)
                    samples[count++] = (short)(Math.Clamp(wave[_next + i], -1, 1) * short.MaxValue);
            (_next, _position) = (_next + part, _position + part);
        }
        return count;
    }

    public void Seek(int sample)
    {
        // The packet before is decoded for the part that overlaps.
        var packet = _firstSamples.Length - 1;
        // Searching from the end matters where packets share a first sample: for sample 0 it finds
        // the second audio packet, so that the first is decoded for its tail.
        while (_firstSamples[packet] > sample)
            packet--;
        _packet = Math.Max(HeaderPackets, packet - 1);
        // Otherwise the tail from the old place would be blended into the new one.
        _tailLength = 0;
        (_next, _end) = (0, 0);
        while (_packet <= packet)
            DecodePacket();
        _position = sample;
        _next += sample - _firstSamples[packet];
    }

    /// <summary>
    /// Rises from near 0 to near 1. The squares of a value and of its mirror image add up to 1,
    /// which keeps the loudness even where two waves overlap.
    /// </summary>
    static float[] Slope(int size) =>
        [.. Enumerable.Range(0, size / 2).Select(i => (float)Math.Sin(Math.PI / 2 * Math.Pow(Math.Sin((i + 0.5) / size * Math.PI), 2)))];

    float[][] PerChannel(int length) => [.. Enumerable.Range(0, Channels).Select(_ => new float[length])];

    Mapping ReadMapping(ref Bits bits)
    {
        bits.Skip(16);
        if (bits.ReadFlag())
            throw new InvalidDataException("Only mono and stereo are supported.");
        var couplings = new (int, int)[bits.ReadFlag() ? bits.Read(8) + 1 : 0];
        // Channel numbers take as many bits as the highest one needs: 1 for stereo, none for mono.
        var size = Codebook.BitsFor(Channels - 1);
        for (var i = 0; i < couplings.Length; i++)
            couplings[i] = (bits.Read(size), bits.Read(size));
        bits.Skip(2 + 8);
        return new Mapping(couplings, _floors[bits.Read(8)], _residues[bits.Read(8)]);
    }

    int[] FindFirstSamples()
    {
        var first = new int[_packets.Count];
        // Only the mode at the start of each packet is read, so no sound has to be decoded. The
        // first audio packet adds nothing, since it has no wave before it to overlap.
        for (var (packet, before) = (HeaderPackets, 0); packet < first.Length; packet++)
        {
            var bits = _packets.Read(packet);
            var size = _sizes[ReadMode(ref bits).Block];
            if (packet + 1 < first.Length)
                first[packet + 1] = first[packet] + (before == 0 ? 0 : (before + size) / 4);
            before = size;
        }
        return first;
    }

    /// <summary>
    /// Leaves the bits just behind the mode, where DecodePacket reads on. With a single mode its
    /// number takes no bits.
    /// </summary>
    Mode ReadMode(ref Bits bits)
    {
        bits.Skip(1);
        return _modes[bits.Read(Codebook.BitsFor(_modes.Length - 1))];
    }

    void DecodePacket()
    {
        // Read asks for packets only while samples are still due, so having none left is an error.
        if (_packet >= _packets.Count)
            throw new InvalidDataException("The file ends too early.");

        var bits = _packets.Read(_packet++);
        var mode = ReadMode(ref bits);
        var size = _sizes[mode.Block];
        // Only long blocks say how long their neighbours are; a short block has short slopes on
        // both sides.
        var (before, after) = mode.Block == 1 ? (bits.Read(1), bits.Read(1)) : (0, 0);
        // With sizes 256 and 2048, a long wave between short ones rises over samples 448 to 575
        // and falls over 1472 to 1599.
        var (left, right) = (_sizes[before] / 2, _sizes[after] / 2);
        ReadSpectra(ref bits, _mappings[mode.Mapping], size / 2);

        // The slopes lie around the wave's first and third quarter.
        var (begin, end) = (size / 4 - left / 2, size * 3 / 4 - right / 2);
        for (var channel = 0; channel < Channels; channel++)
        {
            var wave = _waves[channel].AsSpan(0, size);
            var tail = _tails[channel];
            _transforms[mode.Block].Run(_spectra[channel].AsSpan(0, size / 2), wave);
            var slope = _slopes[before];
            // The new wave fades in by the slope while the old tail fades out by the same slope
            // reversed. Without a tail the loop does nothing.
            for (var i = 0; i < _tailLength; i++)
                wave[begin + i] = wave[begin + i] * slope[i] + tail[i] * slope[_tailLength - 1 - i];
            // Comes after the blending, which still needs the old tail. It is stored without its
            // slope, which the next packet applies.
            wave.Slice(end, right).CopyTo(tail);
        }
        (_next, _end) = _tailLength == 0 ? (end, end) : (begin, end);
        // Set only now, because each channel's blending and the choice of range above depend on
        // the old length.
        _tailLength = right;
    }

    /// <summary>
    /// The packet holds the heights of all channels first and then the detail, so the floors are
    /// read here but applied last, once the channels are separated.
    /// </summary>
    void ReadSpectra(ref Bits bits, Mapping mapping, int size)
    {
        for (var channel = 0; channel < Channels; channel++)
        {
            _isSilent[channel] = !mapping.Floor.Read(ref bits, _books, _heights[channel]);
            _spectra[channel].AsSpan(0, size).Clear();
        }

        Span<bool> hasNoDetail = stackalloc bool[Channels];
        _isSilent.CopyTo(hasNoDetail);
        // A coupled pair is read if either channel sounds, because both halves are needed to work
        // out that one.
        foreach (var (magnitude, angle) in mapping.Couplings)
            hasNoDetail[magnitude] = hasNoDetail[angle] = hasNoDetail[magnitude] && hasNoDetail[angle];
        mapping.Residue.Read(ref bits, _spectra, hasNoDetail, size);

        // Couplings are undone in reverse, as one may build on the result of another.
        for (var i = mapping.Couplings.Length - 1; i >= 0; i--)
            Uncouple(_spectra[mapping.Couplings[i].Magnitude].AsSpan(0, size), _spectra[mapping.Couplings[i].Angle]);
        for (var channel = 0; channel < Channels; channel++)
        {
            var spectrum = _spectra[channel].AsSpan(0, size);
            // A silent channel may have received detail through its coupling, and its heights are
            // left over from an earlier packet.
            if (_isSilent[channel])
                spectrum.Clear();
            else
                mapping.Floor.Apply(_heights[channel], spectrum);
        }
    }

    /// <summary>
    /// The magnitude is one channel's value, and the angle gives the distance to the other; the
    /// angle's sign tells which is which. (5, 2) becomes (5, 3), and (5, -2) becomes (3, 5).
    /// </summary>
    static void Uncouple(Span<float> magnitudes, Span<float> angles)
    {
        for (var i = 0; i < magnitudes.Length; i++)
        {
            var (magnitude, angle) = (magnitudes[i], angles[i]);
            var other = magnitude > 0 == angle > 0 ? magnitude - angle : magnitude + angle;
            (magnitudes[i], angles[i]) = angle > 0 ? (magnitude, other) : (other, magnitude);
        }
    }
}
