namespace Pelagon.TesterGUI;

/// <summary>The styles of the tester overlay's elements. The name of a style is the name of its template.</summary>
public static class UIStyles
{
    public const string plainLabel = "label", valueDescriptionClass = "valueDescription", valueBoxClass = "valueBox";
    public const string button = "button", confirmButton = "confirm-button", cancelButton = "cancel-button", valueCopyClass = "valueCopy";
    public const string toggleClass = "toggleNested", sliderClass = "sliderValue", sliderValueClass = "sliderValueLabel";
    public const string toolbarFoldout = "foldout-toolbar", subFoldout = "sub-foldout", textField = "text-field";
    public const string outputPanel = "output-panel", graph = "graph";

    /// <summary>The length of one unit, in pixels of the canvas's reference resolution. Panels give their sizes in units.</summary>
    public const float Unit = 3;

    public static readonly Color warningColor = new Color32(231, 191, 0);
    public static readonly Color errorColor = new Color32(255, 93, 93);
    public static readonly Color normalColor = Color.White;
    public static readonly Color dimColor = new(0.7f, 0.7f, 0.7f, 0.7f);

    static SceneObject? _unplaced;

    public static SceneObject Template(string style) => Resources.Load<SceneObject>($"sdk/tester/{style}")!;

    /// <summary>
    /// Creates an element that has this text as its label and name. It is invisible until it is moved to a visible parent.
    /// </summary>
    public static T Create<T>(string style, string text) where T : Component
    {
        if (!_unplaced)
            (_unplaced = new SceneObject("unplaced", Core.Scene.Transform)).SetActive(false);
        var element = Template(style).Instantiate(_unplaced.Transform);
        element.Name = element.GetInChildren<Label>()!.Text = text;
        return element.Get<T>()!;
    }

    internal static void DestroyUnplaced()
    {
        _unplaced?.Destroy();
        _unplaced = null;
    }
}
