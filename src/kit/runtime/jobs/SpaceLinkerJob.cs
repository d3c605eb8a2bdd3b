namespace Zentro;

/// <summary>Moves items by their velocity, and moves their bodies to the items' positions.</summary>
public sealed class SpaceLinkerJob : Job<SpacePhysicalItemBase>, ISpaceJob, IUpdateJob, ILateJob
{
    public Space space { get; set; } = null!;

    public override int GetPriority() => -1000;

    // SelfUpdateJob runs after this job and may move items. Without DoLate, their bodies would be drawn at the old place for one frame.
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

            // Advance calls the item's listeners, and one of them may have killed the item.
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
