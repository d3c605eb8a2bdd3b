/*
 * Tracks progress towards collecting contents that pass the subclass's ContentFilter. When such a
 * content starts to be destroyed, a copy of its picture flies to the counter and is counted on
 * arrival, or it is counted at once if no flight is possible. With all set, progress is instead
 * read from what is still on the board. IsComplete latches the result and ends the listening.
 */
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>The goal to collect a number of certain contents, or to clear all of them from the board.</summary>
public abstract class CollectionGoal : LevelGoal, ISlotRatingProvider
{
    const int TargetRating = 10;

    public int count = 10;
    public bool all;
    public int collected;
    public string? collectingEffect;

    /// <summary>
    /// Once true it stays true, even if matching contents appear on the board later.
    /// </summary>
    bool isComplete;

    /// <summary>
    /// Contents already being destroyed are left out, so in all mode the number falls before their
    /// pictures land.
    /// </summary>
    int Left => all
        ? context.Count<SlotContent>(content => content.slotModule.HasSlot() && !content.destroying && ContentFilter(content))
        : count - collected;

    public abstract bool ContentFilter(SlotContent content);

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(CollectionSizeVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        if (variable is CollectionSizeVariable given)
            (count, all) = (given.count, given.all);
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        events.onStartDestroying += OnStartDestroying;
        // Variables must be set up before this point, as all decides whether the handler is added.
        // It refreshes the counter when a wait task starts, since the board can change without a
        // collection.
        if (all)
            events.onStartTask += OnStartTask;
    }

    public override string GetCounterValue() => Left.ToString();

    public override bool IsComplete()
    {
        // This query has a side effect: the first call that finds nothing left stores the result
        // and removes the handlers. Removing OnStartTask does nothing if it was never added.
        if (isComplete || Left > 0)
            return isComplete;

        events.onStartDestroying -= OnStartDestroying;
        events.onStartTask -= OnStartTask;
        return isComplete = true;
    }

    /// <summary>
    /// Gives the target rating to a slot whose current content is both wanted and destroyable, and
    /// 0 to others or once the goal is complete.
    /// </summary>
    public int RateSlot(Slot slot) =>
        !IsComplete() && slot.GetCurrentContent() is { } content and IDestroyable && ContentFilter(content) ? TargetRating : 0;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("collectingEffect", collectingEffect);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("collectingEffect", ref collectingEffect);
    }

    void OnStartTask(LevelGameplay.Task task)
    {
        if (task is WaitTask)
            UIRefresh.Invoke();
    }

    void OnStartDestroying(SlotContent content, HitContext? hit)
    {
        // FlyToCounter returning true means that Arrive will do the counting, so counting here too
        // would count the content twice.
        if (ContentFilter(content) && !FlyToCounter(content))
            Count();
    }

    bool FlyToCounter(SlotContent content)
    {
        var image = counterBodies.Find(counter => counter.IsActiveAndEnabled)?.iconRenderers.FirstOrDefault();
        if (image is null || content.body is not { } source)
            return false;

        // Filled by Dress and shared with Arrive and onKill, so whichever ends the flight can
        // release the page.
        IDisposable? pageHold = null;
        var flight = new TransitionEffectLogicProvider.Callback(Dress, Arrive, image.Transform.Position.XY);
        if (Effect.Emit(space, collectingEffect, source.Transform.Position.XY, flight) is not { } effect)
            return false;

        effect.size = source.Transform.WorldScale.X;

        // If the level ends during the flight, Arrive isn't called. Without this line, pageHold would then keep all later pages waiting.
        effect.onKill += () => pageHold?.Dispose();
        return true;

        void Dress(SpaceObject flier)
        {
            // A chip that has merged into a special is transparent by now, but its picture must be seen flying.
            if (IconOf(source) is { } from && IconOf(flier) is { } to)
                (to.Sprite, to.Color) = (from.Sprite, from.Color with { A = 1 });
            pageHold = Page.NewActiveAnimation();
        }

        void Arrive()
        {
            pageHold?.Dispose();
            // Cleared so that onKill doesn't release the hold a second time.
            pageHold = null;
            Count();
        }

        static SpriteRenderer? IconOf(SpaceObject body) => body.Transform.Find("Icon").Get<SpriteRenderer>();
    }

    void Count()
    {
        // The cap stops late flights from pushing the counter below zero: at 10 of 10, another
        // arrival leaves 10. In all mode Left is read from the board, so only the display needs a
        // refresh.
        if (!all)
            collected = Math.Min(collected + 1, count);
        UIRefresh.Invoke();
    }
}

public sealed class CollectionSizeVariable : ContentInfoVariable
{
    public int count = 10;
    public bool all;

    public override void Serialize(Writer writer)
    {
        writer.Write("colall", all);
        // The count has no meaning when everything must go, so it is neither written nor read
        // then.
        if (!all)
            writer.Write("colcount", count);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("colall", ref all);
        if (!all)
            reader.Read("colcount", ref count);
    }
}
