namespace Zentro;

/// <summary>Makes its object's button show another page.</summary>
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

/// <summary>Lets animation clips and buttons in templates show a page: they call these methods by name.</summary>
public sealed class UIManager : Component
{
    public void ShowPreviousPage() => Page.Back();

    public void ShowPage(string pageID) => Page.Get(pageID)?.Show();
}
