/*
 * Keeps the list of existing spaces and controls how they are created, shown, hidden and killed.
 * Show runs Showing, which takes the first space of the type, or has Preparing create and load
 * one, and enables it last. Create does the part that needs no waiting: it sets up context, jobs
 * and root, lists the space, starts its loops, and then tells catchers and listeners.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

public abstract partial class Space
{
    public static readonly List<Space> all = [];

    static readonly List<Func<Space, bool>> catchers = [];
    static int indexer;
    /// <summary>
    /// Changed by the busy setter, which ignores repeated values, so that a space counts once at
    /// most.
    /// </summary>
    static int countOfBusy;

    // Set by Hide and cleared by Show. A space that is hidden while it is loading must not be enabled when it has loaded.
    bool _wasHidden;

    public static event Action<Space>? OnCreatedSpaceEvent;

    public static bool AnyBusy() => countOfBusy > 0;

    public static S Create<S>(LiveContext? context = null) where S : Space => (S)Create(typeof(S), context);

    /// <summary>Creates a space, but neither loads nor enables it.</summary>
    public static Space Create(Type? spaceType, LiveContext? context = null)
    {
        RequireSpace(spaceType);
        var space = Construct(spaceType, context) ?? throw new InvalidOperationException("Space creation is failed");
        // The context must be set before RegisterJobs, which passes it on to the jobs.
        space.context = context ?? new LiveContext($"{spaceType.Name} ({++indexer})");
        space.random = new ZRandom();
        space.jobs = [.. space.RegisterJobs()];

        var root = new SceneObject($"ROOT: {space.context.Name}", Scene.Find<MainCanvas>()?.Transform);
        // The root stays inactive until OnEnable, so that a space isn't visible while it loads.
        root.SetActive(false);
        space.root = root.Transform;

        all.Add(space);
        // These routines don't run in the space's own coroutine, because they are what advances
        // it.
        foreach (var loop in Enum.GetValues<CoroutineCore.Loop>())
            space.Updating(loop).Run(loop: loop);

        space.Initialize();
        foreach (var job in space.jobs.OfType<ICatchJob>())
            job.CatchInSpace(space);
        if (space is IUIRefresh view)
            UIRefresh.Add(view);

        // Iterates over a copy, because a catcher that returns true is removed during the loop.
        foreach (var catcher in catchers.ToArray())
        {
            if (catcher(space))
                catchers.Remove(catcher);
        }
        OnCreatedSpaceEvent?.Invoke(space);
        return space;
    }

    public static void Show<S>(Action<S>? onCreate = null) where S : Space => Show(typeof(S), space => onCreate?.Invoke((S)space));

    /// <summary>Enables the space of this type. If there is none, creates and loads one first.</summary>
    public static void Show(Type? spaceType, Action<Space>? onCreate = null) => Showing(spaceType, onCreate).Run();

    public static void Hide(Type? spaceType)
    {
        RequireSpace(spaceType);
        if (First(spaceType) is not { } space)
            return;
        space._wasHidden = true;
        space.enabled = false;
    }

    public static void KillAll<S>() where S : Space
    {
        foreach (var space in all.OfType<S>().ToArray())
            space.Destroy();
    }

    /// <summary>Calls the filter with each existing space and then with each new one, until it returns true.</summary>
    public static void CatchSpace(Func<Space, bool> filter)
    {
        // Any stops at the first true, so a filter that an existing space satisfies is never
        // stored.
        if (!all.ToArray().Any(filter))
            catchers.Add(filter);
    }

    public static void CatchSpace<S>(Func<S, bool> filter) where S : Space => CatchSpace(space => space is S match && filter(match));

    public static void BlindCatchSpace<S>(Action<S> action) where S : Space => CatchSpace<S>(space =>
    {
        action(space);
        return true;
    });

    /// <summary>
    /// Also finds subclasses; of several matches, the one created first wins.
    /// </summary>
    internal static Space? First(Type? spaceType) => spaceType is null ? null : all.Find(spaceType.IsInstanceOfType);

    [OnLaunch]
    static void InitializeOnLoad() => OnLaunchAttribute.unload += KillAll<Space>;

    static IEnumerator Showing(Type? spaceType, Action<Space>? onCreate)
    {
        var space = First(spaceType);
        // Cancels an earlier Hide, so that a space that is still loading can be enabled.
        space?._wasHidden = false;
        if (space is not null && !space.IsActual())
        {
            space.Destroy();
            space = null;
        }

        if (space is null)
        {
            yield return Preparing(spaceType, created =>
            {
                space = created;
                onCreate?.Invoke(created);
            });
        }

        // Loading takes time, and the space may have been destroyed or hidden meanwhile.
        if (space is { _destroyed: false, _wasHidden: false })
            space.enabled = true;
    }

    static IEnumerator Preparing(Type? spaceType, Action<Space> onCreate)
    {
        var space = Create(spaceType);
        // Runs before loading, so that the caller can configure the space first.
        onCreate(space);
        space.busy = true;
        yield return space.Creation();
        // If Destroy has already reset the flag, this changes nothing and the count isn't lowered
        // twice.
        space.busy = false;
        if (space is IUIRefresh view && !space._destroyed)
            view.Refresh();
    }

    /// <summary>
    /// Prefers a public constructor that takes the context, which may be null, to one without
    /// parameters. Create turns a null result into an exception.
    /// </summary>
    static Space? Construct(Type type, LiveContext? context) => type.IsAbstract
        ? null
        : (Space?)(type.GetConstructor([typeof(LiveContext)])?.Invoke([context]) ?? type.GetConstructor([])?.Invoke([]));

    static void RequireSpace([NotNull] Type? type)
    {
        if (type is null || !type.IsAssignableTo(typeof(Space)))
            throw new ArgumentException("Wrong Space type");
    }
}
