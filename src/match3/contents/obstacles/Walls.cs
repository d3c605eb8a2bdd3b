/*
 * Blocks the way between neighbouring cells by cutting the links of their slots, and draws the
 * walls. WallsVariable holds flags per cell, and WallInfo translates a cell and a side into the
 * one entry that stores the wall. Apply cuts the links, has the falling slots recalculated and
 * rebuilds the bodies. It runs when the walls join the field and again whenever onBaked is raised.
 */
namespace ZMatchThree.Core;

/// <summary>Separates neighbouring cells: chips don't fall through a wall, and can't be swapped or matched across it.</summary>
public sealed class Walls : LevelSlotExtension
{
    /// <summary>Where the wall between two cells is stored: with the cell to the right of the wall, or with the one above it.</summary>
    public readonly record struct WallInfo(bool exist, int2 coord, OrientationLine orientation)
    {
        /// <summary>
        /// Both cells beside a wall lead to the same entry: (2,3) looking right and (3,3) looking
        /// left both give (3,3) with Horizontal. Slanted sides and sides without a neighbour give
        /// the default, whose coord means nothing, so exist must be checked first.
        /// </summary>
        public static WallInfo GetWall(int2 coord, Side side, ICollection<int2> cells) => side.IsStraight() && cells.Contains(coord + side)
            ? new(true, side is Side.Right or Side.Top ? coord + side : coord, OrientationOf(side))
            : default;

        public static bool IsWall(int2 coord, Side side, ICollection<int2> cells, WallsVariable info) =>
            GetWall(coord, side, cells) is { exist: true } wall && info.Has(wall.coord, wall.orientation);

        static OrientationLine OrientationOf(Side side) => side.IsVertical() ? OrientationLine.Vertical : OrientationLine.Horizontal;
    }

    public WallsVariable info = new();
    public string? verticalWallBodyName;
    public string? horizontalWallBodyName;
    public string? cornerBodyName;

    readonly List<SlotContentBody> bodies = [];
    Slots slots = null!;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(WallsVariable));

    public override void SetupVariable(ContentInfoVariable variable) => info = variable as WallsVariable ?? info;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        slots = field.slots;
        slots.onBaked += Apply;
        // Field.BuildSteps adds extensions after the first bake, so the walls can't wait for
        // onBaked and are applied directly.
        Apply();
    }

    public override void OnRemoveFromSpace(Space space)
    {
        slots.onBaked -= Apply;
        base.OnRemoveFromSpace(space);
    }

    public void Apply()
    {
        foreach (var slot in slots.all.Values)
        {
            foreach (var side in Sides.straight.Where(side => WallInfo.IsWall(slot.coordinate, side, slots.all.Keys, info)))
                slot[side] = null;
        }

        foreach (var slot in slots.all.Values)
        {
            foreach (var side in Sides.slanted)
            {
                if (slot[side.Rotate(1)]?[side.Rotate(-2)] is null || slot[side.Rotate(-1)]?[side.Rotate(2)] is null)
                    slot[side] = null;
            }
        }

        // This needs a loop of its own, so that falling is worked out only when the links of all
        // cells are final.
        foreach (var slot in slots.all.Values)
            slot.CalculateFallingSlot();
        BuildBodies();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("verticalWallBody", verticalWallBodyName);
        writer.Write("horizontalWallBody", horizontalWallBodyName);
        writer.Write("cornerBody", cornerBodyName);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("verticalWallBody", ref verticalWallBodyName);
        reader.Read("horizontalWallBody", ref horizontalWallBodyName);
        reader.Read("cornerBody", ref cornerBodyName);
    }

    void BuildBodies()
    {
        bodies.ForEach(piece => piece.Kill());
        bodies.Clear();

        var upright = info.orientations.Keys.Where(cell => info.Has(cell, OrientationLine.Horizontal)).ToArray();
        var level = info.orientations.Keys.Where(cell => info.Has(cell, OrientationLine.Vertical)).ToArray();
        // A wall joins two grid points, and a corner belongs where an upright and a level wall
        // share one. Upright (3,3) ends at (3,4), and so does level (2,4), so a corner goes there.
        var corners = upright.Concat(upright.Select(cell => cell.Up())).Intersect(level.Concat(level.Select(cell => cell.Right())));
        Place(verticalWallBodyName, upright, new Vector2(0, 0.5f));
        Place(horizontalWallBodyName, level, new Vector2(0.5f, 0));
        Place(cornerBodyName, corners, Vector2.Zero);
    }

    void Place(string? template, IEnumerable<int2> cells, Vector2 offset)
    {
        foreach (var cell in cells)
        {
            // The cells of a call share one template, so if it is missing, the rest are skipped
            // too. The walls still block, but aren't drawn.
            if (string.IsNullOrEmpty(template) || AssetManager.Emit<SlotContentBody>(template, context) is not { } piece)
                return;

            piece.Transform.SetParent(field.root, keepWorld: false);
            piece.Transform.Reset();
            piece.Transform.LocalPosition = ((cell.ToVector2() + offset) * Slot.Offset).XYZ;
            bodies.Add(piece);
        }
    }
}

/// <summary>
/// The direction of movement that a wall blocks: horizontal for a wall on the left edge of its cell, vertical for one on the bottom edge.
/// </summary>
[Flags]
public enum OrientationLine { Horizontal = 2, Vertical = 4 }

public sealed class WallsVariable() : SlotTableVariable<OrientationLine>("orientation")
{
    public Dictionary<int2, OrientationLine> orientations => table;

    /// <summary>
    /// A cell without an entry yields 0, which has neither flag. One with both walls holds 2 + 4 =
    /// 6.
    /// </summary>
    public bool Has(int2 cell, OrientationLine wall) => table.GetValueOrDefault(cell).HasFlag(wall);
}
