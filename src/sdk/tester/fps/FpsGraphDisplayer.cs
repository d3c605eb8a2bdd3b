namespace Pelagon.TesterGUI.FpsCounter;

/// <summary>Shows, hides and places the graph of frame durations. The graph's scene objects exist only while it is shown.</summary>
public sealed class FpsGraphDisplayer
{
    // The edges are x start, x end, y start and y end, in fractions of the screen's size from its upper left corner.
    public static readonly string[] EdgeKeys = ["fpsXStart", "fpsXEnd", "fpsYStart", "fpsYEnd"];
    public static readonly Vector4 OnTop = new(0.025f, 0.98f, 0.01f, 0.12f);
    public static readonly Vector4 AtBottom = new(0.02f, 0.98f, 0.86f, 0.95f);

    SceneObject? _canvas;

    public FpsGraphDisplayer(FPSCounterSettings settings, FrameTimeBuffer buffer)
    {
        (Settings, Buffer) = (settings, buffer);
        SetRect(settings.initialRectNormalized, normalized: true);
    }

    public FPSCounterSettings Settings { get; }
    public FrameTimeBuffer Buffer { get; }
    public Vector4 Edges { get; set; }

    public bool IsShown
    {
        get => _canvas is not null;
        set
        {
            _canvas?.Destroy();
            _canvas = value ? UIStyles.Template(UIStyles.graph).Instantiate() : null;
            _canvas.GetInChildren<FpsGraph>()?.Displayer = this;
        }
    }

    /// <param name="normalized">Whether the rectangle is in fractions of the screen's size. If false, it is in pixels.</param>
    public void SetRect(Rect rect, bool normalized) => Edges = new Vector4(rect.X, rect.XMax, rect.Y, rect.YMax)
        / (normalized ? Vector4.One : new Vector4(Screen.Width, Screen.Width, Screen.Height, Screen.Height));

    public void UseStoredEdges(Vector4 defaults) =>
        Edges = new Vector4([.. EdgeKeys.Select((key, edge) => new FloatParam(key, defaults[edge]).Value)]);
}
