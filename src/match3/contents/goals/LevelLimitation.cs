/*
 * Keeps the on-screen counters of a limit in step with its value. EmitBody places a counter at
 * each tagged spot and collects them in bodies, which UpdateCounters passes one by one to the
 * subclass. Subclasses decide what a move or a bonus costs and whether another move is allowed.
 */
namespace ZMatchThree.Core;

/// <summary>Limits how long a level can be played, for example to a number of moves. Counters on the screen show what is left.</summary>
public abstract class LevelLimitation : LevelScriptExtension, IUIRefresh
{
    readonly List<LevelLimitationBody> bodies = [];

    public override Type BodyType => typeof(LevelLimitationBody);

    public override Type GetContentBaseType() => typeof(LevelLimitation);

    public abstract void UpdateCounter(LevelLimitationBody body);

    public abstract bool AllowToMove();

    public abstract int GetUnits(int max);

    public abstract void OnMove();

    public abstract void OnBonusCreated();

    public void UpdateCounters() => bodies.ForEach(UpdateCounter);

    public void Refresh() => UpdateCounters();

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        UpdateCounters();
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        // The list is emptied after the kill, so a later UpdateCounters doesn't write to dead
        // counters.
        bodies.ForEach(counter => counter.Kill());
        bodies.Clear();
    }

    public override SpaceObject? EmitBody()
    {
        // There can be several places for a counter, so this method keeps the bodies itself and
        // returns null instead of a single body. A place whose counter can't be emitted is
        // skipped, and the others still get theirs.
        foreach (var place in ObjectTag.GetAll("Field.Limitation"))
        {
            if (AssetManager.Emit<LevelLimitationBody>(bodyName, context) is not { } counter)
                continue;

            counter.Transform.SetParent(place.Transform, keepWorld: false);
            counter.Rect.Maximize();
            counter.item = this;
            bodies.Add(counter);
        }

        return null;
    }
}

public sealed class LevelLimitationBody : SpaceObject, IReserved
{
    public Label label = null!;

    public void Rollout() => label.Text = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        // A label that is already assigned is kept; only a missing one is searched for among the
        // children.
        label ??= Object.GetInChildren<Label>()!;
    }
}
