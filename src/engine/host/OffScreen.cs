using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Gemtide.Engine;

/// <summary>A graphics device without a window to look at, on a thread of its own, since it can't change threads.</summary>
static class OffScreen
{
    static readonly BlockingCollection<Task> Work = [];
    static Xna.Game? _game;
    static Gpu? _gpu;

    static OffScreen() => new Thread(Serve) { IsBackground = true, Name = "Off-screen drawing" }.Start();

    /// <summary>Returns when the work is done, so it may read the scene.</summary>
    public static void Run(Action<Gpu, GraphicsDevice> work)
    {
        var task = new Task(() => work(_gpu ??= Open(), _game!.GraphicsDevice));
        Work.Add(task);
        task.GetAwaiter().GetResult();
    }

    static void Serve()
    {
        foreach (var task in Work.GetConsumingEnumerable())
            task.RunSynchronously();
    }

    static Gpu Open()
    {
        if (OperatingSystem.IsLinux())
            Sdl.SetHint("SDL_VIDEODRIVER"u8, "offscreen"u8);
        Sdl.SetHint("SDL_NO_SIGNAL_HANDLERS"u8, "1"u8);
        _game ??= new Xna.Game();
        try
        {
            ((Xna.IGraphicsDeviceManager)new Xna.GraphicsDeviceManager(_game)).CreateDevice();
        }
        catch (NoSuitableGraphicsDeviceException failure)
        {
            throw new NoGraphicsException(failure);
        }
        return new Gpu(_game.GraphicsDevice);
    }
}
