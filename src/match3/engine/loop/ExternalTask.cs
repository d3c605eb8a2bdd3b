using System.Collections;

namespace ZMatchThree.Core;

/// <summary>The board, lent to outside code between two turns; disposing gives it back.</summary>
public sealed class ExternalTask : LevelGameplay.Task, IDisposable
{
    public enum State { None, Started, Complete }

    public State state { get; private set; }

    public override IEnumerator Logic()
    {
        // A holder that gave up before its turn must not block the loop.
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
