/*
 * Wraps the OpenAL functions that Speaker and the playbacks use. The imports with alc names work
 * on a device or a context, and those with al names work on the sources and buffers of the current
 * context. So Speaker must open a device, create a context and make it current before a source or
 * buffer can be made. A streamed sound passes its buffers round in a circle: Fill, Enqueue, Play,
 * then Dequeue once a buffer is played, and Fill again.
 */
using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Calls MonoGame's sound library directly, because MonoGame's own sound classes can't change to another device.</summary>
static unsafe partial class OpenAl
{
    public const int Pitch = 0x1003, Looping = 0x1007, Buffer = 0x1009, Gain = 0x100A, State = 0x1010, Processed = 0x1016;
    public const int Playing = 0x1012;
    public const int Seconds = 0x1024;

    /// <summary>Plays the left and right channel unchanged, without the sound library's effects for headphones.</summary>
    public const int DirectChannels = 0x1033, WithRemix = 2;

    /// <summary>
    /// Speaker turns this feature off for each new context, so that sources keep their place when
    /// the device is lost and can go on after Reopen.
    /// </summary>
    public const int StopOnDisconnect = 0x19AB;
    public const int IsConnected = 0x313;
    /// <summary>
    /// Keys and values for the list that CreateContext takes. Frequency has the same number as
    /// Looping, which does no harm, because one goes to a context and the other to a source.
    /// </summary>
    public const int Frequency = 0x1007, Channels = 0x1990, SampleType = 0x1991, Stereo = 0x1501, Float = 0x1406, Limiter = 0x199A;

    const string Library = "openal";
    const int Mono16 = 0x1101, Stereo16 = 0x1103;

    /// <summary>
    /// A name of 0 asks for the default device. The result is 0 if none can be opened.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "alcOpenDevice")]
    public static partial nint OpenDevice(nint name);

    [LibraryImport(Library, EntryPoint = "alcLoopbackOpenDeviceSOFT")]
    public static partial nint OpenLoopback(nint name);

    /// <summary>
    /// The count is in frames, not floats: in stereo, a span of 960 floats holds 480 frames.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "alcRenderSamplesSOFT")]
    public static partial void Render(nint device, float* samples, int count);

    [LibraryImport(Library, EntryPoint = "alcCloseDevice")]
    public static partial byte CloseDevice(nint device);

    /// <summary>
    /// The wishes are pairs of key and value, ended by a single 0.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "alcCreateContext")]
    public static partial nint CreateContext(nint device, int* wishes);

    /// <summary>
    /// The current context holds for the whole process, so one thread can open the device and
    /// others can play. Passing 0 releases the context, which must happen before it is destroyed.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "alcMakeContextCurrent")]
    public static partial byte UseContext(nint context);

    [LibraryImport(Library, EntryPoint = "alcDestroyContext")]
    public static partial void DestroyContext(nint context);

    [LibraryImport(Library, EntryPoint = "alDisable")]
    public static partial void Disable(int feature);

    /// <summary>
    /// The type of the value picks the overload, so a gain of zero must be written 0f.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "alSourcef")]
    public static partial void Set(uint source, int property, float value);

    [LibraryImport(Library, EntryPoint = "alSourcei")]
    public static partial void Set(uint source, int property, int value);

    [LibraryImport(Library, EntryPoint = "alSourcePlay")]
    public static partial void Play(uint source);

    public static int Get(uint source, int property)
    {
        int value;
        GetSource(source, property, &value);
        return value;
    }

    public static bool Get(nint device, int property)
    {
        int value;
        GetDevice(device, property, 1, &value);
        return value != 0;
    }

    /// <summary>Moves all sounds to the system's current sound device, where they continue.</summary>
    public static bool Reopen(nint device)
    {
        // Reopening is an extension, so its address is looked up at run time. The u8 literal ends
        // in a zero byte, as C expects. The two zeros mean the default device and no wishes.
        fixed (byte* name = "alcReopenDeviceSOFT"u8)
            return ((delegate* unmanaged<nint, nint, nint, byte>)FindCall(device, name))(device, 0, 0) != 0;
    }

    public static uint NewSource()
    {
        uint source;
        NewSources(1, &source);
        return source;
    }

    public static void DeleteSource(uint source) => DeleteSources(1, &source);

    public static uint NewBuffer()
    {
        uint buffer;
        NewBuffers(1, &buffer);
        return buffer;
    }

    /// <summary>
    /// A buffer can't be deleted while a source still uses it, so delete the source first.
    /// </summary>
    public static void DeleteBuffer(uint buffer) => DeleteBuffers(1, &buffer);

    public static void Fill(uint buffer, ReadOnlySpan<short> samples, int channels, int rate)
    {
        // The size is in bytes: 8 samples, which are 4 stereo frames, make 16.
        fixed (short* data = samples)
            SetData(buffer, channels == 1 ? Mono16 : Stereo16, data, samples.Length * sizeof(short), rate);
    }

    public static void Enqueue(uint source, uint buffer) => Enqueue(source, 1, &buffer);

    /// <summary>Removes the oldest buffer from the source and returns it. Call this only if that buffer has been played.</summary>
    public static uint Dequeue(uint source)
    {
        uint buffer;
        Dequeue(source, 1, &buffer);
        return buffer;
    }

    [LibraryImport(Library, EntryPoint = "alcGetProcAddress")]
    private static partial nint FindCall(nint device, byte* name);

    [LibraryImport(Library, EntryPoint = "alcGetIntegerv")]
    private static partial void GetDevice(nint device, int property, int size, int* value);

    [LibraryImport(Library, EntryPoint = "alGetSourcei")]
    private static partial void GetSource(uint source, int property, int* value);

    [LibraryImport(Library, EntryPoint = "alGenSources")]
    private static partial void NewSources(int count, uint* sources);

    [LibraryImport(Library, EntryPoint = "alDeleteSources")]
    private static partial void DeleteSources(int count, uint* sources);

    [LibraryImport(Library, EntryPoint = "alGenBuffers")]
    private static partial void NewBuffers(int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alDeleteBuffers")]
    private static partial void DeleteBuffers(int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alBufferData")]
    private static partial void SetData(uint buffer, int format, void* data, int bytes, int rate);

    [LibraryImport(Library, EntryPoint = "alSourceQueueBuffers")]
    private static partial void Enqueue(uint source, int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alSourceUnqueueBuffers")]
    private static partial void Dequeue(uint source, int count, uint* buffers);
}
