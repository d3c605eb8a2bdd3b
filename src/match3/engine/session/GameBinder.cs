/*
 * Finds buttons by their ID and attaches game actions to them, and also switches the processing
 * panel. Calls to BindButtons that come before Launch are kept in onInitialize. Launch binds the
 * standard buttons and then runs the kept calls, so callers needn't care about the order. On
 * unload the flag and the queue are reset for the next launch.
 */
namespace ZMatchThree.Core;

/// <summary>Connects the buttons whose IDs begin with "Bind." to their actions.</summary>
public static class GameBinder
{
    const string bindKeyFormat = "Bind.{0}";

    static Action? onInitialize;
    static bool isInitialize;
    static SceneObject? processingPanel;

    /// <summary>Whether the object tagged "Processing" is shown, in front of its siblings.</summary>
    public static bool Processing
    {
        get;
        set
        {
            // An unchanged value is skipped only while the panel exists. If it is missing or
            // destroyed, it is looked up again and brought to the right state.
            if (field == value && processingPanel)
                return;

            field = value;
            if (!processingPanel)
                processingPanel = ObjectTag.Get("Processing");
            processingPanel?.SetActive(value);
            if (value && processingPanel?.Transform is { Parent: { } parent } panel)
                panel.SiblingIndex = parent.ChildCount - 1;
        }
    }

    [OnLaunch(-99)]
    static void Launch()
    {
        // Must be set before Bind, or BindButtons would queue the calls instead of carrying them
        // out.
        isInitialize = true;
        Bind();
        onInitialize?.Invoke();
        onInitialize = null;
        OnLaunchAttribute.unload += () => (isInitialize, onInitialize) = (false, null);
    }

    /// <summary>Connects the buttons that exist by now. Can be called again when a screen is loaded later.</summary>
    public static void Bind()
    {
        BindButtons("Next", PuzzleSpace.NextLevel);
        BindButtons("Close", PuzzleSpace.Close);
        BindButtons("Restart", PuzzleSpace.Restart);
        BindButtons("Pause", () => Page.Get(LevelPages.Pause)?.Show());
        BindButtons("Settings", () => Zentro.ComposedPages.ComposedPage.ByID("Sidebar")?.Show(new SettingsPage()));
    }

    public static void BindButtons(string key, Action onClick)
    {
        if (!isInitialize)
        {
            onInitialize += () => BindButtons(key, onClick);
            return;
        }

        foreach (var button in Buttons(key))
        {
            // Removed first, so that binding again doesn't run the action twice per click. This
            // needs an equal delegate: a lambda that captures local variables is a new one on each
            // call and would be added again.
            button.onClick.Remove(onClick);
            button.onClick.Add(onClick);
        }
    }

    /// <summary>
    /// Isn't queued before launch as BindButtons is, and affects just the buttons found at the time
    /// of the call.
    /// </summary>
    public static void SetVisisbleButtons(string key, bool visible)
    {
        foreach (var button in Buttons(key))
            button.Object.SetActive(visible);
    }

    static IEnumerable<Button> Buttons(string key) => Behaviour.GetAllByID<Button>(string.Format(bindKeyFormat, key));
}
