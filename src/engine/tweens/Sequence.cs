/*
 * Plays member tweens on one timeline: Then and With store each with its start time, and Pose
 * seeks them to the sequence's own time.
 */
namespace Gemtide.Engine;

/// <summary>Runs tweens one after another or at the same time.</summary>
public sealed class Sequence(EngineObject? owner = null) : Tween(0, owner, null)
{
    readonly List<(float At, Tween Tween)> _members = [];
    float _lastStart;

    public Sequence Then(Tween tween)
    {
        _lastStart = Length;
        return With(tween);
    }

    public Sequence Then(Action action) => Then(new Tween(0, null, null).OnEnd(action));

    /// <summary>Adds a tween that starts together with the previous one.</summary>
    public Sequence With(Tween tween)
    {
        tween.Adopt();
        _members.Add((_lastStart, tween));
        // End is read once here, so the tween's delay must be set before it is added.
        Length = Math.Max(Length, _lastStart + tween.End);
        return this;
    }

    public Sequence Pause(float seconds)
    {
        // Length grows but _lastStart doesn't, so only Then waits; With still joins the previous
        // tween.
        Length += seconds;
        return this;
    }

    internal override void Rewind()
    {
        base.Rewind();
        foreach (var (_, tween) in _members)
            tween.Rewind();
    }

    private protected override void Pose(double time, bool last)
    {
        // A member's action can kill the sequence, which ends the loop.
        for (var i = 0; i < _members.Count && !IsDone; i++)
            _members[i].Tween.Seek(last ? double.MaxValue : time - _members[i].At);
    }
}
