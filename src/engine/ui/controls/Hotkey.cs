namespace Gemtide.Engine;

/// <summary>Lets a key click the object, unless something covers it or the player is typing into a text field.</summary>
public sealed class Hotkey : Component
{
    public Key Key { get; set; }
}
