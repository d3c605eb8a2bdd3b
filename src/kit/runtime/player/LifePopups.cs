using System.Collections;
using Zentro.ComposedPages;

namespace ZMatchThree.Meta;

/// <summary>A popup with a picture of a broken heart. <c>folder</c> is the part of the localization keys that its texts share.</summary>
public abstract class LifePopup(string folder) : Zentro.ComposedPages.Page
{
    const float HeartHeight = 290;

    protected string Text(string name) => $"Popups/{folder}/{name}".localized();

    protected void AddMessage()
    {
        if (AssetManager.GetAsset<Sprite>("levels/UI_BrokenHeart") is { } heart)
        {
            var picture = AddElement<ComposedImage>();
            picture.SetSprite(heart);
            picture.SetHeight(HeartHeight);
        }

        var message = AddElement<ComposedText>();
        message.SetText(Text("message"));
        message.SetHeight(new FloatRange(50, 200));
    }

    protected void AddButton(string name, Action? action = null, string? template = null)
    {
        var button = AddElement<ComposedButton>(template);
        button.SetLabel(Text(name));
        button.onClick = action + Close;
    }
}

/// <summary>Warns the player that leaving the level costs a life.</summary>
public sealed class LoseLifePopup(Action? accept) : LifePopup("LoseLife")
{
    public override void Building()
    {
        AddElement<ComposedTitle>().SetTitle(Text("title"));
        AddMessage();
        AddButton("resume");
        AddButton("close", accept, "ComposedButtonGrey");
    }

    [LocalizationKeysProvider]
    static string[] GetKeys() => ["Popups/LoseLife/title", "Popups/LoseLife/message", "Popups/LoseLife/resume", "Popups/LoseLife/close"];
}

/// <summary>Tells the player that they have no lives left, and counts down to the next one.</summary>
public sealed class NoLifePopup() : LifePopup("NoLife")
{
    public override void Building()
    {
        AddElement<ComposedTitle>().SetTitle(Text("title"));
        if (Integration.Get<LifeSystem>() is { } lives)
        {
            AddMessage();
            Counting(AddElement<ComposedText>(), lives).Run();
        }

        AddButton("close");
    }

    [LocalizationKeysProvider]
    static string[] GetKeys() => ["Popups/NoLife/title", "Popups/NoLife/message", "Popups/NoLife/close"];

    IEnumerator Counting(ComposedText timer, LifeSystem lives)
    {
        while (elements.Contains(timer))
        {
            timer.SetText(LifeSystem.TimeSpanToString(lives.GetRecoveringTime()).Monospace(0.7f).Scale(2));
            yield return new WaitTimeSpan(1);
        }
    }
}
