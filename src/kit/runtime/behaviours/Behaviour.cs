namespace Zentro;

public sealed class ContextTag
{
    public string ID = "";

    /// <summary>Whether the component is registered at launch, so that it can be found even if its object has never been active.</summary>
    public bool registerOnLaunch;
}

public interface IBehaviour : ILiveContexted
{
    ContextTag ContextTag { get; }

    void OnRegister();
}

/// <summary>
/// A component that can be found by type and ID. Its static methods <c>Get</c> and <c>GetAll</c> search all registered behaviours, while
/// <c>Object.Get</c> searches only one object's components.
/// </summary>
public class Behaviour : BaseBehaviour, IBehaviour
{
    public const int INITIALIZATION_ORDER = -100;

    public ContextTag contextTag = new();

    bool killed;

    public static LiveContext behaviourContext { get; private set; } = new("Behaviours");

    public ContextTag ContextTag => contextTag;
    public LiveContext context { get; set; } = null!;
    public int updateID { get; set; }
    public virtual bool visible => IsActiveAndEnabled;

    public bool readyForUpdate
    {
        get => IsActiveAndEnabled;
        set => Enabled = value;
    }

    public static B? Get<B>() where B : class => behaviourContext.Get<B>();

    public static IEnumerable<B> GetAll<B>() where B : class => behaviourContext.GetAll<B>();

    public static B? Find<B>(Func<B, bool> predicate) where B : class => behaviourContext.Get(predicate);

    public static IEnumerable<B> FindAll<B>(Func<B, bool> predicate) where B : class => behaviourContext.GetAll(predicate);

    public static B? GetByID<B>(string id) where B : class, IBehaviour => Find<B>(behaviour => behaviour.ContextTag.ID == id);

    public static IEnumerable<B> GetAllByID<B>(string id) where B : class, IBehaviour =>
        FindAll<B>(behaviour => behaviour.ContextTag.ID == id);

    /// <summary>Returns false if the behaviour is registered already or has been killed.</summary>
    public static bool Register(IBehaviour behaviour, bool initialize = true)
    {
        if (behaviour is Behaviour { killed: true } || !behaviourContext.Add(behaviour, initialize))
            return false;

        behaviour.OnRegister();
        JobSystem.Subscribe<SelfUpdateJob>(behaviour);
        if (behaviour is IUIRefresh view)
            UIRefresh.Add(view);
        return true;
    }

    /// <summary>Registers all behaviours before it initializes any, so that each can find the others.</summary>
    public static void RegisterTogether(List<IBehaviour> behaviours)
    {
        foreach (var behaviour in behaviours.FindAll(behaviour => Register(behaviour, initialize: false)))
            Guarded.Run(behaviour, static behaviour => behaviour.Initialize());
    }

    public static void Unregister(IBehaviour behaviour)
    {
        if (!behaviourContext.Contains(behaviour))
            return;

        if (behaviour is IUIRefresh view)
            UIRefresh.Remove(view);
        JobSystem.Unsubscribe(behaviour);
        behaviourContext.Remove(behaviour);
    }

    public virtual void OnRegister()
    {
    }

    public virtual void Initialize()
    {
    }

    public virtual void OnKill()
    {
        killed = true;
        Unregister(this);
    }

    /// <summary>Destroys this component, but not its object.</summary>
    public void Kill()
    {
        if (!killed)
            OnKill();
        Destroy();
    }

    public bool EqualContent(ILiveContexted? other) => Equals(other);

    public void SureToUpdate(Updater updater) => updater.UpdateOnce(this as ISelfUpdate);

    public void MakeUnupdated() => updateID = -1;

    protected override void OnCreated() => Register(this);

    protected override void OnDestroyed()
    {
        if (!killed)
            OnKill();
    }

    [OnLaunch(INITIALIZATION_ORDER)]
    static void InitializeOnLoad()
    {
        RegisterTogether(Scene.FindAll<IBehaviour>().FindAll(behaviour => behaviour.ContextTag.registerOnLaunch));

        OnLaunchAttribute.unload += () =>
        {
            behaviourContext.Destroy();
            behaviourContext = new LiveContext("Behaviours");
        };
    }
}

/// <summary>A behaviour for objects on a canvas.</summary>
public class UIBehaviour : Behaviour;
