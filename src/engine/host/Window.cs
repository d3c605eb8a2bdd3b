using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Gemtide.Engine;

public static class Window
{
    /// <summary>How long the program may take to end before it is killed. It normally takes far less.</summary>
    const int MillisecondsToEnd = 5000;

    /// <summary>
    /// Opens the window and runs the game until it ends. If this machine can't draw, shows the player a message and returns false.
    /// </summary>
    public static bool Run(string title, Action startGame)
    {
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInOrder);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInOrder);
        Sdl.SetHint("SDL_NO_SIGNAL_HANDLERS"u8, "1"u8);
        Sdl.SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH"u8, "1"u8);

        // The game doesn't use gamepads. Under Wine, looking for them sometimes crashes the program when it ends.
        Sdl.SetHint("SDL_XINPUT_ENABLED"u8, "0"u8);

        // Without this, the game would look blurred where Windows scales the display.
        Sdl.SetHint("SDL_WINDOWS_DPI_AWARENESS"u8, "permonitorv2"u8);

        // If XDG_RUNTIME_DIR is missing, there is no desktop. The display library named below would then log a useless error, so its log is
        // switched off.
        if (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
            NativeLog.Hush("libwayland-client.so.0", "wl_log_set_handler_client");

        // Loads the window's last place while the window library starts.
        var place = Task.Run(WindowPlace.Load);

        Speaker.SwitchOn();
        using var loop = new WindowLoop(title, place, startGame);
        try
        {
            loop.Run();
            Log.Milestone($"Closed at {loop.FramesPerSecond:0.0} frames a second, after {Time.Real:0} s");
            return true;
        }
        catch (NoSuitableGraphicsDeviceException)
        {
            Complaint.Show(NoGraphicsException.Advice);
            return false;
        }
        finally
        {
            loop.TakeOver();
            Lifetime.End();
            new Thread(EndAnyway) { IsBackground = true, Name = "End" }.Start();
            Speaker.SwitchOff();
        }
    }

    // Kills the program if it hangs while ending, for example because a sound device doesn't answer. Otherwise, the player couldn't start
    // the game again. Nothing is lost, because everything has been saved by then.
    static void EndAnyway()
    {
        Thread.Sleep(MillisecondsToEnd);
        Process.GetCurrentProcess().Kill();
    }

    static void QuitInOrder(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Device.Quit();
    }
}

sealed class WindowLoop : Xna.Game
{
    readonly Thread _starter;
    readonly Painter _painter = new();
    readonly WindowState _state = new();
    readonly Xna.GraphicsDeviceManager _graphics;
    readonly WindowPlace _place;
    NativeWindow _window = null!;
    Gpu _gpu = null!;
    long _lastFrame;
    long _nextFrame;
    float? _firstDrawnAt;

    public WindowLoop(string title, Task<WindowPlace?> lastPlace, Action startGame)
    {
        var displays = NativeWindow.Displays;
        _place = lastPlace.Result?.On(displays) ?? WindowPlace.First(displays[0]);

        // The game needs no graphics card to build its scene, so it does this on another thread while the graphics driver starts.
        var opening = _place.OpensAt(displays);
        _state.Resize(opening.Width, opening.Height);
        _starter = new Thread(() => Lifetime.Begin(startGame)) { IsBackground = true };
        _starter.Start();

        _graphics = new Xna.GraphicsDeviceManager(this)
        {
            PreferredBackBufferWidth = _place.Content.Width,
            PreferredBackBufferHeight = _place.Content.Height,
            PreferredDepthStencilFormat = DepthFormat.Depth24Stencil8,
        };
        Window.Title = title;
        Window.AllowUserResizing = true;
        Window.TextInput += OnTyped;
        IsMouseVisible = true;
        IsFixedTimeStep = false;
        InactiveSleepTime = TimeSpan.Zero;
    }

    public float FramesPerSecond => Time.Frame / (Time.Real - (_firstDrawnAt ?? 0));

    /// <summary>Waits until the game has started, and makes the window's thread the game's main thread.</summary>
    public void TakeOver()
    {
        _starter.Join();
        MainThread.Claim();
    }

