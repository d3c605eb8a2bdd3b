namespace Zentro;

/// <summary>Moves items by their velocity and keeps their bodies where the items are.</summary>
public sealed class SpaceLinkerJob : Job<SpacePhysicalItemBase>, ISpaceJob, IUpdateJob, ILateJob
{
    public Space space { get; set; } = null!;

    public override int GetPriority() => -1000;

    // Self-updates move items after this job's turn; without a second look their bodies would be drawn a frame behind.
    public void DoLate()
    {
        for (var i = 0; i < subscribers.Count; i++)
        {
            if (subscribers[i].body != null)
                subscribers[i].PlaceBody();
        }
    }

    protected override void ToWork()
    {
        var delta = space.time.Delta;
        foreach (var item in subscribers)
        {
            if (item.body != null)
                item.Advance(delta);

            // A listener of the move may have killed it.
            if (item.body != null)
                item.PlaceBody();
            else
                Unsubscribe(item);
        }

        if (!DebugPanel.IsActive)
            return;

        var spatial = subscribers.Count(item => item is SpacePhysicalItem3D);
        DebugPanel.Log("SLJ Subscrivers", "Session", subscribers.Count - spatial);
        DebugPanel.Log("SL3DJ Subscrivers", "Session", spatial);
    }
}
