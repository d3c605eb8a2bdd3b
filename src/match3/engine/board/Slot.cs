/*
 * Keeps the contents of a cell in one list per family, and the first family that isn't empty
 * decides what the cell shows, selects and lets be hit. A cell and its content point at each
 * other: the lists here and the content's slotModule must change together, which AddContent and
 * RemoveContent see to. Links to neighbours are set through the indexer. CalculateFallingSlot
 * derives the falling targets from them, so it has to run after them.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>One cell of the board, with its contents in layers.</summary>
public sealed class Slot : LevelContent, ICastable
{
    /// <summary>The width of a cell in the field's own units.</summary>
    public const float Offset = 0.7f;

    public int2 coordinate;
    public bool interactable = true;
    public Slots slots = null!;
    public readonly Dictionary<Side, Slot?> nearSlot = [];
    /// <summary>
    /// The keys are the directions in which contents may leave this cell. The values stay null
    /// until CalculateFallingSlot has run.
    /// </summary>
    public readonly Dictionary<Side, Slot?> falling = new() { [Side.Bottom] = null };

    /// <summary>
    /// The order of insertion is the order of layers, topmost family first, and in each list item 0
    /// counts as the top. The constructor adds the known families at once to fix that order.
    /// </summary>
    readonly OrderedDictionary<Type, List<SlotContent>> content = [];
    TempSlotModule? slotModule;

    public Slot()
    {
        foreach (var family in SlotInfo.ContentBaseTypes)
            content[family] = [];
    }

    public event Action<SlotContent>? onAddContent;
    public event Action<SlotContent>? onRemoveContent;
    public event Action? onCalculateFallingSlot;

    public bool isSelected { get; private set; }

    public Slot? this[Side side]
    {
        get => nearSlot.GetValueOrDefault(side);
        set => nearSlot[side] = value;
    }

    /// <summary>
    /// Cell (2, 1) has its centre at (1.75, 1.05).
    /// </summary>
    public static Vector2 CenterOf(int2 coordinate) => new((coordinate.X + 0.5f) * Offset, (coordinate.Y + 0.5f) * Offset);

    public static Type GetBaseType<T>() where T : SlotContent => FamilyOf<T>.Value;

    public override Type GetContentBaseType() => typeof(Slot);

    public override void OnEnable()
    {
        base.OnEnable();
        foreach (var item in GetAllContent().ToArray())
            item.enabled = true;
    }

    public override void OnDisable()
    {
        base.OnDisable();
        foreach (var item in GetAllContent().ToArray())
            item.Hide();
    }

    public override void OnRemoveFromSpace(Space space)
    {
        // HideAndKill takes the item out of its list at once, so the loop needs a copy.
        foreach (var item in GetAllContent().ToArray())
            item.HideAndKill();
        base.OnRemoveFromSpace(space);
    }

    public override IEnumerator Hiding()
    {
        yield return GetAllContent().Select(item => item.Hiding()).ToArray().Parallel();
        yield return base.Hiding();
    }

    public override IEnumerator HidingAndKill()
    {
        yield return GetAllContent().Select(item => item.HidingAndKill()).ToArray().Parallel();
        // The base method calls the virtual Hiding, so the override above runs again for contents
        // that are still listed.
        yield return base.HidingAndKill();
    }

    /// <summary>The topmost content, or null in an empty cell.</summary>
    public SlotContent? GetCurrentContent()
    {
        foreach (var (_, family) in content)
        {
            if (family.Count > 0)
                return family[0];
        }
        return null;
    }

    public IEnumerable<SlotContent> GetAllContent() => content.Values.SelectMany(family => family);

    /// <summary>
    /// T itself is the key, so it has to be a family such as Chip. A subclass gives an empty
    /// result, unlike in HasContent, which looks up the family first.
    /// </summary>
    public IEnumerable<T> GetAllContent<T>() where T : SlotContent => content.GetValueOrDefault(typeof(T))?.OfType<T>() ?? [];

    /// <summary>
    /// Only the first item of the family is looked at. If that is of another subclass, the result
    /// is null even when HasContent finds a T behind it.
    /// </summary>
    public T? GetContent<T>() where T : SlotContent =>
        content.TryGetValue(GetBaseType<T>(), out var family) && family.Count > 0 ? family[0] as T : null;

    public bool HasBaseContent<T>() where T : SlotContent => content.TryGetValue(typeof(T), out var family) && family.Count > 0;

    public bool HasContent<T>() where T : SlotContent =>
        content.TryGetValue(GetBaseType<T>(), out var family) && family.Exists(static item => item is T);

    public ItemColorInfo GetCurrentColor() => GetAllContent().OfType<IColored>().FirstOrDefault()?.colorInfo ?? ItemColorInfo.None;

    /// <summary>
    /// Moves a content into this cell. An old content that can't share the cell with it, such as another chip, loses its cell but stays
    /// alive.
    /// </summary>
    public void AddContent(SlotContent item)
    {
        var family = FamilyFor(item);
        if (item.IsUniqueContent())
        {
            // RemoveContent would change the list during this loop, so only the module is told.
            // Displaced items therefore don't raise onRemoveContent.
            foreach (var displaced in family)
                displaced.slotModule.Remove(this);
            family.Clear();
        }

        // The item leaves its former cells first, so that none of them still lists it. The list
        // and the module are updated before OnChangeSlot and the event, whose code may ask for the
        // new cell.
        item.BreakParent();
        family.Add(item);
        item.slotModule.SetCenterSlot(this);
        item.OnChangeSlot();
        onAddContent?.Invoke(item);
    }

    /// <summary>Replaces this cell's chip. The old one vanishes without being hit, so it earns no points.</summary>
    public void Replace(Chip chip)
    {
        // The old chip leaves the cell at once and only its hide clip goes on, so FillSlot finds
        // the place free.
        GetContent<Chip>()?.HideAndKill();
        field.FillSlot(this, chip);
    }

    /// <summary>Adds a big content that covers this cell, but has its centre in another one.</summary>
    public void LinkContent(SlotContent item) => FamilyFor(item).Add(item);

    public void RemoveContent(SlotContent item)
    {
        // The module has to forget this cell, because BreakParent repeats until the module names
        // no cell.
        item.slotModule.Remove(this);
        FamilyFor(item).Remove(item);
        onRemoveContent?.Invoke(item);
    }

    public void RemoveAllContent()
    {
        foreach (var family in content.Values)
            family.Clear();
    }

    List<SlotContent> FamilyFor(SlotContent item)
    {
        var type = item.GetContentBaseType();
        // A family that isn't registered gets a list at the end of the order, below the others.
        return content.TryGetValue(type, out var family) ? family : content[type] = [];
    }

    /// <summary>The cells above, below, left and right of this one, without those behind a wall.</summary>
    public IEnumerable<Slot> StraightNeighbours() => Sides.straight.Select(side => this[side]).OfType<Slot>();

    public bool HasPlainChip() => GetCurrentContent() is Chip { IsDefault: true };

    public bool IsFilled() => HasBaseContent<Chip>() || HasBaseContent<Block>();

    public bool IsActiveSlot() => IsAlive() && visible && !HasBaseContent<Block>();

    public bool IsBlocked(out Block.BlockingType blockingType)
    {
        var block = GetContent<Block>();
        var blocked = block is not null && block.IsAlive();
        blockingType = blocked ? block!.blockingType : Block.BlockingType.Obstacle;
        return blocked;
    }

    /// <summary>
    /// The targets are stored, so they must be worked out again when walls, blocks or cells change.
    /// A missing neighbour gives null without a search.
    /// </summary>
    public void CalculateFallingSlot()
    {
        // Setting the value of an existing key is allowed while the keys are enumerated.
        foreach (var side in falling.Keys)
            falling[side] = this[side] is null ? null : FindFallingTarget(side);
        onCalculateFallingSlot?.Invoke();
    }

    Slot? FindFallingTarget(Side side)
    {
        var board = field.Area;
        // Steps over holes to the first open cell. If the next cell holds a Hole block and the one
        // after it is open, the second is returned; any other blocking type in the first gives
        // null. The loop tests the place examined last, so it ends after one step beyond the area.
        for (var place = coordinate; board.Contains(place);)
        {
            place += side;
            // Applies to places without a cell; for an existing cell IsBlocked overwrites it.
            var blocking = gameplay.nullSlotBlockingType;
            if (gameplay.slots.all.TryGetValue(place, out var slot) && !slot.IsBlocked(out blocking))
                return slot;
            if (blocking != Block.BlockingType.Hole)
                return null;
        }
        return null;
    }

    /// <summary>
    /// Activity is checked at each call, since the stored targets don't follow later changes to
    /// blocks or visibility.
    /// </summary>
    public IEnumerable<Slot> GetFallingSlots() => IsActiveSlot() ? falling.Values.OfType<Slot>().Where(slot => slot.IsActiveSlot()) : [];

    /// <returns>The score that the hit earns.</returns>
    public int Hit(HitContext? hitContext)
    {
        if (GetCurrentContent() is not { } top || !top.IsAlive())
            return 0;

        // A block on top takes the hit alone and shields what lies under it.
        if (top is Block)
            return top.Hit(hitContext);

        // The modifiers are copied, as a hit may remove one from the list. Two that earn 10 each
        // and a chip on top that earns 30 give 50. If the top is neither block nor chip, only the
        // modifiers count.
        var points = HasBaseContent<SlotModifier>() ? GetAllContent<SlotModifier>().ToArray().Sum(item => item.Hit(hitContext)) : 0;
        return top is Chip ? points + top.Hit(hitContext) : points;
    }

    public void HitAndScore(HitContext? hitContext) => gameplay.score.AddScore(Hit(hitContext));

    public void ToggleSlotInteraction(bool state)
    {
        interactable = state;
        if (GetCurrentContent() is not Chip { IsIndestructible: false } chip)
            return;

        chip.SetIconAlpha(state ? 1 : field.referee.ClosedCellAlpha);
        if (!state)
            chip.StopFlashing();
    }

    public bool IsInteractable() => field && field.IsInteractable(this);

    public bool IsAvailableForClick(int mode) => enabled;

    public void OnSelect()
    {
        if (isSelected)
            return;

        isSelected = true;
        GetCurrentContent()?.OnSelect();
    }

    public void OnUnselect()
    {
        if (!isSelected)
            return;

        isSelected = false;
        GetCurrentContent()?.OnUnselect();
    }

    public TempSlotModule GetTempModule() => slotModule ??= new TempSlotModule(this);

    public Rect GetRect()
    {
        // A cell at (0.35, 0.35) starts with a square from (0, 0) to (0.7, 0.7). Each modifier
        // then gets the result of the one before, from the top layer down.
        var rect = new Rect(position.X - Offset / 2, position.Y - Offset / 2, Offset, Offset);
        foreach (var (_, family) in content)
        {
            foreach (var item in family)
            {
                if (item is ISlotRectModifier modifier)
                    rect = modifier.ModifySlotRect(rect);
            }
        }
        return rect;
    }

    static class FamilyOf<T>
    {
        /// <summary>
        /// Worked out once for each T. The first family that T can be assigned to wins, and
        /// SlotContent is used when none fits.
        /// </summary>
        public static readonly Type Value = SlotInfo.ContentBaseTypes.FirstOrDefault(typeof(T).IsAssignableTo) ?? typeof(SlotContent);
    }
}
