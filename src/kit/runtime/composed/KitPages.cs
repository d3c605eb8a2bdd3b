/*
 * Provides ready dialogs for common cases. Each keeps its constructor arguments until Page.Build
 * calls Building, which adds the elements in order and connects their callbacks. Building runs
 * again when a page is refreshed, so it must be able to create everything anew.
 */
namespace Zentro.ComposedPages;

public sealed class FastPage(Action<Page>? build) : Page
{
    public override void Building() => build?.Invoke(this);
}

public sealed class AcceptPage(string text, string buttonText, Action toAccept) : Page
{
    public override void Building()
    {
        AddElement<ComposedText>().SetMessage(text);

        var accept = AddElement<ComposedButton>();
        accept.SetLabel(buttonText);
        accept.onClick = () =>
        {
            // Close only queues the closing, so the button can be tapped again during the
            // animation. The first tap clears isActual, and later ones stop here.
            if (!isActual)
                return;
            isActual = false;
            // Closing is queued before toAccept runs, so a page that toAccept opens comes after
            // it.
            Close();
            toAccept();
        };
    }
}

public sealed class ErrorPage(string text) : Page
{
    const string titleKey = "Popups/Error/title";

    public override void Building()
    {
        // There is no close button, so the page relies on backgroundClose, which is true by
        // default.
        AddElement<ComposedTitle>().SetTitle(titleKey.localized(), closable: false);
        AddElement<ComposedText>().SetMessage(text);
    }

    [LocalizationKeysProvider]
    static string[] GetKeys() => [titleKey];
}

/// <summary>A message that closes when the player taps anywhere.</summary>
public sealed class InfoPage : Page
{
    const float PictureHeight = 240;

    readonly string? title;
    readonly string text;
    readonly Sprite? sprite;

    public InfoPage(string? title, string text, Sprite? sprite = null)
    {
        (this.title, this.text, this.sprite) = (title, text, sprite);
        interactable = false;
    }

    public override void Building()
    {
        if (!string.IsNullOrEmpty(title))
            AddElement<ComposedTitle>().SetTitle(title, closable: false);
        if (sprite)
        {
            var picture = AddElement<ComposedImage>();
            picture.SetSprite(sprite);
            picture.SetHeight(PictureHeight);
        }
        // SetText sets no height limits, unlike the SetMessage of the other dialogs.
        AddElement<ComposedText>().SetText(text.Trim());
    }
}

public sealed class RenamePage(string originalName, Action<string> apply, Func<string, bool>? validate = null) : Page
{
    const string enterKey = "Popups/Rename/enter";

    public override void Building()
    {
        AddElement<ComposedTitle>().SetTitle("Rename");

        var input = AddElement<ComposedInputField>();
        input.SetTitle("Type a new name:");
        input.SetText(originalName);

        var enter = AddElement<ComposedButton>();
        enter.SetLabel(enterKey.localized());
        // Assigned after SetText, so filling in the original name doesn't run the check. Without a
        // validate function any name is accepted.
        input.onValueChanged = name => enter.SetInteractable(validate?.Invoke(name) ?? true);
        enter.onClick = () =>
        {
            // The name is applied before UIRefresh.Invoke, so that refreshed views can show it.
            apply(input.GetText());
            Close();
            UIRefresh.Invoke();
        };
    }

    [LocalizationKeysProvider]
    static string[] GetKeys() => [enterKey];
}

public sealed class WaitingPage : Page
{
    public override void Building() => AddElement<ComposedTitle>().SetTitle("Wait a moment", closable: false);
}
