using Pelagon.Engine;

namespace Pelagon.TesterGUI.FpsCounter;

public sealed class FPSCounterSettings
{
    /// <summary>If false, the measurement begins when the tester overlay or the graph is first shown.</summary>
    public bool captureInTheBackground = true;

    /// <summary>The number of columns in the graph, one for each frame.</summary>
    public int sampleCount = 240;

    /// <summary>The number of rows in the graph.</summary>
    public int textureHeight = 40;
    public Color32 plotColor = new(0, 255, 0);
    public Color32 guidesColor = new(51, 178, 178, 128);
    public Color32 bgColor = new(31, 102, 76, 153);
    public Color32 bgColorAlt = new(102, 128, 128, 153);
    public Color32 markerColor = new(230, 51, 51);
    public Rect initialRectNormalized = new(0.01f, 0.01f, 0.98f, 0.2f);
    public int fontSize = 20;
    public float opacity = 0.6f;
    public float textureRefreshInterval = 0.1f;
}

/// <summary>The durations of the latest frames in seconds. A marker between two frames is stored as SpecialMarkerValue.</summary>
public sealed class FrameTimeBuffer(int length) : Buffer<float>(length)
{
    public const float SpecialMarkerValue = -1;

    /// <summary>Returns the shortest and the longest duration of a frame; both are 0 if there is no frame.</summary>
    public (float Lowest, float Highest) GetMinMaxFromRange()
    {
        var frames = this.Where(seconds => seconds > 0).DefaultIfEmpty();
        return (frames.Min(), frames.Max());
    }
}

/// <summary>
/// Measures how long frames take, and can show the times in a graph above everything else, even while the tester overlay is closed.
/// </summary>
[RequiredServices(typeof(TesterGUIService), typeof(ISceneComponentHostService))]
public sealed class FpsCounterService : CoreService
{
    const int FewestSamples = 16;

    FrameTimeBuffer _samples = null!;
    bool _isMeasuring;

    public FpsGraphDisplayer Displayer { get; private set; } = null!;
    public bool IsVisible => Displayer.IsShown;

    public void Show() => SetVisbile(true);

    public void Hide() => SetVisbile(false);

    public void SetVisbile(bool visible)
    {
        if (visible == IsVisible)
            return;
        if (visible)
            Displayer.UseStoredEdges(FpsGraphDisplayer.AtBottom);
        Displayer.IsShown = visible;
        MeasureIf(visible);
    }

    public void PlaceFPSMarker(string description) => _samples.Add(FrameTimeBuffer.SpecialMarkerValue);

    protected override void Initialize()
    {
        var settings = TesterGUIConfigNode.Current.fpsCounterSettings;
        settings.sampleCount = Math.Max(settings.sampleCount, FewestSamples);
        Displayer = new FpsGraphDisplayer(settings, _samples = new FrameTimeBuffer(settings.sampleCount));
        MeasureIf(settings.captureInTheBackground);
        Core.GetService<TesterGUIService>()!.OnVisibilityChanged += MeasureIf;
    }

    protected override void Deinitialize()
    {
        Hide();
        Core.GetService<TesterGUIService>()!.OnVisibilityChanged -= MeasureIf;
        Core.SceneComponentHost!.Update -= Sample;
    }

    void MeasureIf(bool isWanted)
    {
        if (isWanted && !_isMeasuring)
            Core.SceneComponentHost!.Update += Sample;
        _isMeasuring |= isWanted;
    }

    void Sample() => _samples.Add(Time.RealDelta);
}
