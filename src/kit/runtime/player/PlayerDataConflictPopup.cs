/*
 * Shows the save time of each copy above a button that picks it. Show opens the popup on the
 * FullScreen page, and Building fills it from the two sets of modules given to the constructor. A
 * click writes the chosen set into the save file through PlayerData.Apply and closes the popup.
 */
using Zentro.ComposedPages;

namespace ZMatchThree.Meta;

/// <summary>Lets the player choose between two different copies of their progress.</summary>
public sealed class PlayerDataConflictPopup(GameData.Module[] cloud, GameData.Module[] local) : Zentro.ComposedPages.Page
{
    const string titleKey = "Popups/PlayerConflict/title";
    const string descriptionKey = "Popups/PlayerConflict/description";
    const string cloudKey = "Popups/PlayerConflict/cloud";
    const string localKey = "Popups/PlayerConflict/local";

    /// <summary>
    /// Hides the base method instead of overriding it, so a call through the base type doesn't come
    /// here.
    /// </summary>
    public new void Show() => ComposedPage.ByID("FullScreen")?.Show(this);

    public override void Building()
    {
        // Without a close button in the title, the player is led to one of the two choices.
        AddElement<ComposedTitle>().SetTitle(titleKey.localized(), closable: false);
        AddText(descriptionKey.localized());
        AddElement<ComposedFlexibleSpace>();
        AddChoice(cloud, cloudKey);
        AddChoice(local, localKey);
    }

    [LocalizationKeysProvider]
    static string[] GetKeys() => [titleKey, descriptionKey, cloudKey, localKey];

    void AddText(string text)
    {
        var element = AddElement<ComposedText>();
        element.SetAlignment(Align.Center);
        element.SetHeight(new FloatRange(30, 250));
        element.SetText(text);
    }

    void AddChoice(GameData.Module[] modules, string labelKey)
    {
        AddText($"{PlayerData.SaveTimeOf(modules)}");
        var button = AddElement<ComposedButton>();
        button.SetLabel(labelKey.localized());
        button.onClick = () =>
        {
            // Apply forces the data in, so an older copy can win if the player picks it.
            PlayerData.Apply(modules);
            Close();
        };
    }
}
