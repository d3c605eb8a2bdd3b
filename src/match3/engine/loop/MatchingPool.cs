using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// Keeps a matching phase open. Whatever still changes the board holds a ticket, and the phase ends when all tickets are returned.
/// </summary>
public sealed class MatchingPool : IDisposable
{
    /// <summary>The number makes sure that disposing a ticket twice, or after its phase, has no effect.</summary>
    public readonly struct Ticket(MatchingPool pool, int number) : IDisposable
    {
        public void Dispose() => pool?.tickets.Remove(number);
    }

    readonly HashSet<int> tickets = [];
    int _lastNumber;
    bool open;
    bool dirty;

    public static MatchingPool Get(LiveContext context)
    {
        if (context.GetArgument<MatchingPool>() is not { } pool)
            context.SetArgument(pool = new MatchingPool());
        return pool;
    }

    public MatchingPool Open()
    {
        if (open)
            throw new InvalidOperationException("The pool is already open");

        open = true;
        return this;
    }

    public void Dispose()
    {
        if (!open)
            throw new InvalidOperationException("The pool is not open");

        open = dirty = false;
        tickets.Clear();
    }

    public Ticket Use()
    {
        if (!open)
            throw new InvalidOperationException("The pool is not open. You can use the pool only during the MatchingTask");

        dirty = true;
        tickets.Add(++_lastNumber);
        return new Ticket(this, _lastNumber);
    }

    public bool IsOpen() => open;

    public bool IsEmpty() => tickets.Count == 0;

    /// <summary>Whether any ticket was taken in the current matching phase.</summary>
    public bool IsDirty() => dirty;

    public IEnumerator Wait()
    {
        while (!IsEmpty())
            yield return null;
    }

    public IEnumerator WaitOpen()
    {
        while (!open)
            yield return null;
    }
}
