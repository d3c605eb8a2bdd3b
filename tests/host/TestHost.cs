using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Gemtide.Testing;

/// <summary>
/// Runs the real engine without a window, frame by frame, when the test says so. Only one host can exist at a time in a process.
/// </summary>
public partial class TestHost : IDisposable
{
    public const float FrameSeconds = 1 / 60f;

    static readonly TimeSpan FrameSpan = TimeSpan.FromSeconds(1 / 60.0);
    static readonly SemaphoreSlim OneAtATime = new(1);
    static Task _lastWork = Task.CompletedTask;

    readonly ConcurrentQueue<LogLine> _log = [];
    readonly SynchronizationContext? _outerContext = SynchronizationContext.Current;
    readonly Painter _painter = new();
    readonly ScratchFolder? _ownHome;
    Recording? _recording;
    bool _disposed;

    /// <param name="home">The player's folder. The default is a new folder that is deleted at the end.</param>
    public TestHost(Action? startGame = null, string? home = null, ManualClock? clock = null, int width = 1080, int height = 1920)
    {
        OneAtATime.Wait();
        Folders.Home = home ?? (_ownHome = new ScratchFolder()).Path;
        Engine.Clock.Provider = Clock = clock ?? new ManualClock();
        Engine.Log.Output = Note;
        Device.Browser = OpenedAddresses.Add;
        Gpu.Use = DrawOrSkip;
        Display.AttentionSeeker = () => CallsForAttention++;
        Screen.Resize(width, height);
        Lifetime.Begin(startGame ?? (() => { }));
    }

    public ManualClock Clock { get; }
    public List<Uri> OpenedAddresses { get; } = [];

    /// <summary>How often the window would have blinked in the taskbar.</summary>
    public int CallsForAttention { get; private set; }

    /// <summary>All lines that were logged so far, by any thread.</summary>
    public string[] Log => [.. _log.Select(line => line.Text)];

    public string[] Errors =>
        [.. _log.Where(line => line.Type is not (LogType.Log or LogType.Warning)).Select(line => $"{line.Text}\n{line.Stack}".Trim())];

    public string[] Warnings => [.. _log.Where(line => line.Type == LogType.Warning).Select(line => line.Text)];

    /// <summary>
    /// If true, each frame is also prepared for drawing, though never sent to the graphics card. Tests need this if they check the trails
    /// behind moving objects or measure what a frame costs.
    /// </summary>
    public bool Paints { get; set; }

