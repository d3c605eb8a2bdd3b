using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace ZMatchThree.Core;

public enum FailReason { Shuffle, Context }

public interface IFailReason
{
    string? GetFailReason();
}

/// <summary>Base of the gameplay modes. Runs a level as a queue of tasks, in which a task usually queues the next one.</summary>
public abstract partial class LevelGameplay : LevelContent, ILocalized
{
    [Flags]
    public enum State { Default = 0, Playing = 1, WaitTurn = 2, LevelComplete = 4, LevelFailed = 8, GoalsComplete = 16 }

    public abstract class Task
    {
        public Field field = null!;
        public LevelGameplay gameplay = null!;
        public LevelEvents events = null!;

        public LiveContext context => gameplay.context;

        public virtual void OnCreate() => events = context.GetArgument<LevelEvents>()!;

        public abstract IEnumerator Logic();

        public override string ToString() => GetType().Name;
    }

    public abstract class InternalTask : Task;

    public string? scoreEffect;
    public string? slotRenderer;
    public string? slotHighlighter;

    /// <summary>
    /// The number of the current round of hits. A content with this number as its birthDate was made in this round and survives it.
    /// </summary>
    public int matchDate;

    public Block.BlockingType nullSlotBlockingType = Block.BlockingType.Obstacle;
    public LocalizedText shuffleText = new();
    public LocalizedText shuffleFailReason = new();
    public ItemColorPalette colorPalette = null!;
    public Slots slots = null!;
    public Score score = null!;
    public TouchControl? control;
    public float hintDelay = 10;
    public readonly List<object> hintLockers = [];
    [AllowNull] public Action onNextTurn = delegate { };

    readonly List<InternalTask> completeTasks = [];
    readonly List<InternalTask> internalTasks = [];
    readonly Queue<ExternalTask> externalTasks = [];
    IEnumerator? taskProcessor;
    Task? currentTask;

    public State state { get; set; }

    public int Turns { get; private set; }

    /// <summary>True while the level waits for the player's move and has no other task to run.</summary>
    public bool IsAtRest => currentTask is WaitTask { HasMove: false } && internalTasks.Count == 0;

    public virtual bool IsReadyForMove => IsWaitingForPlayerTurn() && !IsLevelComplete();

    public abstract ColorBake GetColorBake();

    public abstract void SetupControl(TouchControl control);

    public abstract void ClearControl(TouchControl control);

    /// <summary>Plays the matches on the board. Called at the beginning of each matching phase.</summary>
    public abstract IEnumerator Matching();

    public abstract bool IsThereAnyPotentialTurns();

    public abstract bool IsThereAnySolutions();

    public virtual void ShowHint() { }

    public virtual void HideHint() { }

    public virtual void OnDebugPipeline() { }

    public override Type GetContentBaseType() => typeof(LevelGameplay);

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        random = field.random.NewRandom("Gameplay");
        GetColorBake().Bake(context);

