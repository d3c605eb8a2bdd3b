using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Audio;
using NVorbis;

namespace Gemtide.Engine;

/// <summary>The sound device. Until a window has switched it on, and on a machine without one, all is silent.</summary>
static class Speaker
{
    static readonly Lock Gate = new();

    // Opened by the first clip that loads, since that runs beside the frame and a device can take long to answer.
    static Lazy<bool>? _isOpen;

    public static void SwitchOn() => _isOpen ??= new Lazy<bool>(Open);

    /// <summary>Before the window closes the device, which a clip that is still loading must not reach for.</summary>
    public static void SwitchOff()
    {
        lock (Gate)
            _isOpen = null;
    }

    /// <summary>Decodes a file and hands it to the device; for any thread.</summary>
    public static Samples? Take(VorbisReader ogg)
    {
        lock (Gate)
            if (_isOpen is not { Value: true })
                return null;

        var bytes = GC.AllocateUninitializedArray<byte>(checked((int)ogg.TotalSamples * ogg.Channels * sizeof(short)));
        var samples = MemoryMarshal.Cast<byte, short>(bytes.AsSpan());
        var chunk = new float[4096 * ogg.Channels];
        var count = 0;
        for (int read; (read = Math.Min(ogg.ReadSamples(chunk, 0, chunk.Length), samples.Length - count)) > 0;)
            foreach (var sample in chunk.AsSpan(0, read))
                samples[count++] = (short)(sample * short.MaxValue);

        var channels = (AudioChannels)ogg.Channels;
        lock (Gate)
            return _isOpen is null ? null : new Samples(new SoundEffect(bytes, 0, count * sizeof(short), ogg.SampleRate, channels, 0, 0));
    }

    static bool Open()
    {
        HushAlsa();
        try
        {
            SoundEffect.Initialize();
            using var probe = new SoundEffect(new byte[2], 44100, AudioChannels.Mono);
            return true;
        }
        catch (Exception failure) when (failure is NoAudioHardwareException or DllNotFoundException or TypeInitializationException)
        {
            Log.Warning("No sound device could be opened, so the game is silent.");
            return false;
        }
    }

    // Without a sound card, Linux's sound library prints a page of its own troubles.
    static unsafe void HushAlsa()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);

        [UnmanagedCallersOnly]
        static void Ignore()
        { }
    }

    public sealed class Samples(SoundEffect effect)
    {
        public Channel NewChannel() => new(effect.CreateInstance());
    }

    public sealed class Channel(SoundEffectInstance instance) : IDisposable
    {
        (float Volume, float Pitch, bool Loops)? _told;

        public bool IsPlaying => instance.State == SoundState.Playing;

        /// <summary>The first call starts it.</summary>
        public void Follow(float volume, float pitch, bool loops)
        {
            if (_told == (volume, pitch, loops))
                return;

            instance.Volume = Math.Clamp(volume, 0, 1);
            instance.Pitch = MathF.Log2(pitch);
            instance.IsLooped = loops;
            var first = _told is null;
            _told = (volume, pitch, loops);
            if (first)
                instance.Play();
        }

        public void Dispose()
        {
            instance.Stop();
            instance.Dispose();
        }
    }
}
