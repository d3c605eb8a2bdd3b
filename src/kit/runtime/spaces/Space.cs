/*
 * Runs one game world from its initialization to its destruction. While the space is enabled, its
 * Updating routines call Pass, which advances the space's own coroutine, then the jobs, then
 * OnUpdate; disabling the space therefore also stops the clock, which Ticking drives in that
 * coroutine. Entities enter through AddItem and leave through RemoveItem, which keep the context,
 * the entity's space and its enabled state in step. The clock's scale is also written to the
 * physics, which all spaces share.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

/// <summary>A separate game world, such as a level. Its entities, routines, clock and views are paused and destroyed together.</summary>
public abstract partial class Space : ILiveContextHolder, ISerializable
{
    /// <summary>
    /// The change of the time scale per second of real time: going from 1 to 0 takes a third of a
    /// second.
    /// </summary>
    const float PauseSpeed = 3;

    public readonly Clickables clickables = new();
    public readonly CoroutineCore coroutine = new();
    public Action? onPause;
    public Action? onUnpause;
    public Action? onDestroy;
    public Action<GameEntity>? onAddItem;

    /// <summary>
    /// The entities that were enabled when the space was disabled. OnEnable restores these and
    /// leaves the others disabled.
    /// </summary>
    readonly List<GameEntity> enabledCache = [];
    List<IJob> jobs = [];
    bool _enabled;
    bool _destroyed;
    float targetTimeScale = 1;
    float timeScaleChangingSpeed = PauseSpeed;

    public ZRandom random { get; set; } = null!;
    public Transform root { get; private set; } = null!;
    public SpaceTime time { get; private set; } = null!;
    public bool TimeScaleChanging { get; private set; }

    public LiveContext context
    {
        get;
        set
        {
            if (field == value)
                return;
            field?.RemoveArgument(this);
            field = value;
            value?.SetArgument(this);
            // Registers the space under its concrete class too, not just as a Space.
            value?.SetArgument(GetType(), this);
        }
    } = null!;

    public bool enabled
    {
        get => _enabled;
        set
        {
            // Without this, a second OnDisable would look for enabled entities after they had all
            // been disabled.
            if (_enabled == value)
                return;
            _enabled = value;
            if (value)
                OnEnable();
            else
                OnDisable();
        }
    }

    public bool busy
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            countOfBusy += value ? 1 : -1;
        }
    }

    /// <summary>
    /// Tests for null alone: a destroyed space still converts to true.
    /// </summary>
    public static implicit operator bool([NotNullWhen(true)] Space? space) => space is not null;

    // Without these operators, == would convert both spaces to bool and compare the results.
    public static bool operator ==(Space? a, Space? b) => ReferenceEquals(a, b);

    public static bool operator !=(Space? a, Space? b) => !ReferenceEquals(a, b);

    public virtual LiveContext GetContext() => context;

    /// <summary>
    /// When this is false, Show destroys the space and creates a new one. Override it to have
    /// outdated spaces replaced.
    /// </summary>
    public virtual bool IsActual() => !_destroyed;

    public bool IsBusy() => busy;

    /// <summary>
    /// Create calls this when context, jobs and root are set. The clock is null before it, so
    /// overrides must call the base before they use time.
    /// </summary>
    public virtual void Initialize()
    {
        time = new SpaceTime();
        context.SetArgument(time);
        context.SetArgument(coroutine);
        context.SetArgument(this);
        Ticking().Run(coroutine);
    }

    /// <summary>
    /// The loading routine. Preparing waits for it and keeps the space busy until it ends.
    /// </summary>
    public virtual IEnumerator Creation()
    {
        yield return Complete();
    }

    /// <summary>Adds the first items to the space, such as its camera, or starts a routine that adds them.</summary>
    public abstract IEnumerator Complete();

    /// <summary>
    /// Runs before the root and the clock exist; jobs can rely on the context here.
    /// </summary>
    public virtual IEnumerable<IJob> RegisterJobs()
    {
        // The list fixes one set of jobs. A lazy sequence could be enumerated twice and return
        // other jobs than those set up below.
        var created = JobUtility.Emit<ISpaceJob>().Cast<IJob>().ToList();
        foreach (var job in created)
        {
            job.context = context;
            ((ISpaceJob)job).space = this;
        }
        return created.OrderBy(job => job.GetPriority());
    }

    public virtual void OnEnable()
    {
        _enabled = true;
        if (root != null)
            root.Object.SetActive(true);

        foreach (var entity in enabledCache.Where(entity => entity.IsAlive()))
            entity.enabled = true;
        enabledCache.Clear();
    }

    public virtual void OnDisable()
    {
        if (root != null)
            root.Object.SetActive(false);
        _enabled = false;

        context.GetAll(enabledCache, entity => entity.enabled);
        foreach (var entity in enabledCache)
            entity.enabled = false;
    }

    /// <summary>Is called in each of the three loops of <see cref="CoroutineCore.Loop"/> while the space is enabled.</summary>
    public virtual void OnUpdate()
    {
    }

    public virtual void Destroy()
    {
        if (_destroyed)
            return;
        // Set first, so that a nested call returns at once and the Updating routines end.
        _destroyed = true;

        if (this is IUIRefresh view)
            UIRefresh.Remove(view);
        onDestroy?.Invoke();
        context.Destroy();
        coroutine.Clear();
        // A space may be destroyed while it loads; AnyBusy would otherwise stay true.
        busy = false;
        foreach (var entity in context.GetAll<GameEntity>())
            RemoveItem(entity);
        all.Remove(this);
        if (root != null)
            root.Object.Destroy();
    }

    public void AddItem(GameEntity entity)
    {
        if (!context.Add(entity))
            return;

        // The entity must know its space before its callback and the listeners run.
        entity.space = this;
        entity.OnAddToSpace(this);
        onAddItem?.Invoke(entity);
        // Some entities do all their work when they are added, and have been killed by now.
        if (entity.IsAlive())
            entity.enabled = true;
    }

    public void RemoveItem(GameEntity entity)
    {
        if (entity.space != this)
            return;

        // The entity is disabled and notified while it still belongs to the space; the reference
        // is cleared last.
        entity.enabled = false;
        entity.OnRemoveFromSpace(this);
        context.Remove(entity);
        entity.space = null!;
    }

    public void SetSpaceParent(Transform container) => root.SetParent(container, keepWorld: true);

    public void Subscribe(object subscriber)
    {
        foreach (var job in jobs)
        {
            if (job.IsSuitable(subscriber))
                job.Subscribe(subscriber);
        }
    }

    public void Subscribe<J>(object subscriber) where J : IJob => jobs.Subscribe<J>(subscriber);

    public void Unsubscribe(object subscriber) => jobs.Unsubscribe(subscriber);

    public J? GetJob<J>() where J : class, IJob => GetJobs<J>().FirstOrDefault();

    public IEnumerable<J> GetJobs<J>() where J : IJob => jobs.OfType<J>();

    /// <summary>
    /// The physics scales are static, so the space that sets them last decides for all. Negative
    /// values become 0.
    /// </summary>
    public void SetTimeScale(float scale) => Physics2DJob.TimeScale = Physics3DJob.TimeScale = time.Scale = MathF.Max(scale, 0);

    public void SetTimeScaleSmooth(float scale, float speed)
    {
        targetTimeScale = MathF.Max(scale, 0);
        timeScaleChangingSpeed = speed;
        // A running change reads target and speed in each step, so a new call redirects it instead
        // of starting a second routine.
        if (!TimeScaleChanging)
            ChangingTimeScale().Run(coroutine);
    }

    /// <summary>
    /// Slows the clock to 0 but leaves the space enabled, so its coroutine and jobs go on running.
    /// The callback comes at the start of the slowdown.
    /// </summary>
    public void Pause()
    {
        SetTimeScaleSmooth(0, PauseSpeed);
        onPause?.Invoke();
    }

    public void Unpause()
    {
        SetTimeScaleSmooth(1, PauseSpeed);
        onUnpause?.Invoke();
    }

    public virtual void Serialize(Writer writer) => writer.Write("objects", context.GetAll<ISerializable>().ToList());

    public virtual void Deserialize(Reader reader)
    {
        foreach (var stored in reader.ReadCollection<ISerializable>("objects"))
        {
            // Entities go through AddItem to get their space and callbacks. Objects that are
            // neither entities nor ILiveContexted are skipped.
            if (stored is GameEntity entity)
                AddItem(entity);
            else if (stored is ILiveContexted item)
                context.Add(item);
        }
    }

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => base.GetHashCode();

    IEnumerator Updating(CoroutineCore.Loop loop)
    {
        // Keeps waiting while the space is disabled, so enabling it needs no restart.
        while (!_destroyed)
        {
            if (_enabled)
                Pass(loop);
            yield return null;
        }
    }

    void Pass(CoroutineCore.Loop loop)
    {
        coroutine.Update(loop);
        // A routine may just have destroyed the space; its jobs must not run after that.
        if (_destroyed)
            return;

        // The jobs use the clock's Delta. The clock advances once a frame, so the jobs must run only once a frame too.
        if (loop == CoroutineCore.Loop.Update)
            jobs.Do();
        else if (loop == CoroutineCore.Loop.LateUpdate)
            jobs.DoLate();
        Guarded.Run(this, static space => space.OnUpdate());
    }

    IEnumerator Ticking()
    {
        // Ends when Destroy clears the coroutine.
        while (true)
        {
            time.Update();
            yield return null;
        }
    }

    IEnumerator ChangingTimeScale()
    {
        TimeScaleChanging = true;
        try
        {
            while (time.Scale != targetTimeScale)
            {
                yield return null;
                // Uses real time, because scaled time would stand still at scale 0 and the space
                // could never be unpaused.
                var step = Time.UnscaledDelta * timeScaleChangingSpeed;
                // Clamping lands exactly on the target, so the loop ends. With target 0 and a step
                // of 0.06, scale 1 becomes 0.94; at 0.04, the range from -0.02 to 0.1 contains 0,
                // which is the result.
                SetTimeScale(Math.Clamp(targetTimeScale, time.Scale - step, time.Scale + step));
            }

            // The scale is set even if this space's clock has it already: all spaces share the physics, which may still have the scale of
            // another space.
            SetTimeScale(targetTimeScale);
        }
        finally
        {
            // If the flag stayed set after an exception, SetTimeScaleSmooth would never start
            // another change.
            TimeScaleChanging = false;
        }
    }
}
