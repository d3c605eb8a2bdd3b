/*
 * Runs popups as a stack whose transitions are coroutines. Show, Close and Clear queue a
 * transition, and one worker plays them in order: hide the panel, change the page, show the panel
 * again. currentPage is the top of the stack, and parentPage leads to the pages below, which stay
 * built but hidden until they are uncovered.
 */
using System.Collections;

namespace Zentro.ComposedPages;

/// <summary>Shows pages as popups, one at a time.</summary>
public class ComposedPage : Behaviour, IPageContainer
{
    static readonly Dictionary<string, ComposedPage> all = [];

    public string composedPageID = "";
    public string colorScheme = "";

    readonly Queue<IEnumerator> _transitions = new();
    Transform container = null!;
    Button? backgroundButton;
    UIPanel? panel;
    Page? currentPage;

    public static ComposedPage? ByID(string composedPageID) => all.GetValueOrDefault(composedPageID);

    public static ComposedPage? Any() => all.Values.FirstOrDefault();

    public override void Initialize()
    {
        // A page without an ID can't be found through ByID or Any, and a repeated ID replaces the
        // earlier entry.
        if (composedPageID.Length > 0)
            all[composedPageID] = this;
        panel = Object.Get<UIPanel>();
    }

    public virtual Transform GetContainer() => container;

    public virtual Page? GetCurrentPage() => currentPage;

    public virtual UIColorScheme GetColorScheme() => UIColorScheme.ByIDOrCurrent(colorScheme);

    public bool IsShown() => active;

    public virtual void Show(Page page)
    {
        // Lets a page that was withdrawn before be shown again. If Close is called while it waits
        // in the queue, the flag returns and Showing skips it.
        page.IsWithdrawn = false;
        Enqueue(Showing(page));
    }

    /// <summary>
    /// The current page is read now and not when the transition starts, so Closing can recognise a
    /// repeated request for the same page.
    /// </summary>
    public virtual void Close() => Enqueue(Closing(currentPage));

    public void Clear() => Enqueue(Clearing());

    public void BackgroundClose()
    {
        if (currentPage is { backgroundClose: true })
            Close();
    }

    [OnLaunch(100)]
    static void PrepareElements() => Preparing().Run();

    // Fills the pools of page elements a few seconds after the launch, so that the launch isn't slowed down.
    static IEnumerator Preparing()
    {
        yield return new Wait(3);
        foreach (var template in AssetManager.GetPrefabList<ComposedElement>(subfolder: "composed/"))
        {
            Reserve.Prepare(template, 2);
            yield return null;
        }
    }

    // Transitions run one after another, because each of them changes the panel and the current page.
    void Enqueue(IEnumerator transition)
    {
        _transitions.Enqueue(transition);
        // A count of 1 means that no worker is running, because the worker removes a transition
        // only after it has finished.
        if (_transitions.Count == 1)
            WorkingThrough().Run();
    }

    IEnumerator WorkingThrough()
    {
        while (_transitions.TryPeek(out var transition))
        {
            yield return transition;
            _transitions.Dequeue();
        }
    }

    IEnumerator Showing(Page page)
    {
        if (page.IsWithdrawn)
            yield break;

        // If an open page were shown again, the chain of parent pages would become a circle.
        for (var open = currentPage; open is not null; open = open.parentPage)
        {
            if (open == page)
                yield break;
        }
        if (IsShown() && currentPage is not null)
        {
            // This also ends a Wait on the covered page. If nothing is shown, the new page keeps
            // the parent that ShowSubPage may have set.
            currentPage.visible = false;
            page.parentPage = currentPage;
        }

        yield return Animation(visible: false);
        currentPage?.Hide();
        currentPage = page;
        page.Build(this);
        Present(page);
        Transform.MoveToFront();
        yield return Animation(visible: true);
        // Close may have been called during the first animation, before the page became current,
        // which only set the flag. Closing is run directly, as this transition still holds the
        // queue.
        if (page.IsWithdrawn)
            yield return Closing(page);
    }

    IEnumerator Closing(Page? page)
    {
        // A second tap while the page is closing must not close its parent page too.
        if (page is null || page != currentPage)
            yield break;

        yield return Animation(visible: false);
        // Skips parents that are no longer actual. If C closes over B, whose isActual is false,
        // and B lies over A, both C and B are dropped and A is shown.
        do
            page = Drop(page);
        while (page is { isActual: false });

        currentPage = page;
        if (page is null)
            yield break;

        Present(page);
        // Hide took the page off UIRefresh, so it may have missed changes while it was covered.
        if (page is IUIRefresh)
            page.Refresh();
        yield return Animation(visible: true);
    }

    IEnumerator Clearing()
    {
        if (currentPage is null)
            yield break;

        yield return Animation(visible: false);
        while (currentPage is not null)
            currentPage = Drop(currentPage);
    }

    IEnumerator Animation(bool visible)
    {
        if (!panel)
        {
            active = visible;
            yield break;
        }

        // Waits out an earlier animation first, then its own, so the caller goes on with the panel
        // at rest.
        while (panel.isPlaying)
            yield return null;
        panel.SetVisible(visible);
        while (panel.isPlaying)
            yield return null;
    }

    void Present(Page page)
    {
        backgroundButton?.SetAction(page.backgroundClose ? BackgroundClose : null);
        var group = container.GetOrAdd<CanvasGroup>();
        // With both off, taps can reach the background button behind the page.
        group.Interactable = group.BlocksTaps = page.interactable;
        page.Show();
    }

    /// <summary>Removes the page and returns its parent page.</summary>
    static Page? Drop(Page page)
    {
        var parent = page.parentPage;
        page.parentPage = null;
        page.Hide();
        page.Clear();
        return parent;
    }
}
