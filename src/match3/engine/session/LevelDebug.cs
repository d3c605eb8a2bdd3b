using System.Collections;

namespace ZMatchThree.Core;

/// <summary>The debug panel's buttons for levels.</summary>
public static class LevelDebug
{
    public const string Group = "Gameplay";

    public const string LevelsGroup = "Levels";

    public static void OfferLevels()
    {
        DebugPanel.Log("Unlock All Levels", LevelsGroup, UnlockAll);
    }

    public static void Offer(PuzzleSpace space, Referee referee) => space.onDestroy += Offer("Destroy Space", () =>
    {
        space.Destroy();
        referee.OnAbandoned();
    });

    public static void Offer(Field field) =>
        field.onKill += Offer("Hit All Chips", () => field.Borrow(Queueing(field)).Run(field.coroutine));

    /// <summary>Adds a button to the debug panel, and returns an action that removes the button.</summary>
    static Action Offer(string name, Action action)
    {
        DebugPanel.Log(name, Group, action);
        return () => DebugPanel.RemoveEntry(name, Group);
    }

    static void UnlockAll()
    {
        foreach (var level in LevelWorld.all.SelectMany(world => world.levels))
            level.RecordScore(1);
        UIRefresh.Invoke();
    }

    // Doesn't wait for the hits. Their matching phase can begin only after Field.Borrow has ended, and Field.Borrow waits for this routine.
    static IEnumerator Queueing(Field field)
    {
        field.gameplay.InMatchingPhase(HittingAll(field)).Run(field.coroutine);
        yield break;
    }

    static IEnumerator HittingAll(Field field)
    {
        field.gameplay.matchDate++;
        var hit = new HitContext(field.fieldContext, field.slots.all.Values.Where(slot => slot.HasBaseContent<Chip>()), HitReason.Unknown);
        foreach (var slot in hit.group)
            slot.Hit(hit);
        yield break;
    }
}
