/*
 * Defines what a level goal reports and how its progress gets to the screen. When a goal enters
 * the space, it takes one counter from each container and keeps it in counterBodies. Refresh then
 * writes the progress to these counters until the goal is complete, and leaving the space hides
 * them. Subclasses supply the icon, the text and the test for completion.
 */
namespace ZMatchThree.Core;

/// <summary>Rates how much a hit on a cell would help the player.</summary>
public interface ISlotRatingProvider
{
    int RateSlot(Slot slot);
}

/// <summary>Something that the player has to achieve in a level. Counters on the screen show the progress.</summary>
public abstract class LevelGoal : LevelExtension, IUIRefresh, IFailReason, ILocalized
{
    public readonly LocalizedText failReason = new();

    protected readonly List<LevelGoalCounter> counterBodies = [];

    /// <summary>
    /// Once true, this stays true: Refresh then returns early, so the counters play their
    /// completion only once and their text is no longer overwritten.
    /// </summary>
    bool isCounterComplete;

    public override Type GetContentBaseType() => typeof(LevelGoal);

    public abstract Sprite? GetIcon();

    public abstract string GetCounterValue();

    public abstract bool IsComplete();

    public virtual bool IsFailed() => false;

    public virtual void OnCounterCreated(LevelGoalCounter counter)
    {
    }

    /// <summary>
    /// An unfinished goal also gives its reason, not only a failed one. The result is null only
    /// when the goal is complete and hasn't failed.
    /// </summary>
    public string? GetFailReason() => IsFailed() || !IsComplete() ? failReason.GetText() : null;

    public System.Collections.IEnumerable GetLocalizationKeys() => new[] { failReason };

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        EmitCounters();
    }

    public void EmitCounters()
    {
        // The loop runs over a copy, because taking a counter can create new objects in the scene.
        foreach (var container in Behaviour.GetAll<LevelGoalContainer>().ToArray())
        {
            var counter = container.GetNewCounter();
            counter.SetIcon(GetIcon());
            counterBodies.Add(counter);
            counter.Show();
            // Called after Show, which clears the label, so text that an override sets here isn't
            // wiped.
            OnCounterCreated(counter);
        }
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        counterBodies.ForEach(counter => counter.Hide());
    }

    public void Refresh()
    {
        if (counterBodies.Count == 0 || isCounterComplete)
            return;

        isCounterComplete = IsComplete();
        foreach (var counter in counterBodies)
            if (isCounterComplete)
                counter.Complete();
            else
                counter.label.Text = GetCounterValue();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("failReason", failReason);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        // The text object is readonly and is filled in place, so references to it, such as those
        // from GetLocalizationKeys, stay valid.
        reader.Deserialize("failReason", failReason);
    }
}

public abstract class LevelGoalWithIcon : LevelGoal
{
    public string? iconName;

    public override Sprite? GetIcon() => AssetManager.GetAsset<Sprite>(iconName);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("icon", iconName);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("icon", ref iconName);
    }
}
