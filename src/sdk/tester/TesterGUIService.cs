/*
 * Runs the life cycle of the tester overlay. Initialize sets up the console and waits for the
 * SDK's start, upon which OnCoreStarted creates the panels and may show the overlay. Show opens a
 * document and lets DocumentBinding fill it with the panels, and Hide destroys that document but
 * keeps the panels for the next time. The field _document is the single record of whether the
 * overlay is open: IsVisible, Show, Hide and DisplayStatus go by it.
 */
using Pelagon.Engine;
using Pelagon.TesterGUI.FpsCounter;

namespace Pelagon.TesterGUI;

/// <summary>
/// Opens and closes the tester overlay. The panels and the console are kept while it is closed, but their scene objects are not.
/// </summary>
[RequiredServices(typeof(ISceneComponentHostService))]
public sealed class TesterGUIService : ITesterGUIService
{
    /// <summary>
    /// Null until the panels are first needed. Once created, the same panels serve each document.
    /// </summary>
    List<ITesterGUIFoldout>? _toolFoldouts;
    TesterGUIDocumentHandler? _document;

    public Action<bool>? OnVisibilityChanged { get; set; }

    /// <summary>False until the whole SDK has started, because the panels need the other services.</summary>
    public bool IsInitialized { get; private set; }
    public bool IsVisible => _document is not null;
    public TesterGUIConfigNode ConfigNode => field ??= TesterGUIConfigNode.Current;
    /// <summary>
    /// Created at first use and then kept, so its state outlives the overlay's documents.
    /// </summary>
    public OutputPanel Console => field ??= new OutputPanel(this);

    List<ITesterGUIFoldout> ToolFoldouts => _toolFoldouts ??= CreateFoldouts();

    static FpsCounterService? FpsCounter => Core.GetService<FpsCounterService>();

    public void Initialize()
    {
        Console.Setup();
        Core.InitializationSucceeded += OnCoreStarted;
    }

    public void Deinitialize()
    {
        Core.InitializationSucceeded -= OnCoreStarted;
        // Shutting down keeps the preference, so an overlay that is open now can return in the
        // next session.
        Hide(savePreference: false);
        // Reads the field and not ToolFoldouts, which would create the panels just to shut them
        // down.
        foreach (var panel in _toolFoldouts?.OfType<IStartOnTesterGUIServiceInitialize>() ?? [])
            Guarded.Each(panel.OnDeinitialize);
        Console.Teardown();
        IsInitialized = false;
    }

    public void Show()
    {
        if (IsVisible)
            return;
        // If opening fails, _document stays null, so a later call can try again. If it succeeds,
        // the field is set before the binding, whose panels may already use the service.
        if ((_document = TesterGUIDocumentHandler.Open(ConfigNode.displayConfiguration)) is null)
        {
            Log.Error("[TesterGUI] Could not show UI Document.");
            return;
        }
        // If code calls Show before the SDK has started, ToolFoldouts creates the panels here.
        new DocumentBinding(_document, this).Bind(ToolFoldouts);
        Settings.SetInt(TesterGUIConfigNode.VisibilityPrefsKey, 1);
        Guarded.Each(OnVisibilityChanged, true);
        DisplayStatus($"TesterGUI started with {ToolFoldouts.Count} foldouts.");
    }

    public void Hide() => Hide(savePreference: true);

    /// <param name="savePreference">If false, the overlay is remembered as open, and can open again at the next start.</param>
    public void Hide(bool savePreference)
    {
        if (_document is not { } document)
            return;
        if (savePreference)
            Settings.SetInt(TesterGUIConfigNode.VisibilityPrefsKey, 0);
        // Cleared before the handlers run, so they see IsVisible as false, and a nested call to
        // Hide returns at once.
        _document = null;
        document.Object.Destroy();
        UIStyles.DestroyUnplaced();
        Guarded.Each(OnVisibilityChanged, false);
    }

    public void DisplayStatus(string message) => _document?.Status?.DisplayStatus(message);

    public void ShowFPSCounter() => FpsCounter?.Show();

    public void HideFPSCounter() => FpsCounter?.Hide();

    public void PlaceFPSMarker(string description) => FpsCounter?.PlaceFPSMarker(description);

    public void SetFPSPosition(Rect normalizedRect) => FpsCounter?.Displayer.SetRect(normalizedRect, normalized: true);

    void OnCoreStarted()
    {
        // Keeps the panels that an earlier Show may have created.
        _toolFoldouts ??= CreateFoldouts();
        IsInitialized = true;
        if (ConfigNode.ShouldShowOnStart)
            Show();
    }

    List<ITesterGUIFoldout> CreateFoldouts()
    {
        var panels = new List<ITesterGUIFoldout>();
        foreach (var type in ReflectionUtility.GetInheritingTypes(typeof(ITesterGUIFoldout)))
        {
            if (ConfigNode.exclusionConfiguration.excludedFoldouts.Contains(type.Name))
            {
                Log.Info($"[TesterGUI] skipping {type.Name} due to exclusion in config node");
                continue;
            }
            try
            {
                // A panel joins the list after its OnInitialize has succeeded. If either step
                // throws, the panel is logged and left out, and the others are still created.
                var panel = (ITesterGUIFoldout)ReflectionUtility.CreateInstance(type)!;
                (panel as IStartOnTesterGUIServiceInitialize)?.OnInitialize();
                panels.Add(panel);
            }
            catch (Exception failure)
            {
                // Creation through reflection can wrap a constructor's exception, so the innermost
                // message is logged.
                Log.Error($"[TesterGUIService] Error while  creating foldout of type {type}: {failure.GetBaseException().Message}.");
            }
        }
        // Gives the panels a fixed order by name, whatever order the types were found in.
        panels.Sort((a, b) => StringComparer.OrdinalIgnoreCase.Compare(a.Name, b.Name));
        return panels;
    }
}
