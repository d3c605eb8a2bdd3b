using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Stops the board between two turns, so that outside code can change it. Disposing lets the board go on.</summary>
public sealed class ExternalTask : LevelGameplay.Task, IDisposable
{
    public enum State { None, Started, Complete }

    public State state { get; private set; }

    public override IEnumerator Logic()
    {
        // If the outside code has already disposed this task, the state stays Complete, and the board doesn't stop.
        if (state == State.None)
            state = State.Started;
        while (state != State.Complete)
            yield return null;
        state = State.None;
    }

    public IEnumerator WaitAccess()
    {
        while (state != State.Started)
            yield return null;
    }

    public void Dispose() => state = State.Complete;
}
