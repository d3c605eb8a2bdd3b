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
        var unbound = ReachedFrom<Node>(build, node => node is WaitGoalsReachedNode ? [] : Next(node)).OfType<LevelCompleteNode>()
            .FirstOrDefault(end => end.completeType is LevelCompleteNode.CompleteType.NoMoves or LevelCompleteNode.CompleteType.Force);
        if (unbound != null)
            report(file.PlaceOf("completeType", $"{unbound.completeType:D}"), "the level is won without its goals; 0 waits for them");
    }

    // After the first wait nobody knows how many moves are left.
    void CheckPromises()
    {
        var atStart = script.nodes.OfType<OnLaunchNode>().SelectMany(start => ReachedFrom<Node>(start, node => node is WaitNode ? [] : Next(node)));
        foreach (var speech in script.nodes.Except(atStart).OfType<DialogueNode>().SelectMany(node => node.instructions).OfType<SayInstruction>())
            if (NumberOfMoves().Match(speech.text) is { Success: true } promise)
                report(file.PlaceOf("text", speech.text), $"\"{promise.Value}\" is a guess: how many are left here differs from game to game");
    }

    // A chip that falls back into the teleport goes round for as long as no other chip takes its place.
    void CheckTeleports(Level level)
    {
        if (LevelContent.GetItem<ChipPhysic>(level.physic) is not StraightChipPhysic)
            return;
        var cells = Enumerable.DistinctBy(level.slots, slot => slot.coordinate).ToDictionary(slot => slot.coordinate);
        var gravitation = level.extensions.Select(content => content.GetVariable<EachSlotGravitationVariable>()).FirstOrDefault(each => each != null);
        var generators = cells.Values.Where(cell => cell.HasBaseContent<ChipGenerator>()).Select(cell => cell.coordinate).ToList();
        foreach (var (entrance, cell) in cells)
            if (ExitOf(cell) is { } exit && ReachedFrom(exit, Ways).Contains(entrance)
                && !generators.Exists(generator => ReachedFrom(generator, Ways).Contains(exit)))
                report(file.PlaceOf("value", $"{exit.X}x{exit.Y}"), $"the chip falls from {exit.X}x{exit.Y} back into its teleport at {entrance.X}x{entrance.Y}, without end");

        int2? ExitOf(SlotInfo cell) => cell.GetContent<Teleport>()?.GetVariable<CoordinateVariable>()?.value;

        IEnumerable<int2> Ways(int2 from)
        {
            if (!cells.TryGetValue(from, out var cell))
                yield break;
            if (ExitOf(cell) is { } exit)
                yield return exit;
            var sides = gravitation == null ? Side.Bottom : gravitation.directions.GetValueOrDefault(from);
            foreach (var side in Sides.straight.Where(side => sides.HasFlag(side)))
            {
                var to = from + side;
                while (level.Area.Contains(to) && !cells.ContainsKey(to))
                    to += side;
                yield return to;
            }
        }
    }

    IEnumerable<Node> Next(Node node) => script.connections.Where(connection => connection.a.node == node).Select(connection => connection.b.node);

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

    [GeneratedRegex(@"(?<!up to )\b(\d+|one|two|three|four|five|six|seven|eight|nine|ten|twelve|fifteen|twenty)( more| extra)? moves?\b", RegexOptions.IgnoreCase)]
    private static partial Regex NumberOfMoves();
}
