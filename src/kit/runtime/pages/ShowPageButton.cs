namespace Zentro;

/// <summary>Makes the button on its object change the page.</summary>
public sealed class ShowPageButton : Component
{
    public enum Type
    {
        ByName,
        Previous,
        Default,
    }

    public Type type;
    public string pageID = "";

    protected override void OnEnabled() => Object.Get<Button>()?.SetAction(Show);

    void Show()
    {
        if (type == Type.Previous)
            Page.Back();
        else
            (type == Type.Default ? Page.GetDefault() : Page.Get(pageID))?.Show();
    }
}

/// <summary>Changes of page for clip events and for the listeners that templates name.</summary>
public sealed class UIManager : Component
{
    public void ShowPreviousPage() => Page.Back();

    public void ShowPage(string pageID) => Page.Get(pageID)?.Show();
}
