/*
 * Script steps that change a running board: they empty it, end it or put bombs on it. Each Logic
 * looks for a live field in its arguments. The two steps that change chips do their work through
 * field.Borrow, and that work ends by queueing a gravity or matching task, so that the board
 * reacts to the change. Without a live field those two stop and trigger nothing further, while
 * DestroyFieldNode still pushes its output, without a field.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Removes every chip and lets the board fill again.</summary>
public sealed class ClearFieldNode : ActionNode
{
    const float Pause = 0.3f;

    public override IEnumerator Logic(object[] args)
    {
        if (LiveField(args) is not { } field)
            yield break;

        yield return field.Borrow(Clearing(field));
        // Clearing has already queued this task, so the next node isn't triggered until the wait
        // for it is over.
        yield return field.gameplay.WaitForTask<GravityTask>();
        Push(outputPort, field);
    }

    static IEnumerator Clearing(Field field)
    {
        foreach (var chip in field.fieldContext.GetAll<Chip>())
            chip.HideAndKill();
        yield return field.time.Wait(Pause);
        field.gameplay.NextTask<GravityTask>();
    }
}

public sealed class DestroyFieldNode : ActionNode
{
    public override IEnumerator Logic(object[] args)
    {
        LiveField(args)?.Kill();
        Push(outputPort);
        yield break;
    }
}

/// <summary>Replaces random plain chips by bombs, on the whole board or only in cells with a certain tag.</summary>
public sealed class EmitBombsNode : ActionNode
{
    const float Pause = 0.1f;

    public int count = 1;
    public string slotTag = "";
    public List<string> bombIDs = [];

    public override IEnumerator Logic(object[] args)
    {
        // A completed field gets no bombs, and the output isn't pushed either.
        if (LiveField(args) is not { complete: false } field)
            yield break;

        var bombs = BombChipBase.Prototypes(bombIDs);
        // With no prototypes for the IDs the field isn't borrowed, but the script still goes on to
        // the next node.
        yield return bombs.Length > 0 ? field.Borrow(Placing(field, bombs)) : null;
        Push(outputPort, field);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("count", count);
        writer.Write("tag", slotTag);
        writer.Write("bombs", bombIDs);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("count", ref count);
        slotTag = reader.Read<string>("tag") ?? "";
        bombIDs = [.. reader.ReadCollection<string>("bombs").NotNull()];
    }

    IEnumerator Placing(Field field, BombChipBase[] bombs)
    {
        var random = field.random.NewRandom($"Node{ID}");
        var targets = field.slots.WithPlainChip().FindAll(IsTagged);
        // Ends at count, or earlier when GrabRandom gives no slot. A count of 0 places nothing,
        // but matching is still queued below.
        for (var placed = 0; placed < count && targets.GrabRandom(ZRandom.staticMain) is { } slot; placed++)
        {
            bombs.GetRandom(random)!.PlaceCopy(slot);
            yield return field.time.Wait(Pause);
        }

        field.gameplay.matchDate++;
        field.gameplay.NextTask<MatchingTask>();
    }

    bool IsTagged(Slot slot) => slotTag == "" || slot.GetAllContent<SlotModifier>().OfType<SlotTag>().Any(tag => tag.HasTag(slotTag));
}
