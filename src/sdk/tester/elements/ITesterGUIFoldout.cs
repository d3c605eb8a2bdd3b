namespace Pelagon.TesterGUI;

/// <summary>A panel of the overlay. Each class of this kind is found and created once; it needs a constructor without arguments.</summary>
public interface ITesterGUIFoldout
{
    string Name { get; }

    /// <summary>At every showing. The controls are destroyed when the overlay closes; a panel that adds none isn't shown.</summary>
    void FillContent(IElementFactory factory);
}

/// <summary>For a panel that has to hear of its own beginning and end.</summary>
public interface IStartOnTesterGUIServiceInitialize
{
    void OnInitialize();
    void OnDeinitialize();
}

/// <summary>Builds a panel's controls. "Get" builds one and leaves its place to the caller; "Add" also appends it to the content.</summary>
public interface IElementFactory
{
    SceneObject Content { get; }

    /// <summary>Once the overlay has closed, the element is thrown away.</summary>
    T Add<T>(T element) where T : IInScene;
    void Clear();

    /// <summary>Writes to the log and, for a panel's own factory, into the panel.</summary>
    void LogResult(string message);

    Label GetLabel(string label, string style = UIStyles.plainLabel);
    UiButton GetButton(string label, Action callback, string style = UIStyles.button);

    /// <summary>A press also shows in the status bar.</summary>
    UiButton AddButton(string label, Action callback);

    Foldout GetSubFoldout(string name);

    /// <summary>An action that takes two taps: open, then confirm.</summary>
    Foldout GetConfirmation(string foldoutName, Action confirmed);
    Foldout AddOnOffToggle(string foldoutName, bool defaultValue, Action onAction, Action offAction);
    Slider GetSlider(string label, float lowValue = 0, float highValue = 1, float currentValue = 0);
    Slider GetSlider(string label, float defaultValue, Action<float> callback);
    Slider GetSlider(string label, string prefKey, float defaultValue, Action<float> callback);
    Toggle GetToggle(string label, Action<bool> callback, bool defaultValue);
    Toggle GetToggle(string label, string prefKey, Action<bool> callback, bool defaultValue);
    TextField GetTextField(string label, string text);
    SceneObject GetValueLabel(string label, string? value, bool copyable);

    /// <summary>A factory that fills that element or, for a foldout, its content.</summary>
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