        slots = new Slots { bodyName = slotRenderer ?? "" };
        field.AddContent(slots);
        context.SetArgument(slots);
        colorPalette = context.Get<ItemColorPalette>()!;
        score = space.context.Get<Score>()!;
        SetupControl();
        if (DebugPanel.IsActive)
            DebugPipeline().Run(field.coroutine);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        ClearControl();
        base.OnRemoveFromSpace(space);
    }

    public void SetupControl()
    {
        ClearControl();
        space.context.Catch<CameraOperator>(cameraOperator => SetupControl(control = cameraOperator.controls!));
    }

    public void ClearControl()
    {
        if (control is not null)
            ClearControl(control);
        control = null;
    }

    public void Start()
    {
        if (taskProcessor is not null)
            return;

        taskProcessor = InternalTaskProcessor();
        taskProcessor.Run(field.coroutine);
    }

    IEnumerator InternalTaskProcessor()
    {
        events.onLevelStart();
        internalTasks.Clear();
        SetState(State.Playing, true);
        NextTask<GravityTask>();

        while (true)
        {
            var task = GetNextTask();
            currentTask = task;
            if (task is null)
            {
                yield return null;
                continue;
            }

            internalTasks.RemoveAt(0);
            completeTasks.Add(task);
            Tell(events.onStartTask, task);
            yield return task.Logic();
        }
    }

    /// <summary>Queues a task before all others.</summary>
    public void NextTask<T>() where T : InternalTask, new() => internalTasks.Insert(0, EmitTask<T>());

    /// <summary>Queues a task after all others.</summary>
    public void NewTask<T>() where T : InternalTask, new() => internalTasks.Add(EmitTask<T>());

    public InternalTask? GetNextTask() => internalTasks.Count > 0 ? internalTasks[0] : null;

    public Task? GetCurrentTask() => currentTask;

    public IEnumerator WaitForTask<T>(Func<T, bool>? filter = null) where T : Task
    {
        while (currentTask is not T task || filter?.Invoke(task) == false)
            yield return null;
    }

    /// <summary>
    /// Returns a task with which outside code can change the board between two turns: wait for the task's WaitAccess, change the board,
    /// then dispose the task.
    /// </summary>
    public ExternalTask NewExternalTask()
    {
        var task = EmitTask<ExternalTask>();
        externalTasks.Enqueue(task);
        return task;
    }

    /// <summary>Starts a matching phase and runs the hits in it, because contents may be hit only in such a phase.</summary>
    public IEnumerator InMatchingPhase(IEnumerator hits)
    {
        NextTask<MatchingTask>();
        var pool = MatchingPool.Get(context);
        yield return pool.WaitOpen();
        using var ticket = pool.Use();
        yield return hits;
    }

    /// <returns>A routine that runs all waiting external tasks, or null if there are none.</returns>
    public IEnumerator? DoExternalTasks() => externalTasks.Count > 0 ? ExternalTaskProcessor() : null;

    IEnumerator ExternalTaskProcessor()
    {
        while (externalTasks.TryDequeue(out var task))
        {
            yield return task.Logic();
            yield return null;
        }
    }

    T EmitTask<T>() where T : Task, new()
    {
        var index = completeTasks.FindIndex(static task => task is T);
        if (index >= 0 && completeTasks[index] is T used)
        {
            completeTasks.RemoveAt(index);
            return used;
        }

        var created = new T { field = field, gameplay = this };
        created.OnCreate();
        return created;
    }

    public State GetState() => state;

    public void SetState(State flag, bool value)
    {
        state = value ? state | flag : state & ~flag;
        Tell(events.onGameplayChangedState, state);
    }

    // Each listener is guarded, because an exception would end the task loop and freeze the board.
    static void Tell<T>(Action<T> listeners, T news)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guarded.Run(news, listener);
    }

    public bool IsPlaying() => Is(State.Playing);

    public bool IsWaitingForPlayerTurn() => Is(State.WaitTurn);

    public bool IsLevelComplete() => Is(State.LevelComplete);

    public bool IsLevelFailed() => Is(State.LevelFailed);

    bool Is(State flag) => (state & flag) != 0;

    public void NextTurn() => Turns++;

    public void OnNextTurn()
    {
        NextTurn();
        events.onMoveSuccess();
        foreach (var limitation in space.context.GetAll<LevelLimitation>())
            limitation.OnBonusCreated();
        onNextTurn();
    }

    public bool AllowToMove() => !space.context.Contains<LevelLimitation>(static limitation => !limitation.AllowToMove());

    public bool IsGoalFailed() => !Is(State.GoalsComplete) && context.GetAll<LevelGoal>().Any(goal => goal.IsFailed());

    public bool AreGoalsComplete()
    {
        if (Is(State.GoalsComplete))
            return true;

        // A level without goals runs until its moves are used up.
        var goals = context.GetAll<LevelGoal>().ToArray();
        if (goals.Length == 0 ? AllowToMove() : !goals.All(goal => goal.IsComplete()))
            return false;

        SetState(State.GoalsComplete, true);
        return true;
    }

    public void SetFailReason(FailReason reason)
    {
        var text = reason == FailReason.Shuffle
            ? shuffleFailReason.GetText()
            : context.GetAll<IFailReason>().Select(source => source.GetFailReason()).FirstOrDefault(told => !string.IsNullOrEmpty(told));
        LevelLabels.Set("LevelFailed.Reason", text);
    }

    /// <summary>
    /// Puts the bomb that a match has earned into a cell. Hits that belong to the same round as the match don't set the bomb off.
    /// </summary>
    protected void LeaveBomb(Chip? prototype, Slot slot, ItemColorInfo color)
    {
        if (prototype?.Clone() is not { } bomb)
            return;

        (bomb.birthDate, bomb.emitType) = (matchDate, EmitType.Matching);
        if (bomb is IColored && color.type == ItemColor.Known)
            bomb.SetupVariable(new ColoredVariable { info = color });
        field.FillSlot(slot, bomb);
        (bomb as BombChipBase)?.Form();
    }

    IEnumerator DebugPipeline()
    {
        while (DebugPanel.IsActive)
        {
            Show("Current Task", currentTask);
            Show("Internal Tasks", string.Join('\n', internalTasks));
            Show("External Tasks", externalTasks.Count);
            Show("Score", $"{score.value} ({score.StarIsReached(1)}, {score.StarIsReached(2)}, {score.StarIsReached(3)})");
            OnDebugPipeline();
            yield return null;
        }

        static void Show(string name, object? value) => DebugPanel.Log(name, LevelDebug.Group, value);
    }

    public virtual IEnumerable GetLocalizationKeys() => new[] { shuffleText, shuffleFailReason };

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("hintDelay", hintDelay);
        writer.Write("nullSlotBlockingType", nullSlotBlockingType);
        writer.Write("slotRenderer", slotRenderer);
        writer.Write("scoreEffect", scoreEffect);
        writer.Write("slotHighlighter", slotHighlighter);
        writer.Write("shuffleText", shuffleText);
        writer.Write("shuffleFailReason", shuffleFailReason);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("hintDelay", ref hintDelay);
        reader.Read("nullSlotBlockingType", ref nullSlotBlockingType);
        reader.Read("slotRenderer", ref slotRenderer);
        reader.Read("scoreEffect", ref scoreEffect);
        reader.Read("slotHighlighter", ref slotHighlighter);
        shuffleText = reader.Read<LocalizedText>("shuffleText") ?? shuffleText;
        shuffleFailReason = reader.Read<LocalizedText>("shuffleFailReason") ?? shuffleFailReason;
    }
}
