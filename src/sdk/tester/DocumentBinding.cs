/*
 * Connects a newly opened overlay to the service. TesterGUIService.Show creates one
 * DocumentBinding per opened document and calls Bind once, with the panels that outlive the
 * document. Bind sets up the header, the close button and the two sliders, then hands the output
 * area to the console and builds one foldout per panel. The slider values and the name of the last
 * opened panel go through PrefsParam, so a new document starts with the same look.
 */
namespace Pelagon.TesterGUI;

public static class UIObjectNames
{
    public const string ConsolePosSliderName = "ConsolePosSlider", ScreenScaleSliderName = "ScreenScaleSlider";
    public const string ToolbarPanelName = "ToolbarPanel", CloseButtonName = "CloseButton", OutputPanelName = "OutputPanel";
    public const string AppHeaderLabel = "appHeader", StatusBar = "statusBar";
}

/// <summary>
/// Connects the controls in the overlay's layout to their functions, and adds the panels. Controls that the layout lacks are skipped.
/// </summary>
sealed class DocumentBinding(TesterGUIDocumentHandler document, TesterGUIService service)
{
    const string LayoutScaleKey = "TESTERGUI_LAYOUT";
    const string DpiKey = "TESTERGUI_DPI";
    const float DefaultLayout = 34;
    const float DefaultDPI = 120;

    /// <summary>
    /// Percent of the width that the tools get. The limits leave each of the two areas at least 20
    /// percent.
    /// </summary>
    static readonly (float, float) LayoutScaleRange = (20, 80);
    static readonly (float, float) DPIScaleRange = (90, 300);

    readonly ScrollView? _tools = document.Find<ScrollView>(UIObjectNames.ToolbarPanelName);
    readonly UiRect? _output = document.Transform.Find(UIObjectNames.OutputPanelName)?.Object.Rect;

    public void Bind(List<ITesterGUIFoldout> panels)
    {
        document.Find<Label>(UIObjectNames.AppHeaderLabel)?.Text = $"[{Device.AppName}  {Device.AppId}]  {Device.Version}";
        document.Find<UiButton>(UIObjectNames.CloseButtonName)?.Clicked.Add(service.Hide);
        var (split, dpi) = (new FloatParam(LayoutScaleKey, DefaultLayout), new FloatParam(DpiKey, DefaultDPI));
        BindSlider(UIObjectNames.ConsolePosSliderName, left: 0.04f, split, LayoutScaleRange, Split, "Layout split");
        BindSlider(UIObjectNames.ScreenScaleSliderName, left: 0.54f, dpi, DPIScaleRange, document.SetDpi, "Setting dpi:");
        if (_output is null)
            Log.Info("[TesterGUIService] No output element found.");
        else
            service.Console.ShowIn(_output);
        if (_tools?.Content is { } column)
            panels.ForEach(panel => AddPanel(panel, column));
    }

    /// <summary>
    /// The rectangle gets the full height, and the width between the two fractions.
    /// </summary>
    static void SpanShare(UiRect? rect, float from, float to) => rect?.Set(new(from, 0), new(to, 1), default, default);

    // The slider's place and width are fractions of the screen's width. So the slider stays under the finger, even if dragging it changes
    // the overlay's scale.
    void BindSlider(string name, float left, FloatParam stored, (float Low, float High) range, Action<float> apply, string status)
    {
        if (document.Find<Slider>(name) is not { } slider)
            return;
        // With left at 0.04 and 0.54, the sliders cover 0.04 to 0.46 and 0.54 to 0.96, so they
        // don't overlap.
        SpanShare(slider.Rect, left, left + 0.42f);
        slider.WholeNumbers = true;
        slider.Prepare(range.Low, range.High, stored.Value);
        // The stored value has to be applied by hand here. The handler is added afterwards, so
        // preparing the slider neither stores a value nor writes to the status bar.
        apply(slider.Value);
        slider.Changed.Add(value =>
        {
            apply(stored.Value = value);
            service.DisplayStatus($"{status} {value}");
        });
    }

    /// <summary>
    /// At 34, the tools span 0 to 0.34 of the width and the output spans 0.34 to 1.
    /// </summary>
    void Split(float percent)
    {
        SpanShare(_tools?.Rect, 0, percent / 100);
        SpanShare(_output, percent / 100, 1);
    }

    // If a panel throws an exception, the controls that it has added so far are still shown.
    void AddPanel(ITesterGUIFoldout panel, UiRect column)
    {
        const string key = "FoldoutPref";
        var factory = new FoldoutFactory(panel);
        // All panels share one key, so the panel opened last is the one that starts open. Closing
        // a panel leaves the key as it is.
        factory.Foldout.IsOpen = panel.Name == new StringParam(key, "").Value;
        factory.Foldout.Changed.Add(isOpen =>
        {
            if (isOpen)
                new StringParam(key, "").Value = panel.Name;
        });
        Guarded.Run(factory, panel.FillContent);
        // The foldouts are built anew for each document, so the console needs the new one each
        // time.
        if (panel is ConsoleFoldout)
            service.Console.ConsoleFoldout = factory.Foldout;
        // Checked after FillContent, because a panel that has added nothing is left out of the
        // column.
        if (factory.Foldout.Content.Transform.ChildCount > 0)
            factory.Foldout.Transform.SetParent(column, keepWorld: false);
    }
}
