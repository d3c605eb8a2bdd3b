using System.Diagnostics;
using Vexo.Play;
using Vexo.UI;

namespace Gemtide.Bench;

/// <summary>
/// Clicks the buttons that lead to other screens, and closes each screen again. The first round measures how fast the screens open, the
/// later rounds whether memory grows.
/// </summary>
public sealed class Screens : Figure
{
    const int Rounds = 30;

    static readonly string[] OnBoard =
        ["counters/menu", "counters/coins", "location/village", "features/album", "features/wake-up", "GameplayMissionsBarPrefab"];

    static readonly string[] InMenu = ["to-map", "to-friends", "to-invite", "to-leaderboard", "to-news", "edit-profile"];

    readonly Painter _painter = new();
    readonly PlayedGame _game = Veteran.Start();

    bool IsOpen(string button) => button switch
    {
        "counters/menu" => _game.Shown("Menu/panel") != null,
        "location/village" => MatchManager.Instance.IsLocationShown,
        _ => PopupManager.Instance.CurrentPopup is { Object.ActiveInHierarchy: true },
    };

    public override IEnumerable<Row> Measure()
    {
        // Compiles the game's code in advance. The real program does this too, once the board is playable.
        FirstUse.Prepare();
        Thread.Sleep(TimeSpan.FromSeconds(3));
        var beside = _game.Find("sets/board").GetAllInChildren<SideButtonBase>().Where(button => button.IsActiveAndEnabled);
        string[] buttons = [.. OnBoard, .. beside.Select(button => $"Holder/{button.Name.Replace("(Clone)", "")}"), .. InMenu];

        var rows = buttons.Select(button => new Row($"Click to first frame: {button}", "ms", Visit(button, Timed), "budget", 100)).ToList();
        var first = Held();
        for (var round = 1; round < Rounds; round++)
            Array.ForEach(buttons, button => Visit(button, Untimed));
        var last = Held();
        _game.Dispose();
        return
        [
            .. rows,
            new Row($"Memory held after {Rounds} rounds of {buttons.Length} screens", "MB", last.Heap, "after one", first.Heap, 1.05),
            new Row("The whole process then", "MB", last.Resident, "after one", first.Resident, 1.05),
            new Row("Textures on the graphics card then", "MB", last.Textures, "after one", first.Textures, 1.05),
        ];
    }

    double Visit(string button, Func<string, double> open)
    {
        if (InMenu.Contains(button))
            _game.InMenu();
        _game.Press(_game.PixelOf(_game.Find(button)));
        var milliseconds = open(button);
        _game.Pass(1.5f);
        Draw();

        if (button == "counters/menu")
            _game.Tap("Menu/panel/close");
        if (button == "location/village")
            _game.LeaveVillage();
        _game.ClosePopups();
        _game.ForgetRecords();
        return milliseconds;
    }

    // Runs frames at the pace of a real window until the button's screen is open. Only the last frame is sent to the graphics card, which
    // on a test machine may be emulated and slow.
    double Timed(string button)
    {
        Draw();
        var watch = Stopwatch.StartNew();
        Input.Release();
        for (var frames = 1; ; frames++)
        {
            Frame.Step(TestHost.FrameSeconds);
            _painter.PaintScene();
            if (IsOpen(button))
                break;
            if (frames > 300)
                throw new TimeoutException($"{button} opens nothing.");
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, frames * TestHost.FrameSeconds - watch.Elapsed.TotalSeconds)));
        }
        OffScreen.Run((gpu, _) => gpu.Draw(_painter));
        return watch.Elapsed.TotalMilliseconds;
    }

    double Untimed(string button)
    {
        _game.Release();
        _game.Until(() => IsOpen(button), what: $"{button} opens its screen");
        return 0;
    }

    void Draw()
    {
        _painter.PaintScene();
        OffScreen.Run((gpu, device) =>
        {
            gpu.Draw(_painter);
            device.Present();
        });
    }

    (double Heap, double Resident, double Textures) Held()
    {
        _game.Pass(5);
        Draw();
        _game.ForgetRecords();

        // Clears the tester overlay's console. Its number of lines is limited, but until it is full, its growth would look like a memory
        // leak.
        Pelagon.Core.GetService<Pelagon.TesterGUI.TesterGUIService>()!.Console.Clear();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        var textures = 0L;
        OffScreen.Run((gpu, _) => textures = gpu.TextureBytes);
        return (GC.GetTotalMemory(forceFullCollection: false) / 1e6, Environment.WorkingSet / 1e6, textures / 1e6);
    }
}
