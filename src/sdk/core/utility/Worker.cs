using System.Collections;

namespace Pelagon.Work;

/// <summary>
/// A piece of work that may take several frames. It lasts until <see cref="Success"/>, <see cref="Fail"/> or <see cref="Abort"/> is called.
/// </summary>
public abstract class Task
{
    public enum State { Idle, Running, Succeded, Failed, Aborted }

    public State CurrentState { get; private set; }
    public bool IsFinished => CurrentState > State.Running;

    public virtual void Execute() => CurrentState = State.Running;

    public virtual void Abort() => CurrentState = State.Aborted;

    public virtual bool IsValidTask() => true;

    /// <summary>Whether this task would undo the given task, which is queued directly before it.</summary>
    public abstract bool WouldCancel(Task task);

    public abstract bool IsTheSameAs(Task task);

    public void Success() => CurrentState = State.Succeded;

    public void Fail() => CurrentState = State.Failed;
}

/// <summary>Runs tasks one after another, and skips those that would only undo each other.</summary>
public sealed class Worker<T> where T : Task
{
    readonly Semaphore _semaphore = new();
    bool _isProcessing;

    public ManagedQueue<T> Tasks { get; } = new();
    public T? CurrentTask { get; private set; }
    public int LockDepth => _semaphore.Value;
    public bool IsLocked => _semaphore.IsLocked;

    /// <summary>Pauses the queue. A task that is already running continues.</summary>
    public void Lock() => _semaphore.Raise();

    public void Unlock()
    {
        _semaphore.Release();
        TryToRunTasks();
    }

    public bool RegisterTask(T task)
    {
        if (Tasks.Count == 0 && CurrentTask?.IsTheSameAs(task) == true)
            return false;
        if (Tasks.Contains(task))
        {
            Log.Error("Task already registered!");
            return false;
        }
        Tasks.Enqueue(task);
        TryToRunTasks();
        return true;
    }

    public void RemoveTask(Predicate<T> predicate) => Tasks.RemoveAllMatching(predicate);

    public void ClearTasks() => Tasks.Clear();

    static void Start(T task)
    {
        if (task.IsValidTask())
            task.Execute();
        else
            task.Abort();
    }

    void TryToRunTasks()
    {
        if (!IsLocked && !_isProcessing)
            Core.SceneComponentHost?.StartCoroutine(Process());
    }

    IEnumerator Process()
    {
        _isProcessing = true;
        try
        {
            while (Tasks.Count > 0)
            {
                while (IsLocked)
                    yield return null;
                if ((CurrentTask = ResolveNextTask()) is not { } task)
                    break;
                if (!Guarded.Run(task, Start))
                    task.Fail();
                while (!task.IsFinished)
                    yield return null;
                CurrentTask = null;
            }
        }
        finally
        {
            (_isProcessing, CurrentTask) = (false, null);
        }
    }

    T? ResolveNextTask()
    {
        DropPairs(first => first.Next?.Value.WouldCancel(first.Value) == true);
        DropPairs(first => first.Next?.Next?.Value.IsTheSameAs(first.Value) == true);
        return Tasks.Count > 0 ? Tasks.Dequeue() : null;
    }

    void DropPairs(Predicate<LinkedListNode<T>> beginsNeedlessPair)
    {
        for (var node = Tasks.List.First; node != null;)
        {
            if (!beginsNeedlessPair(node))
            {
                node = node.Next;
                continue;
            }
            Tasks.List.Remove(node.Next!);
            Tasks.List.Remove(node);
            node = Tasks.List.First;
        }
    }
}
