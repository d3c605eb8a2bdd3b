namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Opens the menu, and then taps one of its buttons after the other.</summary>
    public void InMenu(params string[] buttons)
    {
        Pass(0.6f);
        foreach (var button in buttons.Prepend("counters/menu"))
        {
            Tap(button);
            Pass(0.4f);
        }
    }

    /// <summary>Deletes the text of a field with the keyboard, and types a new one.</summary>
    public void TypeInto(string field, string text)
    {
        Tap(field);
        Type(new string('\b', Find(field).Get<TextField>()!.Text.Length) + text);
    }
}
