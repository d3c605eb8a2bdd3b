namespace Pelagon.StandIns;

/// <summary>
/// The one way to note how the player plays and which adverts he watches: at once after a yes, never after a no. Until he has answered,
/// the notes wait in their order. Safe on any thread.
/// </summary>
public static class ConsentGate
{
    const int MostWaiting = 1000;

    static readonly Queue<Action> Waiting = [];

    /// <summary>The player has said no, perhaps after a yes: whoever keeps notes forgets them.</summary>
    public static event Action? Refused;

    public static void Pass(Action note)
    {
        lock (Waiting)
        {
            if (LocalConsent.Answer == true)
                note();
            else if (LocalConsent.Answer is null && Waiting.Count < MostWaiting)
                Waiting.Enqueue(note);
        }
    }

    internal static void Decide(bool isAllowed)
    {
        lock (Waiting)
        {
            while (isAllowed && Waiting.TryDequeue(out var note))
                Guarded.Each(note);
            Waiting.Clear();
        }
        if (!isAllowed)
            Guarded.Each(Refused);
    }
}
