using StbImageWriteSharp;

namespace Gemtide.Testing;

public partial class TestHost
{
    // Makes writing the PNG files fast: with one fixed filter instead of the best of five for each row, and with little compression.
    static TestHost() => (StbImageWrite.stbi_write_force_png_filter, StbImageWrite.stbi_write_png_compression_level) = (1, 1);

    /// <summary>
    /// The window sizes for pictures: three common screens, a small laptop, the smallest window, and the widest shape that the interface
    /// fills from side to side.
    /// </summary>
    public static readonly (int Width, int Height)[] Windows =
        [(1920, 1080), (3440, 1440), (1080, 1920), (1366, 768), (405, 720), (1080, 1440)];

    /// <summary>
    /// Draws the scene into artifacts/pictures/NAME.png and returns the file's path. If the environment variable WINDOW is "all", also
    /// draws it in every window size.
    /// </summary>
    public string Picture(string name)
    {
        // Resizing the window would end a drag, so a scene with a held finger is drawn in one size only.
        var isHeld = Input.Touches is [{ Phase: TouchPhase.Moved or TouchPhase.Stationary }];
        if (!isHeld && Environment.GetEnvironmentVariable("WINDOW") == "all")
            PictureInEveryWindow(name);
        return Draw(name);
    }

    void PictureInEveryWindow(string name)
    {
        var own = (Screen.Width, Screen.Height);
        foreach (var (width, height) in Windows)
        {
            Show(width, height);
            Draw($"windows/{name}-{width}x{height}");
        }
        Show(own.Width, own.Height);

        static void Show(int width, int height)
        {
            Screen.Resize(width, height);
            for (var i = 0; i < 3; i++)
                Frame.Step(0);
        }
    }

    static void DrawOrSkip(Action<Gpu> work)
    {
        try
        {
            OffScreen.Run((gpu, _) => work(gpu));
        }
        catch (NoGraphicsException lack)
        {
            Assert.Skip(lack.Message);
        }
    }

    string Draw(string name)
    {
        var path = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../pictures", name + ".png"));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _painter.PaintScene();

        // Tests that run at the same time may draw a picture with the same name, so each one first writes a file of its own.
        var draft = $"{path}.{Environment.ProcessId}";
        var pixels = new Pixels(Screen.Width, Screen.Height, new byte[Screen.Width * Screen.Height * 4]);
        Gpu.Use(gpu => gpu.ReadPixels(_painter, pixels));
        using (var file = File.Create(draft))
            new ImageWriter().WritePng(pixels.Bytes, pixels.Width, pixels.Height, ColorComponents.RedGreenBlueAlpha, file);
        File.Move(draft, path, overwrite: true);
        return path;
    }
}
