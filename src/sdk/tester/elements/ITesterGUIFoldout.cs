namespace Pelagon.TesterGUI;

/// <summary>
/// A panel of the tester overlay. One object of each implementing class is created
/// automatically, so the class needs a constructor without parameters.
/// </summary>
public interface ITesterGUIFoldout
{
    string Name { get; }

    /// <summary>
    /// Adds the panel's controls. It is called each time the overlay opens, because the controls are
    /// destroyed when it closes. A panel without controls isn't shown.
    /// </summary>
    void FillContent(IElementFactory factory);
}

/// <summary>Implemented by panels that must do something when they are created and when the SDK stops.</summary>
public interface IStartOnTesterGUIServiceInitialize
{
    void OnInitialize();
    void OnDeinitialize();
}

/// <summary>
/// Creates controls for a panel. Methods such as <c>GetLabel</c> only create a control, which the caller has to add. Methods such as
/// <c>AddLabel</c> also add it to the content.
/// </summary>
public interface IElementFactory
{
    SceneObject Content { get; }

    /// <summary>Adds the element to the content. If the overlay has been closed, destroys the element instead.</summary>
    T Add<T>(T element) where T : IInScene;
    void Clear();

    /// <summary>Writes the message to the log. A FoldoutFactory also shows it in the panel.</summary>
    void LogResult(string message);

    Label GetLabel(string label, string style = UIStyles.plainLabel);
    UiButton GetButton(string label, Action callback, string style = UIStyles.button);

    /// <summary>Adds a button. Its clicks are also reported in the status bar.</summary>
    UiButton AddButton(string label, Action callback);

    Foldout GetSubFoldout(string name);

    /// <summary>Creates a foldout with a "Confirm" button that runs an action, and a "Cancel" button.</summary>
    Foldout GetConfirmation(string foldoutName, Action confirmed);
    Foldout AddOnOffToggle(string foldoutName, bool defaultValue, Action onAction, Action offAction);
    Slider GetSlider(string label, float lowValue = 0, float highValue = 1, float currentValue = 0);
    Slider GetSlider(string label, float defaultValue, Action<float> callback);
    Slider GetSlider(string label, string prefKey, float defaultValue, Action<float> callback);
    Toggle GetToggle(string label, Action<bool> callback, bool defaultValue);
    Toggle GetToggle(string label, string prefKey, Action<bool> callback, bool defaultValue);
    TextField GetTextField(string label, string text);
    SceneObject GetValueLabel(string label, string? value, bool copyable);

    /// <summary>Returns a factory that adds controls to this element or, if it is a foldout, to its content.</summary>
    IElementFactory GetFactory(IInScene element);

    IElementFactory GetSubFactory(string name) => GetFactory(AddSubFoldout(name));
    SceneObject GetCopiableValue(string label, string? value) => GetValueLabel(label, value, copyable: true);
    Label AddLabel(string label) => Add(GetLabel(label));
    Label AddValueLabel(string name) => Add(GetLabel(name, UIStyles.valueDescriptionClass));
    SceneObject AddValueLabel(string label, string? value, bool copyable = false) => Add(GetValueLabel(label, value, copyable));
    SceneObject AddCopiableValue(string label, string? value) => Add(GetCopiableValue(label, value));
    Foldout AddSubFoldout(string name) => Add(GetSubFoldout(name));
    Foldout AddConfirmation(string foldoutName, Action confirmed) => Add(GetConfirmation(foldoutName, confirmed));
    Slider AddSlider(string label) => Add(GetSlider(label));
    Toggle AddToggle(string label, Action<bool> callback, bool defaultValue) => Add(GetToggle(label, callback, defaultValue));
}
