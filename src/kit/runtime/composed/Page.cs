using System.Collections;

namespace Zentro.ComposedPages;

/// <summary>A place on the screen in which pages are built and shown.</summary>
public interface IPageContainer : ILiveContexted
{
    void Show(Page page);

    void Close();

    Page? GetCurrentPage();

    Transform GetContainer();

    UIColorScheme GetColorScheme();
}

/// <summary>A dialog that code puts together from ready-made elements.</summary>
public abstract class Page
{
    public readonly List<ComposedElement> elements = [];

    /// <summary>Whether this page is shown again after another page, which was opened on top of it, has closed.</summary>
    public bool isActual = true;

    public bool backgroundClose = true;
    public bool interactable = true;

    public IPageContainer? pageManager { get; private set; }
    public Page? parentPage { get; internal set; }
    public bool visible { get; internal set; }
    public bool IsBuilt { get; private set; }

    /// <summary>
    /// True if the page was closed while its container didn't show it, for example because another page was still closing.
    /// </summary>
    internal bool IsWithdrawn { get; set; }

    public abstract void Building();

    public void Build(IPageContainer pageManager)
    {
        if (IsBuilt)
            return;

        this.pageManager = pageManager;
        IsBuilt = true;
        Building();
        pageManager.GetContainer().Object.Repaint(pageManager.GetColorScheme());
    }

    public virtual void Refresh()
    {
        Clear();
        IsBuilt = false;
        if (pageManager is not null)
            Build(pageManager);
    }

    public void Show()
    {
        LeaveRefresh();
        if (this is IUIRefresh view)
            UIRefresh.Add(view);
        foreach (var element in elements)
            element.active = element.IsVisible();
        visible = true;
    }

    public void Hide()
    {
        LeaveRefresh();
        foreach (var element in elements)
            element.active = false;
        visible = false;
    }

    public void Clear()
    {
        foreach (var element in elements)
            element.Kill();
        elements.Clear();
    }

    public void Close()
    {
        if (pageManager?.GetCurrentPage() == this)
            pageManager.Close();
        else
            IsWithdrawn = true;
        LeaveRefresh();
    }

    /// <summary>Waits until the page is closed or covered by another page.</summary>
    public IEnumerator Wait() => new WaitWhile(() => !IsWithdrawn && (!IsBuilt || visible));

    public void ShowSubPage(Page page)
    {
        visible = false;
        page.parentPage = this;
        pageManager?.Show(page);
    }

    /// <summary>Returns null and logs an error if the page has no container yet or the element has no template.</summary>
    public T AddElement<T>(string? name = null) where T : ComposedElement
    {
        if (pageManager is null)
        {
            Log.Error("Page Manager is not set yet");
            return null!;
        }

        var template = AssetManager.GetPrefab<T>(name) ?? AssetManager.GetPrefab<T>();
        if (AssetManager.Emit(template, pageManager.context) is not { } element)
            return null!;

        element.PlaceIn(pageManager.GetContainer());
        element.page = this;
        element.OnSetup();
        elements.Add(element);
        return element;
    }

    public T AddElementWithSuffix<T>(string suffix) where T : ComposedElement => AddElement<T>(typeof(T).Name + suffix);

    void LeaveRefresh()
    {
        if (this is IUIRefresh view)
            UIRefresh.Remove(view);
    }
}
