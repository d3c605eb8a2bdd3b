namespace Pelagon.StandIns;

/// <summary>
/// Runs actions that record what the player does, but only with the player's consent. Until the player has answered the consent question,
/// the actions wait.
/// </summary>
public static class ConsentGate
{
    const int MostWaiting = 1000;

    static readonly Queue<Action> Waiting = [];

    /// <summary>Raised when the player refuses, so that listeners can delete what they have recorded.</summary>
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
