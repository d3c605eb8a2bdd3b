using StbImageWriteSharp;

namespace Gemtide.Testing;

public partial class TestHost
{
    // Written fast rather than small: else every row would be tried with five filters.
    static TestHost() => (StbImageWrite.stbi_write_force_png_filter, StbImageWrite.stbi_write_png_compression_level) = (1, 1);

    /// <summary>Screens as they come, a small laptop, the smallest window, and the widest shape that controls are laid out for.</summary>
    public static readonly (int Width, int Height)[] Windows =
        [(1920, 1080), (3440, 1440), (1080, 1920), (1366, 768), (405, 720), (1080, 1440)];

    /// <summary>Draws the scene into artifacts/pictures and gives the file's path. WINDOW=all adds every window's view.</summary>
    public string Picture(string name)
    {
        // A change of the window would take from the finger what it holds.
        var isHeld = Input.Touches is [{ Phase: TouchPhase.Moved or TouchPhase.Stationary }];
        if (!isHeld && Environment.GetEnvironmentVariable("WINDOW") == "all")
            PictureInEveryWindow(name);
        return Draw(name);
    }

    // The same moment as each kind of window shows it, in files named after them.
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

        // Tests that run side by side may draw the same one.
        var draft = $"{path}.{Environment.ProcessId}";
        var pixels = new Pixels(Screen.Width, Screen.Height, new byte[Screen.Width * Screen.Height * 4]);
        Gpu.Use(gpu => gpu.ReadPixels(_painter, pixels));
        using (var file = File.Create(draft))
            new ImageWriter().WritePng(pixels.Bytes, pixels.Width, pixels.Height, ColorComponents.RedGreenBlueAlpha, file);
        File.Move(draft, path, overwrite: true);
        return path;
    }
}
