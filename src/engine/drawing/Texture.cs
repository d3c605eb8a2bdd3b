using StbImageSharp;

namespace Gemtide.Engine;

/// <summary>Premultiplied RGBA, first row at the top.</summary>
public sealed record Pixels(int Width, int Height, byte[] Bytes)
{
    const int LargestSide = 4096;

    /// <summary>From a PNG or JPEG file's bytes; throws if they are neither. Safe on any thread.</summary>
    public static Pixels Decode(byte[] file)
    {
        // A few bytes from the web can announce a picture of gigabytes.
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

/// <summary>A picture that reaches the graphics card only when it is first drawn.</summary>
/// <param name="load">Gives the pixels at full size, or at half size if its argument is true. May run on any thread.</param>
public sealed class Texture(int width, int height, Func<bool, Pixels> load) : EngineObject
{
    (bool Half, Task<Pixels> Pixels)? _preloaded;

    public Texture(Pixels pixels) : this(pixels.Width, pixels.Height, _ => pixels) => HasHalf = false;

    public static Texture White { get; } = new(new Pixels(1, 1, [255, 255, 255, 255])) { Name = "White" };

    public int Width { get; } = width;
    public int Height { get; } = height;
    public bool Repeats { get; set; }

    /// <summary>Small windows have pixels of their own.</summary>
    internal bool HasHalf { get; } = true;

    internal bool IsPreloaded => _preloaded is { Half: false };

    /// <summary>Off where next to nothing will be drawn.</summary>
    internal static bool Preloads { get; set; } = true;

    /// <summary>Rows that have changed since the picture was last drawn.</summary>
    internal (int From, int To) StaleRows { get; set; }

    /// <summary>Decodes beside the frame, so that the first drawing doesn't stall. True once nothing is left to wait for.</summary>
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

    /// <summary>For pixels that nobody will draw any more, such as those for a size that the window had for a moment.</summary>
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
