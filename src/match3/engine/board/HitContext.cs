namespace ZMatchThree.Core;

public enum HitReason { Unknown, Matching, BombExplosion, Reaction, Player }

/// <summary>
/// One hit on a group of cells. The constructor raises onHit. Obstacles listen to this event, so those beside a match are hit before the
/// match itself.
/// </summary>
public sealed class HitContext
{
    public readonly Slot[] group;
    public readonly HitReason reason;
    public object? driver;

    public HitContext(LiveContext context, IEnumerable<Slot> group, HitReason reason)
    {
        this.group = group as Slot[] ?? [.. group];
        this.reason = reason;
        context.GetArgument<LevelEvents>()!.onHit(this);
    }

    public HitContext(LiveContext context, Slot slot, HitReason reason) : this(context, [slot], reason) { }
}
