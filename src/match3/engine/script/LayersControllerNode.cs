/*
 * Changes the shape of a running board by moving slots between slots.all, the visible ones, and
 * slots.hidden. Logic locks shuffling and borrows the field for Reshaping, which plans the cells
 * to show and to hide, runs both changes in parallel, bakes the slots, unlocks shuffling and lets
 * the chips fall. Each change moves its slots first and then animates a temporary background that
 * covers just the changed cells, while the main background is rebuilt separately.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Shows and hides groups of cells on a running board. Hidden cells keep their contents and show them again later.</summary>
public sealed class LayersControllerNode : ActionNode
{
    public enum LayerState { Show, Hide, OnlyThis }

    [SerializeShort]
    public sealed class LayerAction : ISerializable
    {
        /// <summary>
        /// Compared with the IDs in the level's layers. An action whose ID isn't found there is
        /// skipped.
        /// </summary>
        public string? layerID;
        public LayerState state;

        public void Serialize(Writer writer)
        {
            writer.Write("ID", layerID);
            writer.Write("state", state);
        }

        public void Deserialize(Reader reader)
        {
            reader.Read("ID", ref layerID);
            reader.Read("state", ref state);
        }
    }

    public List<LayerAction> layers = [];

    public override IEnumerator Logic(object[] args)
    {
        if (LiveField(args) is not { complete: false } field)
            yield break;

        // Added before the field is borrowed and removed in Reshaping after the slots are baked,
        // so the lock covers the whole change.
        field.gameplay.shuffleLockers.Add(this);
        yield return field.Borrow(Reshaping(field));
        Push(outputPort, field);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("layers", layers);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        layers = [.. reader.ReadCollection<LayerAction>("layers").NotNull()];
    }

    static IEnumerator Showing(Slots slots, int2[] cells)
    {
        foreach (var cell in cells)
        {
            // A cell without a hidden slot adds nothing to slots.all.
            if (slots.hidden.Remove(cell, out var slot))
                (slots.all[cell] = slot).enabled = true;
        }

        var background = EmitBackground(slots, cells);
        yield return background?.Show();
        // The main background takes in the new cells only when the temporary one has been shown,
        // and then the temporary one can go.
        slots.slotsBody?.Rebuild([.. slots.all.Keys]);
        background?.Kill();
    }

    /// <summary>
    /// Each cell must be a key of slots.all: only then does the loop put it into slots.hidden,
    /// where it is looked up again below. Plan sees to this.
    /// </summary>
    static IEnumerator Hiding(Slots slots, int2[] cells)
    {
        foreach (var cell in cells)
        {
            if (slots.all.Remove(cell, out var slot))
                slots.hidden[cell] = slot;
        }

        var background = EmitBackground(slots, cells);
        yield return cells.Select(cell => slots.hidden[cell].Hiding()).Append(background?.Hide()).NotNull().Parallel();
        background?.Kill();
    }

    /// <summary>
    /// Returns null if no cells change or there is no main body to place it beside, so callers must
    /// allow for a missing background.
    /// </summary>
    static SlotsBody? EmitBackground(Slots slots, int2[] cells)
    {
        if (cells.Length == 0 || slots.slotsBody is not { } main || slots.EmitBody() is not SlotsBody background)
            return null;

        background.Transform.SetParent(main.Transform.Parent, keepWorld: false);
        background.Transform.Reset();
        background.Rebuild(cells);
        return background;
    }

    IEnumerator Reshaping(Field field)
    {
        var slots = field.slots;
        var (show, hide) = Plan(field.level, slots);
        // The cells to hide leave the main background first, since the temporary one in Hiding
        // shows them while they disappear.
        slots.slotsBody?.Rebuild([.. slots.all.Keys.Except(hide)]);
        yield return new[] { Showing(slots, [.. show]), Hiding(slots, [.. hide]) }.Parallel();

        // Baked only after both routines have finished moving slots, and before shuffling is
        // allowed again.
        slots.Bake();
        field.gameplay.shuffleLockers.Remove(this);
        yield return field.RefreshPositionSmooth();
        field.gameplay.NextTask<GravityTask>();
    }

    // Each action looks at the cells that are visible now, not at the result of the actions before it, so Hide doesn't undo an earlier
    // Show. Only OnlyThis cancels the actions before it.
    (HashSet<int2> Show, HashSet<int2> Hide) Plan(Level level, Slots slots)
    {
        // Cells enter hide only if they are in slots.all, and show only if they aren't, so no cell
        // is in both sets.
        HashSet<int2> show = [], hide = [];
        foreach (var action in layers)
        {
            if (level.layers.Find(layer => layer.ID == action.layerID)?.GetSlots(level).Select(slot => slot.coordinate) is not { } cells)
                continue;

            // OnlyThis also runs the else branch below. With cells 1 and 2 visible and a layer of
            // cells 2 and 3, it hides 1 here and shows 3 there.
            if (action.state == LayerState.OnlyThis)
                (show, hide) = ([], [.. slots.all.Keys.Except(cells)]);
            if (action.state == LayerState.Hide)
                hide.UnionWith(cells.Intersect(slots.all.Keys));
            else
                show.UnionWith(cells.Except(slots.all.Keys));
        }

        return (show, hide);
    }
}
