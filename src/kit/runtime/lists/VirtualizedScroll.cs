namespace Zentro;

public interface IVirtualizedScrollItem
{
    void SetupBody(VirtualizedScrollItemBody body);

    string? GetBodyPrefabName();
}

public class VirtualizedScrollItemBody : ContextedBehaviour, IReserved
{
    public Vector2 size = new(300, 100);

    public virtual void Rollout() { }
}

/// <summary>A scrolling list of plain objects. Only the objects that are in view have a body on the screen.</summary>
public class VirtualizedScroll : ScrollTrack, IUIRefresh
{
    public interface IPrefabProvider
    {
        VirtualizedScrollItemBody? GetPrefab(string? name);

        VirtualizedScrollItemBody? Emit(VirtualizedScrollItemBody prefab);

        void Remove(VirtualizedScrollItemBody body);
    }

    readonly List<ItemInfo> infos = [];

    public IPrefabProvider prefabProvider { get => field ??= new AssetManagerPrefabProvider(); set; }

    public IEnumerable<IVirtualizedScrollItem> Items => infos.Select(info => info.source);

    public void SetList<I>(IEnumerable<I>? list) where I : IVirtualizedScrollItem
    {
        infos.ForEach(Hide);
        infos.Clear();
        foreach (var item in list ?? [])
            infos.Add(new ItemInfo(item));
        Recompute();
    }

    /// <summary>Updates the bodies of the list's objects. Call this after the data of an object has changed.</summary>
    public void Refresh()
    {
        foreach (var info in infos)
        {
            if (info.body is { } body)
                info.source.SetupBody(body);
        }
    }

    public void CenterTo(IVirtualizedScrollItem target, float duration) =>
        CenterTo<IVirtualizedScrollItem>(item => ReferenceEquals(item, target), duration);

    public void CenterTo<SL>(Func<SL, bool> filter, float duration)
    {
        if (infos.Find(info => info.source is SL item && filter(item)) is { } found)
            CenterOn(found.position, found.size, duration);
    }

    public override void OnKill()
    {
        base.OnKill();
        infos.ForEach(Hide);
    }

    protected override void OnEnabled()
    {
        Refresh();
        base.OnEnabled();
    }

    // Skips the loop while the list is hidden, so that the templates aren't loaded before the list is first shown.
    protected override float Measure()
    {
        var offset = 0f;
        for (var i = 0; i < infos.Count && IsActiveAndEnabled; i++)
        {
            var info = infos[i];
            var size = (info.prefab ??= prefabProvider.GetPrefab(info.source.GetBodyPrefabName()))?.size ?? default;
            (info.position, info.size) = (offset, IsHorizontal ? size.X : size.Y);
            offset += info.size + spacing;
        }

        return offset - spacing;
    }

    protected override void RebuildWindow()
    {
        foreach (var info in infos)
        {
            if (!IsInWindow(info.position, info.size) || info.prefab is null)
                Hide(info);
            else
                Show(info, info.prefab);
        }
    }

    void Show(ItemInfo info, VirtualizedScrollItemBody prefab)
    {
        var isNew = info.body is null;
        if ((info.body ??= prefabProvider.Emit(prefab)) is not { } body)
            return;

        Align(body.Rect, info.position, info.size);
        if (isNew)
            info.source.SetupBody(body);
    }

    void Hide(ItemInfo info)
    {
        if (info.body)
            prefabProvider.Remove(info.body);
        info.body = null;
    }

    sealed class ItemInfo(IVirtualizedScrollItem source)
    {
        public readonly IVirtualizedScrollItem source = source;
        public float position;
        public float size;
        public VirtualizedScrollItemBody? prefab;
        public VirtualizedScrollItemBody? body;
    }

    sealed class AssetManagerPrefabProvider : IPrefabProvider
    {
        public VirtualizedScrollItemBody? GetPrefab(string? name) => AssetManager.GetPrefab<VirtualizedScrollItemBody>(name);

        public VirtualizedScrollItemBody? Emit(VirtualizedScrollItemBody prefab) => AssetManager.Emit(prefab, LiveContext.globalContext);

        public void Remove(VirtualizedScrollItemBody body) => body.Kill();
    }
}