    /// <summary>
    /// The longest real time that a frame waits for background work. By default it is so long that such work takes no game time, even on a
    /// busy machine.
    /// </summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The game time that passes in a frame. With longer frames, like those of a slow machine, a long test takes less real time.
    /// </summary>
    public float SecondsPerFrame { get; set; } = FrameSeconds;

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            WaitForRealWork();
            Clock.Advance(FrameSpan * (SecondsPerFrame / FrameSeconds));
            Frame.Step(SecondsPerFrame);
            _recording?.Take(SecondsPerFrame);
            if (Paints)
                _painter.PaintScene();
        }
    }

    /// <summary>Runs a single frame that takes this long, as when the machine is stuck for a moment.</summary>
    public void Stall(float seconds) => Frame.Step(seconds);

    public void Pass(float seconds) => Step((int)MathF.Ceiling(seconds / SecondsPerFrame - 0.001f));

    /// <summary>
    /// Runs frames until the condition is true. Fails after this many seconds of game time, and then five seconds of real time.
    /// </summary>
    public void Until(Func<bool> condition, float seconds = 30, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var waited = 0f; !condition(); waited += SecondsPerFrame)
        {
            // The condition may depend on a message from a socket, which takes real time to arrive.
            if (waited > seconds)
                Thread.Sleep(TimeSpan.FromSeconds(SecondsPerFrame));
            if (waited > seconds + 5)
                throw new TimeoutException($"Still not after {seconds:0} s: {what}{Obstacle}");
            Step();
        }
    }

    /// <summary>The last active object whose path ends with this name, or null if there is none.</summary>
    public SceneObject? Shown(string name) => Scene.RootList.SelectMany(Active).LastOrDefault(found => IsCalled(found, name))?.Object;

    public SceneObject Find(string name) => Shown(name) ?? throw new InvalidOperationException($"Nothing called \"{name}\" is shown.");

    public Vector2 PixelOf(SceneObject target) => Camera.Main!.WorldToScreen(target.Transform.ToWorld(target.Rect.Area.Center.XYZ));

    /// <summary>Taps on the middle of the object. If something else covers that point, it gets the tap instead.</summary>
    public void Tap(string name) => Tap(PixelOf(Find(name)));

    public void Tap(Vector2 pixel)
    {
        Press(pixel);
        Release();
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 6)
    {
        Press(from);
        for (var i = 1; i <= frames; i++)
            Move(Vector2.Lerp(from, to, i / (float)frames));
        Release();
    }

    public void Press(Vector2 pixel) => StepAfter(() => Input.Press(pixel));

    public void Move(Vector2 pixel) => StepAfter(() => Input.Move(pixel));

    public void Release() => StepAfter(Input.Release);

    /// <summary>
    /// Turns the mouse wheel over an object and waits until its list rests. A negative number scrolls towards the end of the list.
    /// </summary>
    public void Wheel(string name, float notches)
    {
        Input.Move(PixelOf(Find(name)));
        Input.TurnWheel(notches);
        Pass(0.75f);
    }

    public void Type(string text) => StepAfter(() => Array.ForEach([.. text], Input.Type));

    public void Key(Key key, bool down) => StepAfter(() => Keyboard.Change(key, down));

    /// <summary>Presses a key for a moment, and also types its character.</summary>
    public void Strike(Key key)
    {
        Input.Type((char)key);
        Key(key, down: true);
        Key(key, down: false);
    }

    public void Resize(int width, int height) => StepAfter(() => Screen.Resize(width, height));

    public void Focus(bool focused) => StepAfter(() => Lifetime.Focus(focused));

    public void Pause(bool paused) => StepAfter(() => Lifetime.Pause(paused));

    /// <summary>Begins to record all that a player would hear.</summary>
    public Recording Record() => _recording ??= new Recording();

    /// <summary>
    /// Makes the game decode a picture only when it draws it. A long run that draws nothing would otherwise spend half its time on
    /// decoding.
    /// </summary>
    public static void DecodeOnlyWhatIsDrawn() => Texture.Preloads = false;

    /// <summary>
    /// Makes a run repeatable: random visual details depend only on the seed, and background tasks run one after the other.
    /// </summary>
    public static void LeaveNothingToChance(int seed)
    {
        Chance.Source = new Random(seed);
        Background.Begin = work => _lastWork = Follow(_lastWork, work);

        static async Task Follow(Task earlier, Func<Task> work)
        {
            await earlier.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
            await work().ConfigureAwait(false);
        }
    }

    /// <summary>Returns how many bytes the work allocates on this thread.</summary>
    public static long Garbage(Action work)
    {
        // Collects first. A collection that ended during the work would count the unused part of the thread's buffer as allocated.
        GC.Collect();
        var before = GC.GetAllocatedBytesForCurrentThread();
        work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>Deletes the host's own records, such as the log, so that they don't count as the game's memory.</summary>
    public virtual void ForgetRecords() => _log.Clear();

    public virtual void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        Lifetime.End();
        _recording?.Dispose();
        Engine.Log.Output = Engine.Log.ToTerminal;
        Engine.Clock.Provider = TimeProvider.System;
        SynchronizationContext.SetSynchronizationContext(_outerContext);
        _ownHome?.Dispose();
        OneAtATime.Release();
    }

    /// <summary>The likely reason for a time-out, which is added to its message.</summary>
    protected virtual string? Obstacle => null;

    /// <summary>Waits for background work; each frame begins with this.</summary>
    public virtual void WaitForRealWork()
    {
        var start = Stopwatch.GetTimestamp();
        for (var spin = new SpinWait(); Background.IsBusy && Stopwatch.GetElapsedTime(start) < Patience;)
            spin.SpinOnce();
    }

    static IEnumerable<Transform> Active(Transform root) => root.Object.IsRunning ? root.Children.SelectMany(Active).Prepend(root) : [];

    static bool IsCalled(Transform target, string name) =>
        $"/{target.Path}".Replace("(Clone)", "").EndsWith($"/{name}", StringComparison.Ordinal);

    void StepAfter(Action change)
    {
        change();
        Step();
    }

    void Note(LogLine line)
    {
        _log.Enqueue(line);
        if (Isolated.IsChild)
            Engine.Log.Print(line);
    }
}
