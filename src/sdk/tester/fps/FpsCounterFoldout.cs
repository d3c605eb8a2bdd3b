/*
 * Fills a panel that controls the frame graph, and adds nothing if the counter service is missing
 * or not initialized. The buttons act on the service, the opacity slider on its settings, and
 * AddPositioning ties four sliders to the displayer's Edges. The graph reads edges and settings by
 * itself, so nothing here redraws it.
 */
using static Pelagon.TesterGUI.FpsCounter.FpsGraphDisplayer;

namespace Pelagon.TesterGUI.FpsCounter;

public sealed class FpsCounterFoldout : ITesterGUIFoldout
{
    /// <summary>
    /// Has the order of EdgeKeys and of the components of Edges and the presets, because one index
    /// is used for all of them.
    /// </summary>
    static readonly string[] EdgeLabels = ["X Start", "X End", "Y Start", "Y End"];

    public string Name => "FPS Counter";

    public void FillContent(IElementFactory factory)
    {
        if (Core.GetService<FpsCounterService>() is not { IsInitialized: true } counter)
            return;
        factory.Add(factory.GetButton("Show Fps Counter", counter.Show)).EnabledWhile(() => !counter.IsVisible);
        factory.Add(factory.GetButton("Hide Fps Counter", counter.Hide)).EnabledWhile(() => counter.IsVisible);
        factory.Add(factory.GetSlider("Opacity", "fpsOpacity", 0.8f, opacity => counter.Displayer.Settings.opacity = opacity)).Min = 0.2f;
        AddPositioning(factory.GetSubFactory("Positioning"), counter.Displayer);
        TimeFoldout.AddFrameRateSlider(factory);
        factory.AddButton("Place marker", () => counter.PlaceFPSMarker(""));
    }

    static void AddPositioning(IElementFactory factory, FpsGraphDisplayer displayer)
    {
        var sliders = new List<Slider>();
        foreach (var (edge, label) in EdgeLabels.Index())
            sliders.Add(factory.Add(factory.GetSlider(label, EdgeKeys[edge], OnTop[edge], _ => Follow())));
        // Must come after the loop, because the Vector4 needs the values of all four sliders. It
        // moves the graph to the sliders' position as soon as the panel is filled.
        Follow();
        factory.AddButton("Position on top", () => MoveTo(OnTop));
        factory.AddButton("Position on Bottom", () => MoveTo(AtBottom));

        void Follow() => displayer.Edges = new Vector4([.. sliders.Select(slider => slider.Value)]);

        // Sliders that already have the preset's values don't call Follow. But the graph can have been moved without the sliders, so Follow
        // is called here too.
        void MoveTo(Vector4 preset)
        {
            foreach (var (edge, slider) in sliders.Index())
                slider.Value = preset[edge];
            Follow();
        }
    }
}
