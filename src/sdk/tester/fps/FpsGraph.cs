/*
 * Turns the shared buffer of frame times into a mesh and two lines of text. FpsGraphDisplayer sets
 * Displayer right after it creates the graph, and everything else is read through that.
 * OnLateUpdate follows the edges in every frame, but rewrites the text and marks the mesh for Fill
 * only once per refresh interval.
 */
namespace Pelagon.TesterGUI.FpsCounter;

/// <summary>Draws a column for each frame: the longer the frame took, the higher the column. Two lines of text show statistics.</summary>
public sealed class FpsGraph : MeshGraphic
{
    const float MinFrameTime = 1 / 90f;
    const float MaxFrameTime = 0.1f;
    const float AverageWeight = 0.1f;
    const int Stripes = 16;
    const float PixelsPerFontUnit = 2;

    Label _extremes = null!;
    Label _average = null!;
    float _averageTime;
    /// <summary>
    /// Makes the first OnLateUpdate refresh at once.
    /// </summary>
    float _lastRefresh = float.NegativeInfinity;

    public FpsGraphDisplayer Displayer { get; set; } = null!;

    FPSCounterSettings Settings => Displayer.Settings;

    /// <summary>
    /// A frame of 1/90 s gets 3 rows, and one slightly longer than 0.1 s fills the height. For 1/60
    /// s and 40 rows, 0.00556 * 40 / 0.1 = 2.2 is rounded up to 3, which gives 6 rows.
    /// </summary>
    internal static int RowsFor(float seconds, int height) => seconds switch
    {
        FrameTimeBuffer.SpecialMarkerValue => height - 1,
        0 => 0,
        _ => Math.Clamp((int)MathF.Ceiling((seconds - MinFrameTime) * height / MaxFrameTime) + 3, 0, height),
    };

    protected override void OnStart()
    {
        foreach (var label in (Label[])[_extremes, _average])
            (label.Size, label.Alpha) = (Settings.fontSize * PixelsPerFontUnit, Settings.opacity * 1.5f);
    }

    protected override void OnLateUpdate()
    {
        var edges = Displayer.Edges;
        // Edges count y from the top, anchors from the bottom: 0.86 to 0.95 becomes 0.14 down to
        // 0.05.
        var area = Gemtide.Engine.Rect.Between(new(edges.X, 1 - edges.Z), new(edges.Y, 1 - edges.W));
        Rect.Set(area.Min, area.Max, default, default);
        if (Time.UnscaledNow - _lastRefresh < Settings.textureRefreshInterval)
            return;
        _lastRefresh = Time.UnscaledNow;
        WriteStatistics();
        MarkDirty();
    }

    protected override void Fill(Mesh mesh)
    {
        var (columns, rows) = (Settings.sampleCount, Settings.textureHeight);
        Cells(Settings.bgColor, 0, 0, columns, rows);
        // The step must not be 0, or the loop wouldn't end; the service ensures at least 16
        // samples. 240 columns give a stripe at every 15th.
        for (var column = 0; column < columns; column += columns / Stripes)
            Cells(Settings.bgColorAlt, column, 0, 1, rows);
        Cells(new Color32(128, 128, 128, 128), columns - 2, 0, 1, rows);
        Cells(Settings.guidesColor, 0, (int)(rows * 0.3f), columns, 1);
        Cells(Settings.guidesColor, 0, (int)(rows * 0.6f), columns, 1);
        foreach (var (column, seconds) in Displayer.Buffer.Index())
            Cells(seconds < 0 ? Settings.markerColor : Settings.plotColor, column, 0, 1, RowsFor(seconds, rows));

        void Cells(Color32 color, int x, int y, int width, int height)
        {
            // The index of the first new point has to be taken before the points are added, since
            // both triangles count from it.
            var (cell, first) = (Rect.Size / new Vector2(columns, rows), mesh.Points.Count);
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(x, y), new(x, y + height), new(x + width, y + height), new(x + width, y)])
                mesh.AddPoint((Rect.Area.Min + corner * cell).XYZ, color with { A = (byte)(color.A * Settings.opacity) });
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first, first + 2, first + 3);
        }
    }

    static string Ms(float seconds) => seconds == 0 ? "NaN" : $"{MathF.Ceiling(seconds * 1000)}ms";

    static string Fps(float seconds) => seconds == 0 ? "NaN" : $"{MathF.Round(10 / seconds) / 10} FPS";

    void WriteStatistics()
    {
        var (last, (lowest, highest)) = (Displayer.Buffer.LastAddeValue, Displayer.Buffer.GetMinMaxFromRange());
        // An average of 0 means that there is none yet. Later each refresh moves it a tenth of the
        // way: from 10 ms, a last frame of 20 ms leads to 11 ms.
        _averageTime = _averageTime == 0 ? last : float.Lerp(_averageTime, last, AverageWeight);
        // Low and high refer to the frame rate, so the longest frame is the low one.
        _extremes.Text = $"Low: {Ms(highest)}/{Fps(highest)} High: {Ms(lowest)}/{Fps(lowest)}";
        _average.Text = $"Current average  {Fps(_averageTime)} last time {Ms(last)} ";
    }
}
