/*
 * Builds one page of the selected type when initialised and serves as its container. Enabling and
 * disabling the area switches the page's visible flag, and killing the area hides and clears the
 * page.
 */
namespace Zentro.ComposedPages;

/// <summary>An area of the screen that always shows the same page.</summary>
public sealed class ComposedArea : Behaviour, IPageContainer
{
    public TypeSelector pageType = new();
    public string colorScheme = "";

    Page? currentPage;

    public override void Initialize()
    {
        if (pageType.Emit<Page>() is { } page)
            Show(page);
    }

    public void Show(Page page)
    {
        // The first page keeps its place, and a page that is already built has its elements in
        // another container.
        if (currentPage is not null || page.IsBuilt)
            return;
        currentPage = page;
        page.Build(this);
        page.Show();
    }

    public void Close()
    {
    }

    public Page? GetCurrentPage() => currentPage;

    public Transform GetContainer() => Transform;

    public UIColorScheme GetColorScheme() => UIColorScheme.ByIDOrCurrent(colorScheme);

    public override void OnKill()
    {
        base.OnKill();
        currentPage?.Hide();
        currentPage?.Clear();
    }

    protected override void OnEnabled() => currentPage?.visible = true;

    protected override void OnDisabled() => currentPage?.visible = false;
}
