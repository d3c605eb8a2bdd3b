namespace Pelagon.TesterGUI;

public sealed class PanelSettings : DataAsset
{
    public Vector2 ReferenceResolution { get; set; }
    public float ReferenceDpi { get; set; }
}

/// <summary>One showing of the overlay: a fresh copy of its layout, over the game and opaque to taps.</summary>
public sealed class TesterGUIDocumentHandler : Component
{
    const int FirstOrder = 2000;

    PanelSettings? _panelSettings;
    ScrollView? _tools;

    public StatusDisplayer? Status { get; private set; }

    /// <summary>Null, with a line in the log, if its content is missing.</summary>
    public static TesterGUIDocumentHandler? Open(DisplayConfiguration display)
    {
        if (Resources.Find<Canvas>(display.uxmlFileName) is not { } layout)
        {
            Log.Error("[TesterGUIDocumentHandler:CheckDocument] Failed to load layout.");
            return null;
        }
        if (Resources.Find<PanelSettings>(display.panelSettingsFileName) is not { } settings)
        {
            Log.Info("[TesterGUIDocumentHandler:CheckDocument] Failed to load panel settings.");
            return null;
        }
        var canvas = layout.Instantiate();
        (canvas.Name, canvas.Order) = ("TesterGUI", FirstOrder + (int)display.sortingOrder);
        var document = canvas.Object.Add<TesterGUIDocumentHandler>();
        document._panelSettings = settings;
        document._tools = document.Find<ScrollView>(UIObjectNames.ToolbarPanelName);
        document.Status = document.Find<StatusDisplayer>(UIObjectNames.StatusBar);
        return document;
    }

    public T? Find<T>(string name) where T : Component => Transform.Find(name).Get<T>();

    /// <summary>More dots make everything smaller.</summary>
    public void SetDpi(float dpi) =>
        this.Get<Canvas>()!.ReferenceResolution = _panelSettings!.ReferenceResolution * dpi / _panelSettings.ReferenceDpi;

    protected override void OnLateUpdate() => _tools?.KeepInside();
}
