using System.Text.RegularExpressions;
using Zentro;
using Zentro.Dialogues;
using ZMatchThree.Core;

namespace Gemtide.Pack;

/// <summary>Finds what makes a level hang, or deceives whoever plays it.</summary>
sealed partial class LevelCheck(KitFile file, LevelScriptBase script, Action<Place, string> report)
{
    public void Run()
    {
        foreach (var build in script.nodes.OfType<BuildLevelNode>())
        {
            CheckTeleports(build.level);
            if (build.level.extensions.Exists(content => content.Reference is LevelGoal))
                CheckGoals(build);
        }
        CheckPromises();
    }

    // Goals bind only where the level waits for them.
    void CheckGoals(BuildLevelNode build)
    {
        foreach (var end in ReachedFrom<Node>(build, BeforeWaiting<WaitGoalsReachedNode>).OfType<LevelCompleteNode>())
            if (end.completeType is LevelCompleteNode.CompleteType.NoMoves or LevelCompleteNode.CompleteType.Force)
                report(file.PlaceOf("completeType", $"{end.completeType:D}"), "the level is won without its goals; 0 waits for them");
        build.level.extensions.ForEach(CheckSupply);
    }

    // Matches make bombs. Whatever else a goal asks for must lie in the level or fall into it.
    void CheckSupply(ContentInfo goal)
    {
        if (goal.Reference is ColorCollectionGoal && goal.GetVariable<ColoredVariable>()?.info.ID is { } color
            && color >= script.colorSettings?.Count)
        {
            var entry = file.Entries.FirstOrDefault(entry => entry.key == "info" && entry.childs.Any(part => part.value == $"{color}"));
            report(file.PlaceOf(entry), $"this level's colours are 0 to {script.colorSettings.Count - 1}");
        }
        else if (goal.Reference is ContentCollectionGoal && goal.GetVariable<ContentIDVariable>()?.id is { } id
            && LevelContent.GetItem<SlotContent>(id) is not BombChipBase
            && !file.Entries.Any(entry => entry.key == "ID" && entry.value == id))
        {
            report(file.PlaceOf("id", id), $"the level holds no {id} to collect");
        }
    }

    // After the first wait nobody knows how many moves are left.
    void CheckPromises()
    {
        var atStart = script.nodes.OfType<OnLaunchNode>().SelectMany(start => ReachedFrom<Node>(start, BeforeWaiting<WaitNode>));
        var later = script.nodes.Except(atStart).OfType<DialogueNode>().SelectMany(node => node.instructions);
        foreach (var speech in later.OfType<SayInstruction>())
            if (NumberOfMoves().Match(speech.text) is { Success: true } promise)
                report(file.PlaceOf("text", speech.text), $"how many moves are left here varies, so \"{promise.Value}\" may be wrong");
    }

    // A chip that falls back into the teleport goes round for as long as no other takes its place.
    void CheckTeleports(Level level)
    {
        if (LevelContent.GetItem<ChipPhysic>(level.physic) is not StraightChipPhysic)
            return;
        var cells = Enumerable.DistinctBy(level.slots, slot => slot.coordinate).ToDictionary(slot => slot.coordinate);
        var settings = level.extensions.SelectMany(content => content.Variables());
        var gravitation = settings.OfType<EachSlotGravitationVariable>().FirstOrDefault();
        var fed = cells.Values.Where(cell => cell.HasBaseContent<ChipGenerator>())
            .SelectMany(cell => ReachedFrom(cell.coordinate, Ways)).ToHashSet();
        foreach (var (entrance, cell) in cells)
        {
            if (ExitOf(cell) is { } exit && !fed.Contains(exit) && ReachedFrom(exit, Ways).Contains(entrance))
                report(file.PlaceOf("value", Written(exit)), $"from there its chip falls back into the teleport at {Written(entrance)}");
        }

        static int2? ExitOf(SlotInfo cell) => cell.GetContent<Teleport>()?.GetVariable<CoordinateVariable>()?.value;

        static string Written(int2 cell) => $"{cell.X}x{cell.Y}";

        IEnumerable<int2> Ways(int2 from)
        {
            if (!cells.TryGetValue(from, out var cell))
                yield break;
            if (ExitOf(cell) is { } exit)
                yield return exit;
            var sides = gravitation?.directions.GetValueOrDefault(from) ?? Side.Bottom;
            foreach (var side in Sides.straight.Where(side => sides.HasFlag(side)))
            {
                var to = from + side;
                while (level.Area.Contains(to) && !cells.ContainsKey(to))
                    to += side;
                yield return to;
            }
        }
    }

    IEnumerable<Node> BeforeWaiting<T>(Node node) =>
        from connection in script.connections where connection.a.node == node && node is not T select connection.b.node;

    static HashSet<T> ReachedFrom<T>(T start, Func<T, IEnumerable<T>> next)
    {
        var reached = new HashSet<T>();
        var open = new Stack<T>([start]);
        while (open.TryPop(out var place))
            if (reached.Add(place))
                foreach (var further in next(place))
                    open.Push(further);
        return reached;
    }

    [GeneratedRegex(@"(?<!up to )\b(\d+|one|two|three|four|five|six|seven|eight|nine|ten)( more)? moves?\b", RegexOptions.IgnoreCase)]
    private static partial Regex NumberOfMoves();
}
