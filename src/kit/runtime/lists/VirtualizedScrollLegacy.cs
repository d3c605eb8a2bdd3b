namespace Zentro;

/// <summary>
/// An older kind of scrolling list than <see cref="VirtualizedScroll"/>. All items have the same size, and their views are copies of a
/// template, which is a child of the list.
/// </summary>
public abstract class VirtualizedScrollBase<C, I> : ScrollTrack where C : Component
{
    public float itemHeight = 100;

    readonly Dictionary<int, C> childs = [];
    readonly Stack<C> _spare = [];
    IReadOnlyList<I> list = [];

    protected C? Template => field ??= Object.GetInChildren<C>();

    public void SetList(IReadOnlyList<I>? items)
    {
        foreach (var index in childs.Keys)
            Hide(index);
        list = items ?? [];
        Recompute();
    }

    public void CenterTo(int index, float duration) => CenterOn(StartOf(index), itemHeight, duration);

    protected abstract void UpdateItem(C child, I item);

    protected override float Measure() => StartOf(list.Count) - spacing;

    protected override void RebuildWindow()
    {
        if (Template is not { } template)
            return;

        template.Object.SetActive(false);
        for (var index = 0; index < list.Count; index++)
        {
            if (IsInWindow(StartOf(index), itemHeight))
                Align((childs.GetValueOrDefault(index) ?? Show(index, template)).Rect, StartOf(index), itemHeight);
            else
                Hide(index);
        }
    }

    float StartOf(int index) => index * (itemHeight + spacing);

    C Show(int index, C template)
    {
        var child = childs[index] = _spare.TryPop(out var used) ? used : template.Instantiate(Transform);
        child.Object.SetActive(true);
        UpdateItem(child, list[index]);
        return child;
    }

    void Hide(int index)
    {
        if (!childs.Remove(index, out var child))
            return;

        child.Object.SetActive(false);
        _spare.Push(child);
    }
}

/// <summary>Shows the objects that its template's <c>GetSource</c> returns.</summary>
public sealed class VirtualizedScrollLegacy : VirtualizedScrollBase<VirtualizedScrollItem, object>
{
    protected override void OnEnabled()
    {
        SetList(Template?.GetSource());
        base.OnEnabled();
    }

    protected override void UpdateItem(VirtualizedScrollItem child, object item)
    {
        child.scroll = this;
        child.Refresh(item);
    }
}

public abstract class VirtualizedScrollItem : BaseBehaviour
{
    public VirtualizedScrollLegacy? scroll { get; internal set; }

    public abstract IReadOnlyList<object> GetSource();

    public abstract void Refresh(object item);
}

public abstract class VirtualizedScrollItem<T> : VirtualizedScrollItem where T : class
{
    public abstract IList<T> SourceProvider();

    public abstract void UpdateInfo(T info);

    public sealed override IReadOnlyList<object> GetSource() => [.. SourceProvider()];

    public sealed override void Refresh(object item) => UpdateInfo((T)item);
}
