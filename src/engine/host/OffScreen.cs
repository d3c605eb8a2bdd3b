using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Gemtide.Engine;

/// <summary>A graphics device without a visible window. It has its own thread, because a device can only be used on one thread.</summary>
static class OffScreen
{
    static readonly BlockingCollection<Task> Work = [];

    // Opened at the first use. If that fails, every later use fails too, without another attempt.
    static readonly Lazy<(Gpu Gpu, Xna.Game Game)> Card = new(Open);

    static OffScreen() => new Thread(Serve) { IsBackground = true, Name = "Off-screen drawing" }.Start();

    /// <summary>
    /// Runs the work and waits until it is done. While the main thread waits, the scene can't change, so the work may read it.
    /// </summary>
    public static void Run(Action<Gpu, GraphicsDevice> work)
    {
        var task = new Task(() => work(Card.Value.Gpu, Card.Value.Game.GraphicsDevice));
        Work.Add(task);
        task.GetAwaiter().GetResult();
    }

    static void Serve()
    {
        foreach (var task in Work.GetConsumingEnumerable())
            task.RunSynchronously();
    }

    static (Gpu Gpu, Xna.Game Game) Open()
    {
        if (OperatingSystem.IsLinux())
            Sdl.SetHint("SDL_VIDEODRIVER"u8, "offscreen"u8);
        Sdl.SetHint("SDL_NO_SIGNAL_HANDLERS"u8, "1"u8);
        var game = new Xna.Game();
        try
        {
            ((Xna.IGraphicsDeviceManager)new Xna.GraphicsDeviceManager(game)).CreateDevice();
        }
        catch (NoSuitableGraphicsDeviceException failure)
        {
            throw new NoGraphicsException(failure);
        }
        return (new Gpu(game.GraphicsDevice), game);
    }
}
