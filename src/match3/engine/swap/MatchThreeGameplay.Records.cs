namespace ZMatchThree.Core;

[Flags]
public enum SolutionType
{
    NONE = 0,
    Horizontal = 2,
    Vertical = 4,
    Cross = Horizontal | Vertical,
    Square = 8,
    CardPack = 12000,
}

public sealed partial class MatchThreeGameplay
{
    /// <summary>A possible move; a higher <paramref name="potencial"/> is better.</summary>
    public sealed record Move(int2 A, int2 B, Solution solution, int potencial);

    /// <summary>One match: its chips, and the coins and the bomb that it earns.</summary>
    public sealed class Solution(IEnumerable<SlotContent> matched, LiveContext context)
    {
        public readonly List<SlotContent> contents = [.. matched.Distinct()];
        public ItemColorInfo colorInfo = ItemColorInfo.None;
        public SolutionType type;
        public int2 center;
        public Slot? centerSlot;
        public long coinsAmount;
        public bool matchReward;
        public Chip? bomb;
        public Slot? bombSlot;

        public int count => contents.Count;
        public int potential => contents.Count;

        /// <summary>
        /// A cell that represents the match: the swapped chip's cell if the match earns a bomb, otherwise usually the middle one.
        /// </summary>
        public Slot? GetCenteredSlot(Func<SlotContent, bool>? condition = null)
        {
            var field = context.GetArgument<Field>()!;
            var candidates = contents.Where(condition ?? (_ => true)).ToList();
            if (bomb is not null && field.gameplay is MatchThreeGameplay mode && candidates.Find(mode.lastSwaped.Contains) is { } swapped)
                return swapped.GetParent();

            var cells = candidates.Select(content => content.GetParent()).OfType<Slot>().ToList();
            if (!type.HasFlag(SolutionType.Square))
                return cells.MinBy(cell => cells.Max(other => cell.coordinate.FourSideDistanceTo(other.coordinate)));

            return cells.Find(cell => cell.coordinate == center)
                ?? cells.GetRandom(field.random)
                ?? contents.GetRandom(field.random)?.GetParent();
        }

        /// <summary>Moves each plain chip from its own cell towards the bomb's cell. At a share of 1 it has arrived.</summary>
        public void PullTogether(float share)
        {
            if (bombSlot is null)
                return;

            foreach (var content in contents)
                if (content && content.IsDefault && content.GetParent() is { } cell)
                    content.position = Vector2.Lerp(cell.position, bombSlot.position, share);
        }
    }

    /// <summary>Says which bomb a match of a certain shape and length earns.</summary>
    public sealed class Combination : ISerializable
    {
        public enum Type
        {
            Lined = 1,
            Horizontal = 3,
            Vertical = 5,
            Cross = 7,
            SingleLine = 9,
            Square = 16,
            Any = 17,
        }

        public string? bomb;
        public Type type;
        public int count = 4;

        public bool Fits(Solution solution, bool squaresMatch) => solution.count >= count && type switch
        {
            Type.Square => squaresMatch && solution.type.HasFlag(SolutionType.Square),
            Type.Horizontal => solution.type.HasFlag(SolutionType.Horizontal),
            Type.Vertical => solution.type.HasFlag(SolutionType.Vertical),
            Type.Cross => solution.type.HasFlag(SolutionType.Cross),
            Type.SingleLine => (solution.type & SolutionType.Cross) is SolutionType.Horizontal or SolutionType.Vertical,
            _ => true,
        };

        public void Serialize(Writer writer)
        {
            writer.Write("bomb", bomb);
            writer.Write("count", count);
            writer.Write("ctype", type);
        }

        public void Deserialize(Reader reader)
        {
            reader.Read("bomb", ref bomb);
            reader.Read("count", ref count);
            reader.Read("ctype", ref type);
        }
    }
}
