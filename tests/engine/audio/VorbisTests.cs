/*
 * Compares the engine's Ogg Vorbis decoder with NVorbis on every shipped sound, and then with
 * itself after jumps to various samples.
 */
using NVorbis;

namespace Gemtide.Engine.Tests;

public sealed class VorbisTests
{
    static string Sounds => Path.Combine(Folders.Shipped, AudioClip.Folder);

    [Fact]
    public void Every_shipped_sound_is_decoded_as_by_another_decoder()
    {
        var files = Directory.GetFiles(Sounds, "*.ogg", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        // Each file gets its own pair of decoders and buffers, so the parallel runs share nothing
        // that changes.
        Parallel.ForEach(files, path =>
        {
            using var other = new VorbisReader(path);
            var file = new VorbisFile(path);
            Assert.Equal((other.Channels, other.SampleRate, other.TotalSamples), (file.Channels, file.SampleRate, file.TotalSamples));

            var (expected, samples) = (new float[4096], new short[4096]);
            for (int read; (read = file.Read(samples)) > 0;)
            {
                // The other one goes on to the end of its last block.
                Assert.InRange(other.ReadSamples(expected, 0, expected.Length), read, expected.Length);
                // NVorbis gives fractions of 1, which are scaled to 16 bits here. For 0.5 that is
                // 16383.5, so anything from 16382 to 16385 passes, which leaves room for rounding.
                var differences = samples.Take(read).Zip(expected, (sample, wanted) => Math.Abs(sample - wanted * short.MaxValue));
                Assert.InRange(differences.Max(), 0, 1.5f);
            }
        });
    }

    [Fact]
    public void It_goes_on_from_any_sample_and_leaves_no_garbage()
    {
        var file = new VorbisFile(Path.Combine(Sounds, "Music", "VillageMusic.ogg"));
        var all = new short[file.TotalSamples * file.Channels];
        file.Read(all);
        var part = new short[5000];
        foreach (var sample in (int[])[0, 1, 1000, 1_000_001, file.TotalSamples - 2000])
        {
            // The buffer is made beforehand, so only what Seek and Read allocate is counted.
            Assert.Equal(0, TestHost.Garbage(() =>
            {
                file.Seek(sample);
                file.Read(part);
            }));
            // Seek counts moments, while the array holds one value per channel for each of them.
            // Near the end fewer than 5000 values may be left, and only those are compared.
            var expected = all.AsSpan(sample * file.Channels);
            Assert.Equal(expected[..Math.Min(part.Length, expected.Length)], part.AsSpan(0, Math.Min(part.Length, expected.Length)));
        }
    }
}
