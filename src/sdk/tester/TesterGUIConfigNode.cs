using Pelagon.TesterGUI.FpsCounter;

namespace Pelagon.TesterGUI;

public sealed class TesterGUIConfigNode : ConfigNode
{
    public const string VisibilityPrefsKey = "TesterGUIVisibilityKey";

    public GeneralConfiguration generalConfiguration = new();
    public LauncherConfiguration launcherConfiguration = new();
    public DisplayConfiguration displayConfiguration = new();
    public ConsoleConfiguration console = new();
    public FPSCounterSettings fpsCounterSettings = new();
    public ExclusionConfiguration exclusionConfiguration = new();

    public static TesterGUIConfigNode Current => Core.Config.GetConfigNode<TesterGUIConfigNode>(nameof(TesterGUIConfigNode));

    public override string Key => nameof(TesterGUIConfigNode);

    public bool ShouldShowOnStart => generalConfiguration.showOnStartup
        || (generalConfiguration.rememberStateBetweenSessions && Settings.GetInt(VisibilityPrefsKey) == 1);
}

public sealed class GeneralConfiguration
{
    /// <summary>Disables the gesture that opens the overlay, and the collection of log messages. Code can still open the overlay.</summary>
    public bool disableTesterGUI;
    public bool showOnStartup;
    public bool rememberStateBetweenSessions = true;
}

public sealed class LauncherConfiguration
{
    public List<ScreenCorner> sequence =
        [ScreenCorner.TopLeft, ScreenCorner.BottomLeft, ScreenCorner.BottomRight, ScreenCorner.TopRight, ScreenCorner.TopLeft];

    /// <summary>The size of each corner, as a fraction of the screen's width and height.</summary>
    public float cornerSize = 0.2f;
}

public sealed class DisplayConfiguration
{
    public float sortingOrder = 100;
    public string panelSettingsFileName = "TesterGUI_PanelSettings";
    public string uxmlFileName = "TesterGUI_Layout";
    public bool showAutoScrollOnMain = true;
}

public sealed class ExclusionConfiguration
{
    /// <summary>Panels with these class names aren't created. The names have no namespace.</summary>
    public List<string> excludedFoldouts = [];
}
