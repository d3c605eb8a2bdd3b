/*
 * Launches a fresh child process for each sample, blocks until it prints its first line and then
 * kills it, so runtime start-up counts on both sides. One child shows a scene that holds just a
 * camera, the other a plain MonoGame game that prints a line after each frame. Compare alternates
 * the two, and the row accepts a ratio of up to 2.
 */
using System.Diagnostics;
using Xna = Microsoft.Xna.Framework;

namespace Gemtide.Bench;

/// <summary>Measures the time from a process's start to the first frame of an empty scene, compared with a bare MonoGame window.</summary>
public sealed class EmptyWindow : Figure
{
    public override IEnumerable<Row> Measure()
    {
        Environment.SetEnvironmentVariable("SDL_VIDEODRIVER", "offscreen");
        var costs = Compare(() => UntilFirstLine(ShowEmptyScene), () => UntilFirstLine(ShowBareWindow));
        return [new Row("Process start to first frame of an empty scene", "ms", costs[0].Milliseconds,
            "empty MonoGame window", costs[1].Milliseconds, Most: 2)];
    }

    static Action ShowEmptyScene => () => Window.Run("Empty", () => new SceneObject("camera").Add<Camera>());

    static Action ShowBareWindow => () => new BareWindow().Run();

    static void UntilFirstLine(Action program)
    {
        using Process process = Isolated.Start(program);
        process.StandardOutput.ReadLine();
        process.Kill();
    }

    sealed class BareWindow : Xna.Game
    {
        public BareWindow() => _ = new Xna.GraphicsDeviceManager(this);

        protected override void Draw(Xna.GameTime time) => GraphicsDevice.Clear(Xna.Color.Black);

        protected override void EndDraw()
        {
            // The base call presents the frame, so it has to come before the line that stops the
            // clock.
            base.EndDraw();
            Console.WriteLine("First frame");
        }
    }
}
