namespace Gemtide.Engine;

/// <summary>Arranges layout groups once a frame, if something has changed. Widths are set first, because heights depend on them.</summary>
public static class Layout
{
    static readonly List<UiRect> Dirty = [];
    static bool _running;

    /// <summary>Arranges everything inside the rectangle immediately, so that the caller can read the new positions.</summary>
    public static void Now(UiRect rect)
    {
        var nested = _running;
        _running = true;
        try
        {
            Arrange(rect, axis: 0);
            Arrange(rect, axis: 1);
        }
        finally
        {
            _running = nested;
        }
    }

    /// <summary>Call this when the size, the content or the children of an object have changed.</summary>
    internal static void Changed(Transform? target)
    {
        if (_running || target is not UiRect { Object.ActiveInHierarchy: true } root)
            return;

        while (root.Parent is UiRect parent && Active<LayoutGroup>(parent) is not null)
            root = parent;
        if (root.LayoutIsDirty || (Active<LayoutGroup>(root) is null && Active<SizeFitter>(root) is null))
            return;
        root.LayoutIsDirty = true;
        Dirty.Add(root);
    }

    internal static void RunChanged()
    {
        Canvas.FitAll();
        foreach (var rect in Dirty)
        {
            rect.LayoutIsDirty = false;
            if (rect.Object.IsRunning)
                Guarded.Run(rect, Now);
        }
        Dirty.Clear();
    }

    /// <summary>The width (axis 0) or height (axis 1) that an object needs.</summary>
    internal static float Measure(UiRect rect, int axis)
    {
        var element = Active<LayoutElement>(rect);
        var preferred = element?.Preferred(axis) ?? -1;
        if (preferred < 0)
            preferred = Active<LayoutGroup>(rect)?.Measure(axis) ?? Active<Graphic>(rect)?.Preferred(axis) ?? 0;
        return Math.Max(preferred, element?.Min(axis) ?? 0);
    }

    internal static T? Active<T>(Transform target) where T : Component => target.Get<T>() is { Enabled: true } found ? found : null;

    static void Arrange(UiRect rect, int axis)
    {
        if (Active<SizeFitter>(rect)?.Fits(axis) == true)
            rect.Size = rect.Size.WithElement(axis, Measure(rect, axis));
        Active<LayoutGroup>(rect)?.Arrange(axis);
        for (var i = 0; i < rect.ChildCount; i++)
            if (rect.Child(i) is UiRect { Object.ActiveSelf: true } child)
                Arrange(child, axis);
    }
}

public abstract class LayoutComponent : Component
{
    protected override void OnEnabled() => Layout.Changed(Transform);

    protected override void OnDisabled() => Layout.Changed(Transform);

    protected override void OnFieldsChanged() => Layout.Changed(Transform);

    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        Layout.Changed(Transform);
    }
}
