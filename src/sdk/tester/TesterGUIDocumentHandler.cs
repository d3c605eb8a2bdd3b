namespace Pelagon.TesterGUI;

public sealed class PanelSettings : DataAsset
{
    public Vector2 ReferenceResolution { get; set; }
    public float ReferenceDpi { get; set; }
}

/// <summary>The open tester overlay. It lies above the game, and is created anew each time it opens.</summary>
public sealed class TesterGUIDocumentHandler : Component
{
    const int FirstOrder = 2000;

    PanelSettings? _panelSettings;
    ScrollView? _tools;

    public StatusDisplayer? Status { get; private set; }

    /// <summary>Opens the overlay. If its layout or its settings are missing, logs this and returns null.</summary>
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

    /// <summary>Sets the scale of the overlay. A higher value makes everything smaller.</summary>
    public void SetDpi(float dpi) =>
        this.Get<Canvas>()!.ReferenceResolution = _panelSettings!.ReferenceResolution * dpi / _panelSettings.ReferenceDpi;

    protected override void OnLateUpdate() => _tools?.KeepInside();
}
