/*
 * Joins a header toggle, a title and a content object. The toggle alone holds the open state, and
 * the arrow follows its Changed signal.
 */
namespace Pelagon.TesterGUI;

public sealed class Foldout : Component
{
    Toggle _header = null!;
    Label _title = null!;
    SceneObject _content = null!;

    public SceneObject Content => _content;
    public Signal<bool> Changed => _header.Changed;

    public string Text
    {
        get => _title.Text;
        set => _title.Text = value;
    }

    public bool IsOpen
    {
        get => _header.IsOn;
        set => _header.IsOn = value;
    }

    public T Add<T>(T element) where T : IInScene => new ElementFactory(this).Add(element);

    protected override void OnCreated()
    {
        // Changed doesn't report the initial state to a new listener, so the arrow is set once
        // directly.
        TurnArrow(IsOpen);
        Changed.Add(TurnArrow);
    }

    void TurnArrow(bool isOpen) => _header.Transform.Child(0).LocalAngle = isOpen ? -90 : 0;
}
