namespace Gemtide.Engine;

/// <summary>Has a key click its object as the mouse would, unless something covers it or a text field has the keyboard.</summary>
public sealed class Hotkey : Component
{
    public Key Key { get; set; }
}
