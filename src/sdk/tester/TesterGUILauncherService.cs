/*
 * Recognizes a drag through the screen's corners and then shows the overlay. Each frame,
 * FollowFinger takes the first touch, ZoneOf turns its position into a corner, and Track compares
 * that with the next corner in the configured sequence. The progress lies in _currentSequenceIndex
 * and _lastCorner, which Reset clears when a new touch begins, at a wrong corner and after a
 * complete sequence. OpenTesterGUIButton reaches the same Show call by a click.
 */
using Pelagon.Engine;

namespace Pelagon.TesterGUI;

public enum ScreenCorner { TopLeft, BottomLeft, TopRight, BottomRight, None }

/// <summary>Opens the tester overlay when a finger is dragged through the configured corners of the screen in order.</summary>
[RequiredServices, InitializeAfterServices(typeof(ISceneComponentHostService), typeof(ITesterGUIService))]
public sealed class TesterGUILauncherService : CoreService
{
    LauncherConfiguration _configuration = new();
    /// <summary>
    /// The zone of the previous move, so that a finger resting in a corner for many frames counts
    /// once.
    /// </summary>
    ScreenCorner _lastCorner = ScreenCorner.None;
    int _currentSequenceIndex;

    protected override void Initialize()
    {
        var node = TesterGUIConfigNode.Current;
        _configuration = node.launcherConfiguration;
        if (_configuration.sequence is not { Count: >= 3 })
            Log.Info($"[{nameof(TesterGUILauncherService)}] Not starting, sequence too short");
        else if (!node.generalConfiguration.disableTesterGUI)
            Core.SceneComponentHost?.Update += FollowFinger;
    }

    protected override void Deinitialize() => Core.SceneComponentHost?.Update -= FollowFinger;

    void FollowFinger()
    {
        if (EngineInput.Touches is [{ Phase: TouchPhase.Began }, ..])
            Reset();
        if (EngineInput.Touches is [{ Phase: TouchPhase.Moved } touch, ..])
            Track(ZoneOf(touch.Position / Screen.Size));
    }

    ScreenCorner ZoneOf(Vector2 share)
    {
        // With a corner size of 0.2, the limits are 0.2 and 0.8. As Y grows upwards, (0.1, 0.9) is
        // the top left corner, and (0.5, 0.9) is none.
        var (near, far) = (_configuration.cornerSize, 1 - _configuration.cornerSize);
        return (Left: share.X <= near, Right: share.X >= far, Top: share.Y >= far, Bottom: share.Y <= near) switch
        {
            { Left: true, Top: true } => ScreenCorner.TopLeft,
            { Left: true, Bottom: true } => ScreenCorner.BottomLeft,
            { Right: true, Top: true } => ScreenCorner.TopRight,
            { Right: true, Bottom: true } => ScreenCorner.BottomRight,
            _ => ScreenCorner.None,
        };
    }

    void Track(ScreenCorner zone)
    {
        // Leaving a corner is noted but keeps the progress, so the finger may cross the space
        // between corners. Coming back to the same corner then counts as a new visit.
        if (zone == _lastCorner || (_lastCorner = zone) == ScreenCorner.None)
            return;
        var isExpected = zone == _configuration.sequence[_currentSequenceIndex];
        if (isExpected && ++_currentSequenceIndex < _configuration.sequence.Count)
            return;
        // This also forgets the last corner, so the next move is judged as a new start. If the
        // wrong corner is the first one of the sequence, the drag can go on from there without
        // lifting the finger.
        Reset();
        if (isExpected)
            Core.GetService<ITesterGUIService>()?.Show();
    }

    void Reset() => (_currentSequenceIndex, _lastCorner) = (0, ScreenCorner.None);
}

/// <summary>Opens the tester overlay when the button on the same object is clicked.</summary>
public sealed class OpenTesterGUIButton : Component
{
    public bool OpenOnStart { get; set; }

    protected override void OnStart()
    {
        this.Get<UiButton>()?.Clicked.Add(Open);
        if (OpenOnStart)
            Open();
    }

    static void Open() => Core.GetService<ITesterGUIService>()?.Show();
}
