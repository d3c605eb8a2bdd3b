/*
 * Lets testers change the time scale and the target frame rate. AddFrameRateSlider is shared with
 * the FPS panel.
 */
namespace Pelagon.TesterGUI;

public sealed class TimeFoldout : ITesterGUIFoldout
{
    static readonly (string Label, float Scale)[] Presets =
        [("Freeze time", 0), ("Normal time", 1), ("Time Scale=0.25", 0.25f), ("Time Scale=2", 2), ("Time Scale=4", 4)];

    public string Name => "Time";

    public void FillContent(IElementFactory factory)
    {
        var scaleLabel = factory.AddLabel("Time scale:");
        var scaleSlider = factory.Add(factory.GetSlider("Time Scale:", 0, 2, Time.Scale));
        // The assignment inside the text is what sets the time scale.
        scaleSlider.Changed.Add(scale => scaleLabel.Text = $"Time scale: {Time.Scale = scale:0.##}");
        var rateLabel = factory.AddLabel("Target Frame Rate");
        AddFrameRateSlider(factory).Changed.Add(_ => rateLabel.Text = $"Target Frame Rate ={Frame.TargetRate}");
        // The last preset, 4, lies beyond the slider's maximum of 2. The slider is set silently so
        // that its handler doesn't write the scale again.
        foreach (var (label, scale) in Presets)
            factory.AddButton(label, () => scaleSlider.SetSilently(Time.Scale = scale));
    }

    internal static Slider AddFrameRateSlider(IElementFactory factory)
    {
        var slider = factory.Add(factory.GetSlider("Target Frame Rate", 5, 60, Frame.TargetRate));
        slider.Changed.Add(rate =>
        {
            // Drops the fraction: 59.9 becomes 59.
            Frame.TargetRate = (int)rate;
            ElementFactory.Service?.DisplayStatus($"Set target frame rate = {Frame.TargetRate} ");
        });
        // Shows changes made elsewhere too, silently, as the handler would otherwise report a
        // status.
        return slider.EachFrame(_ => slider.SetSilently(Frame.TargetRate));
    }
}
