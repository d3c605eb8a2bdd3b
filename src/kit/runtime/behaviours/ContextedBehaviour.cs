namespace Zentro;

/// <summary>A component on a copy of a template. The copy belongs to the <see cref="LiveContext"/> that it was made for.</summary>
public class ContextedBehaviour : BaseBehaviour, ILiveContexted
{
    public virtual LiveContext context { get; set; } = null!;
    public SceneObject? original { get; internal set; }
    public bool isInitialized { get; private set; }

    internal bool isParked { get; set; }

    /// <summary>Called for a new copy, and again when a killed copy is reused.</summary>
    public virtual void Initialize()
    {
        isInitialized = true;
        if (this is IUIRefresh view)
            UIRefresh.Add(view);
    }

    public virtual void OnKill()
    {
    }

    public virtual void Kill()
    {
        if (isParked)
            return;

        context?.Remove(this);
        OnKill();
        if (this is IUIRefresh view)
            UIRefresh.Remove(view);
        if (IsDestroyed)
            return;

        if (this is IReserved reserved)
            Reserve.Put(reserved);
        else
            Object.Destroy();
    }

    public virtual bool EqualContent(ILiveContexted? other)
    {
        if (other is not ContextedBehaviour { IsDestroyed: false } view)
            return false;
        if (view == this)
            return true;
        if (view.original && original)
            return view.original == original;
        return view.original == Object || original == view.Object;
    }

    [OnLaunch]
    static void InitializeOnLoad()
    {
        foreach (var view in Scene.FindAll<ContextedBehaviour>().Where(view => !view.isInitialized))
            Guarded.Run(view, static view => view.Initialize());
    }
}
