using StbImageSharp;

namespace Gemtide.Engine;

/// <summary>The pixels of a picture: premultiplied RGBA, first row at the top.</summary>
public sealed record Pixels(int Width, int Height, byte[] Bytes)
{
    const int LargestSide = 4096;

    /// <summary>Decodes a picture file, such as PNG or JPEG. Throws if the file is no picture or too large. Thread-safe.</summary>
    public static Pixels Decode(byte[] file)
    {
        // Checks the size first: a small file from the web can claim to be a picture of gigabytes.
        if (ImageInfo.FromStream(new MemoryStream(file)) is not { Width: <= LargestSide, Height: <= LargestSide })
            throw new InvalidDataException($"This is no picture of at most {LargestSide} pixels each way.");

        var image = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
        var bytes = image.Data;
        for (var alpha = 3; alpha < bytes.Length; alpha += 4)
            for (var i = alpha - 3; i < alpha && bytes[alpha] < 255; i++)
                bytes[i] = (byte)((bytes[i] * bytes[alpha] + 127) / 255);
        return new Pixels(image.Width, image.Height, bytes);
    }
}

/// <summary>A picture that is sent to the graphics card when it is first drawn.</summary>
/// <param name="load">Returns the pixels, at half size if its argument is true. It is also called on other threads.</param>
public sealed class Texture(int width, int height, Func<bool, Pixels> load) : EngineObject
{
    (bool Half, Task<Pixels> Pixels)? _preloaded;

    public Texture(Pixels pixels) : this(pixels.Width, pixels.Height, _ => pixels) => HasHalf = false;

    public static Texture White { get; } = new(new Pixels(1, 1, [255, 255, 255, 255])) { Name = "White" };

    public int Width { get; } = width;
    public int Height { get; } = height;
    public bool Repeats { get; set; }

    /// <summary>Whether the picture also has pixels at half size, for small windows.</summary>
    internal bool HasHalf { get; } = true;

    internal bool IsPreloaded => _preloaded is { Half: false };

    /// <summary>False in tests that draw almost nothing. Preload then doesn't decode any pixels.</summary>
    internal static bool Preloads { get; set; } = true;

    /// <summary>The rows that have changed since the picture was last drawn.</summary>
    internal (int From, int To) StaleRows { get; set; }

    /// <summary>Decodes the pixels on another thread, so that the first drawing doesn't stall. Returns false until this is done.</summary>
    public bool Preload()
    {
        var half = Screen.IsSmall;
        if (Preloads && _preloaded?.Half != half)
            _preloaded = (half, Task.Run(() => load(half)));
        return _preloaded is not { Pixels.IsCompleted: false };
    }

    public override void DestroyNow()
    {
        DropPreloaded();
        base.DestroyNow();
    }

    /// <summary>Forgets preloaded pixels that nobody will draw, for example because the window has returned to its earlier size.</summary>
    internal void DropPreloaded() => _preloaded = null;

    internal Pixels Load(bool half)
    {
        if (_preloaded?.Half != half)
            return load(half);

        var preloaded = _preloaded.Value.Pixels;
        _preloaded = null;
        return preloaded.GetAwaiter().GetResult();
    }
}
