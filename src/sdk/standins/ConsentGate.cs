namespace Pelagon.StandIns;

/// <summary>
/// Runs actions that record how the player plays or which adverts they watch. An action runs at once if the player has consented, and never
/// if they have refused. Until the player answers, the actions wait in order. Can be used on any thread.
/// </summary>
public static class ConsentGate
{
    const int MostWaiting = 1000;

    static readonly Queue<Action> Waiting = [];

    /// <summary>Raised when the player refuses, even if they consented earlier. Listeners delete what they have recorded.</summary>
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
