/*
 * Sets the directions of falling for the whole field when it enters the space. The directions come
 * from a table by coordinate, which a level variable can replace beforehand.
 */
namespace ZMatchThree.Core;

/// <summary>Says to which sides a chip falls from each cell. From a cell that isn't listed, nothing falls.</summary>
public sealed class Gravitation : LevelSlotExtension
{
    public EachSlotGravitationVariable info = new();

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(EachSlotGravitationVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        // A variable of another type leaves the current table in place.
        info = variable as EachSlotGravitationVariable ?? info;
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        foreach (var (coordinate, slot) in field.slots.all)
        {
            slot.falling.Clear();
            // A cell without an entry gets the default value with no side set, so its falling
            // stays empty after the Clear above.
            var sides = info.directions.GetValueOrDefault(coordinate);
            // The null only marks a side as open. CalculateFallingSlot comes after the loop, when
            // the open sides of the cell are complete.
            foreach (var side in Sides.straight.Where(side => sides.HasFlag(side)))
                slot.falling[side] = null;
            slot.CalculateFallingSlot();
        }
    }
}

public sealed class EachSlotGravitationVariable() : SlotTableVariable<Side>("direction")
{
    public Dictionary<int2, Side> directions => table;
}