    protected override void Initialize()
    {
        base.Initialize();
        if (Sdl.VideoDriver == "offscreen" && Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is null)
            Log.Warning("There is no display to open a window on, so the game runs unseen.");
        _window = new NativeWindow(Window.Handle, _place);
        _gpu = new Gpu(GraphicsDevice);

        // Warms up the graphics card while the thread _starter is still building the scene.
        _gpu.WarmUp();
        TakeOver();

        Sdl.Mouse += OnMouse;
        Sdl.Wheel += Input.TurnWheel;
        Sdl.KeyChanged += Keyboard.Change;
        Device.Copied += Sdl.SetClipboard;
        Sdl.PasteWanted += () => MainThread.Post(() => Input.Paste(Sdl.GetClipboard()));
        Sdl.WindowChanged += change => MainThread.Post(() => _state.Apply(change));
        Sdl.WindowChanged += _ => MainThread.Post(_window.OnChanged);
        Sdl.FullScreenWanted += () => MainThread.Post(_window.SwitchFullScreen);
        Sdl.Watch();
        OfferDisplay();
        _window.Restore();
        _lastFrame = Stopwatch.GetTimestamp();
    }

    protected override void OnExiting(object sender, Xna.ExitingEventArgs args)
    {
        _window.NotePlace();
        base.OnExiting(sender, args);
    }

    protected override void Update(Xna.GameTime time)
    {
        // MonoGame calls Update twice before the first Draw: once before it shows the window, whose size isn't right yet, and once after.
        var isShown = Time.Frame > 0;
        if (isShown)
            FollowWindow();
        if (Time.Frame == 1 && _firstDrawnAt is null && _state.IsVisible)
        {
            // Rebind also resets the vertical synchronisation, so it is set again.
            Sdl.Rebind(Window.Handle);
            Sdl.ShowEvery(Display.VSyncCount);
            return;
        }

        var now = Stopwatch.GetTimestamp();
        var seconds = (float)Stopwatch.GetElapsedTime(_lastFrame, now).TotalSeconds;
        _lastFrame = now;

        Frame.Step(seconds);
        if (!isShown)
            LoadFirstPicture();
        if (Device.WantsToQuit)
            Exit();
    }

    protected override bool BeginDraw()
    {
        if (_state.IsVisible)
            return base.BeginDraw();
        WaitForNextFrame();
        return false;
    }

    protected override void Draw(Xna.GameTime time)
    {
        _painter.PaintScene();
        _gpu.Draw(_painter, isFrame: true);
    }

    protected override void EndDraw()
    {
        base.EndDraw();
        if (_firstDrawnAt is null)
            Log.Milestone($"First frame after {Device.SecondsSinceProcessStart:0.00} s");
        _firstDrawnAt ??= Time.Real;
        WaitForNextFrame();
    }

    void OfferDisplay()
    {
        var monitor = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        Display.Size = new Vector2(monitor.Width, monitor.Height);
        Display.Resizer = _window.Resize;
        Display.AttentionSeeker = _window.AskForAttention;
        Display.Raiser = _window.ComeForward;
        Display.VSyncChanged = () => Sdl.ShowEvery(Display.VSyncCount);
        Gpu.Use = work => work(_gpu);
    }

    void FollowWindow()
    {
        var back = GraphicsDevice.PresentationParameters;
        _state.Resize(back.BackBufferWidth, back.BackBufferHeight);
    }

    /// <summary>Loads the textures of the first frame before the window opens. Until they are loaded, the window would be empty.</summary>
    void LoadFirstPicture()
    {
        _painter.PaintScene();
        _gpu.Load(_painter);
    }

    void OnTyped(object? sender, Xna.TextInputEventArgs typed)
    {
        if (typed.Character != '\r' || !Sdl.IsAltHeld)
            Input.Type(typed.Character);
    }

    void OnMouse(Vector2 position, bool? down)
    {
        position.Y = Screen.Height - position.Y;
        Input.Move(position);
        if (down == true)
            Input.Press(position);
        if (down == false)
            Input.Release();
    }

    /// <summary>Keeps the game from running faster than <see cref="Frame.TargetRate"/>.</summary>
    void WaitForNextFrame()
    {
        var (now, period) = (Stopwatch.GetTimestamp(), Stopwatch.Frequency / Math.Max(Frame.TargetRate, 1));
        _nextFrame = Math.Max(_nextFrame + period, now - period);
        var milliseconds = (int)Stopwatch.GetElapsedTime(now, _nextFrame).TotalMilliseconds;
        if (milliseconds > 0)
            Thread.Sleep(milliseconds);
    }
}
