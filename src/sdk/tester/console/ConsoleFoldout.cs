/*
 * Builds the controls that steer the console's OutputPanel and its line configuration.
 * DocumentBinding calls FillContent each time the overlay opens, so the controls are new each
 * time, and their state comes from stored values or from the console. Changes to the switches and
 * the text filter end in UpdateFilters, changes to the colour filter in UpdateColors, and changes
 * to the zoom in Apply.
 */
namespace Pelagon.TesterGUI;

/// <summary>The panel with the console's settings.</summary>
public sealed class ConsoleFoldout : ITesterGUIFoldout
{
    const int ShortestZoomBeyondStart = 10;

    public string Name => "Console";

    public void FillContent(IElementFactory factory)
    {
        var service = ElementFactory.Service!;
        var (console, lines) = (service.Console, service.Console.LineConfig);
        // Declared before the switches because UpdateFilters, which they call, reads it. While it
        // is null, the console gets an empty filter list.
        StringFilter? texts = null;

        factory.AddButton("Clear", () =>
        {
            console.Clear();
            service.DisplayStatus("Cleared console");
        });
        factory.AddButton("Clear 2/3rd of messages",
            () => service.DisplayStatus(console.ClearMost() ? "Cleared 2/3rd of messages" : "Not enough messages"));
        // Copies the console's state back each frame, so the toggle stays right when other code
        // changes AutoScroll.
        factory.AddToggle("Auto scroll", isOn => console.AutoScroll = isOn, console.AutoScroll)
            .EachFrame(toggle => toggle.SetSilently(console.AutoScroll));
        AddSwitch(factory.GetToggle("Line numbers", "lineNumbers", _ => { }, false), isOn => lines.LineNumbers = isOn);
        AddSwitch(factory.GetToggle("Case insensitive", "filterCase", _ => { }, false), isOn => lines.CaseInsensitive = isOn);
        // This toggle has no storage key. Its state lives in the line configuration, so it lasts
        // as long as the console does.
        AddSwitch(factory.GetToggle("Exclude (invert)", _ => { }, lines.InvertFilter), isOn => lines.InvertFilter = isOn);

        var colors = new ColorSubFilter(factory, lines.Settings);
        colors.OnChanged += UpdateColors;
        // Called once by hand, so that the filters' initial state takes effect before anything
        // changes.
        UpdateColors();
        texts = new StringFilter(factory, lines.Settings, "Text match");
        texts.OnChanged += UpdateFilters;
        UpdateFilters();
        AddZoom(factory.GetSubFactory("Substring zoom"), console);

        void AddSwitch(Toggle toggle, Action<bool> apply)
        {
            // Applies the initial state at once, because a stored state can differ from the
            // default.
            apply(factory.Add(toggle).IsOn);
            // The combined delegate runs in this order, so UpdateFilters already sees the new
            // value of the switch.
            toggle.Changed.Add(apply + (_ => UpdateFilters()));
        }

        void UpdateFilters() => console.SetFilters(texts?.CurrentFilter ?? [], lines.InvertFilter);

        void UpdateColors()
        {
            // Colouring is on while at least one colour filter is chosen.
            lines.EnableColorFiltering = colors.CurrentFilter.Count > 0;
            console.Refresh();
        }
    }

    static void AddZoom(IElementFactory factory, OutputPanel console)
    {
        var lines = console.LineConfig;
        // The current configuration is the default here, so it counts until a tester's values are
        // stored.
        var (from, to) = (new FloatParam("zoomFrom", lines.ZoomStart), new FloatParam("zoomTo", lines.ZoomLength));
        var enabled = factory.AddToggle("Enabled", _ => { }, lines.UseMessageZoom);
        var start = factory.Add(factory.GetSlider("〖    Start", 0, 160, from.Value));
        var length = factory.Add(factory.GetSlider("       Len    〗", 20, 300, to.Value));
        enabled.Changed.Add(_ => Apply());
        start.Changed.Add(_ => Apply());
        length.Changed.Add(value =>
        {
            length.SetSilently(Math.Max(value, start.Value + ShortestZoomBeyondStart));
            Apply();
        });
        // Brings the stored start and length into the line configuration when the panel is built.
        Apply();

        void Apply()
        {
            (lines.UseMessageZoom, lines.ZoomStart, lines.ZoomLength) = (enabled.IsOn, (int)start.Value, (int)length.Value);
            (from.Value, to.Value) = (lines.ZoomStart, lines.ZoomLength);
            // Shows the whole numbers that are in use: 37.6 becomes 37. The sliders are set
            // silently, so that this doesn't run Apply again.
            start.SetSilently(lines.ZoomStart);
            length.SetSilently(lines.ZoomLength);
            console.Refresh();
        }
    }
}
