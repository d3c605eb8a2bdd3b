/*
 * Builds the overlay's controls with UIStyles.Create and attaches them to one content object,
 * which is fixed when the factory is made. Larger controls are composed from simpler ones, and the
 * overloads with a prefKey add storage by wrapping the callback. Start values are set before the
 * callback is connected, so creating a control doesn't run it. FoldoutFactory makes the top-level
 * foldout itself and also shows results in it.
 */
namespace Pelagon.TesterGUI;

public class ElementFactory(IInScene element) : IElementFactory
{
    public SceneObject Content { get; } = element.Get<Foldout>()?.Content ?? element.Object;

    /// <summary>The service is looked up each time, because a restart of the SDK creates a new one.</summary>
    public static TesterGUIService? Service => Core.GetService<TesterGUIService>();

    public T Add<T>(T element) where T : IInScene
    {
        // Content tests as false once it is destroyed, for example when a callback ends after the
        // overlay has closed. The element is returned even then.
        if (Content)
            element.Object.Transform.SetParent(Content.Transform, keepWorld: false);
        else
            element.Object.Destroy();
        return element;
    }

    public void Clear()
    {
        foreach (var child in Content.Transform.Children)
            child.Destroy();
    }

    public virtual void LogResult(string message) => EngineLog.Info($"[] {message}");

    public Label GetLabel(string label, string style = UIStyles.plainLabel) => UIStyles.Create<Label>(style, label);

    public UiButton GetButton(string label, Action callback, string style = UIStyles.button)
    {
        var button = UIStyles.Create<UiButton>(style, label);
        button.Clicked.Add(callback);
        return button;
    }

    /// <summary>
    /// The status comes first in the combined delegate, so it appears even if the callback throws,
    /// and a status set by the callback follows it.
    /// </summary>
    public UiButton AddButton(string label, Action callback) =>
        Add(GetButton(label, (() => Service?.DisplayStatus($"{label} clicked")) + callback));

    public Foldout GetSubFoldout(string name) => UIStyles.Create<Foldout>(UIStyles.subFoldout, name);

    public Foldout GetConfirmation(string foldoutName, Action confirmed)
    {
        var foldout = GetSubFoldout(foldoutName);
        foldout.Add(GetButton("Cancel", () => foldout.IsOpen = false, UIStyles.cancelButton));
        // Confirming runs only the action; the foldout stays open unless the action closes it.
        foldout.Add(GetButton("Confirm", confirmed, UIStyles.confirmButton));
        return foldout;
    }

    public Foldout AddOnOffToggle(string foldoutName, bool defaultValue, Action onAction, Action offAction)
    {
        var foldout = GetSubFoldout(foldoutName);
        foldout.Add(GetButton("On", onAction, UIStyles.confirmButton));
        foldout.Add(GetButton("Off", offAction, UIStyles.cancelButton));
        return Add(foldout);
    }

    public Slider GetSlider(string label, float lowValue = 0, float highValue = 1, float currentValue = 0) =>
        UIStyles.Create<Slider>(UIStyles.sliderClass, label).Prepare(lowValue, highValue, currentValue);

    public Slider GetSlider(string label, float defaultValue, Action<float> callback)
    {
        var slider = GetSlider(label, 0, 1, defaultValue);
        slider.Changed.Add(callback);
        return slider;
    }

    public Slider GetSlider(string label, string prefKey, float defaultValue, Action<float> callback)
    {
        var stored = new FloatParam(prefKey, defaultValue);
        // The new value is stored before the callback gets it.
        return GetSlider(label, stored.Value, value => callback(stored.Value = value));
    }

    public Toggle GetToggle(string label, Action<bool> callback, bool defaultValue)
    {
        var toggle = UIStyles.Create<Toggle>(UIStyles.toggleClass, label);
        // The callback isn't told the start value, so a caller that depends on it must apply it
        // itself, as ColorSubFilter does.
        toggle.SetSilently(defaultValue);
        toggle.Changed.Add(callback);
        return toggle;
    }

    public Toggle GetToggle(string label, string prefKey, Action<bool> callback, bool defaultValue)
    {
        var stored = new BoolParam(prefKey, defaultValue);
        // Unlike with the slider, the callback runs before the new value is stored.
        return GetToggle(label, callback + (isOn => stored.Value = isOn), stored.Value);
    }

    public TextField GetTextField(string label, string text)
    {
        var field = UIStyles.Create<TextField>(UIStyles.textField, label);
        field.Text = text;
        return field;
    }

    public SceneObject GetValueLabel(string label, string? value, bool copyable)
    {
        var box = UIStyles.Create<Box>(UIStyles.valueBoxClass, $"{label} :").Object;
        // The Copy button goes into the box's first child and is left out for null. An empty
        // string still counts as a value.
        if (copyable && value is not null)
            GetFactory(box.Transform.Child(0)).Add(GetButton("Copy", () => Device.Clipboard = value, UIStyles.valueCopyClass));
        GetFactory(box).Add(value is null ? GetLabel("no value", UIStyles.valueDescriptionClass) : GetLabel(value));
        return box;
    }

    /// <summary>
    /// The result is a plain ElementFactory even if a FoldoutFactory makes it, so its LogResult
    /// writes only to the log.
    /// </summary>
    public IElementFactory GetFactory(IInScene element) => new ElementFactory(element);
}

/// <summary>Creates the top-level foldout of a panel, and adds controls to it.</summary>
public sealed class FoldoutFactory : ElementFactory
{
    /// <summary>
    /// The foldout must exist before the base constructor runs and is also kept here, so it passes
    /// through the private constructor.
    /// </summary>
    public FoldoutFactory(ITesterGUIFoldout panel) : this(UIStyles.Create<Foldout>(UIStyles.toolbarFoldout, panel.Name)) { }

    FoldoutFactory(Foldout foldout) : base(foldout) => Foldout = foldout;

    public Foldout Foldout { get; }

    public override void LogResult(string message)
    {
        Add(GetLabel(message));
        EngineLog.Info($"[{Foldout.Name}] {message}");
    }
}
