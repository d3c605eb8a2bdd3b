/*
 * Follows a level's script as a graph and its board as a grid to find goals that can't be met or
 * don't count, teleports that trap a chip, wrong promises about moves, and scripts without a way
 * to a win. Run starts all checks. Those on the script share BeforeWaiting, which ends a walk at a
 * chosen type of node; the teleport check uses Ways for the steps of a falling chip. ReachedFrom
 * does the walking for both.
 */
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
        // The walk doesn't go past a LevelCompleteNode but does include it, so finding one proves
        // that there is a way. Only scripts marked local need one.
        if (script.local && !ReachedFromStart<LevelCompleteNode>().OfType<LevelCompleteNode>().Any())
            report(file.PlaceOf(file.Entries.FirstOrDefault(entry => entry.key == "connections")), "no way leads from the start to a win");
    }

    // Goals bind only where the level waits for them.
    void CheckGoals(BuildLevelNode build)
    {
        // The set holds the build node itself and the wait nodes it meets, but nothing that is
        // reached only through such a wait. A count of one board below therefore means this board
        // alone.
        var beforeGoals = ReachedFrom<Node>(build, BeforeWaiting<WaitGoalsReachedNode>);
        foreach (var end in beforeGoals.OfType<LevelCompleteNode>())
            if (end.completeType is LevelCompleteNode.CompleteType.NoMoves or LevelCompleteNode.CompleteType.Force)
                report(file.PlaceOf("completeType", $"{end.completeType:D}"), "the level is won without its goals; 0 waits for them");

        // Another board would take the place of this one and its goals.
        if (beforeGoals.OfType<BuildLevelNode>().Count() == 1)
            foreach (var goal in build.level.extensions)
                if (WhyWrong(goal, build.level) is { } reason)
                    report(PlaceOf(goal, build), reason);
    }

    string? WhyWrong(ContentInfo goal, Level level)
    {
        if (goal.GetVariable<CollectionSizeVariable>() is { all: false, count: < 1 })
            return "no player can miss a goal of nothing";

        // Colours count from 0, so with 4 colours an ID of 4 is reported. Without colour settings
        // the comparison with null is false, and the goal passes.
        if (goal.Reference is ColorCollectionGoal && goal.GetVariable<ColoredVariable>()?.info.ID is { } color
            && color >= script.colorSettings?.Count)
            return $"this level's colours are 0 to {script.colorSettings.Count - 1}";

        if (goal.Reference is not ContentCollectionGoal || goal.GetVariable<ContentIDVariable>()?.id is not { } id
            || goal.GetVariable<CollectionSizeVariable>() is not { } size || CountSupply(level, id) is not { } supply)
            return null;
        // A goal of "all" needs at least one piece to exist. Otherwise the supply must cover the
        // count: 3 pieces for a goal of 5 are reported as "only 3".
        return supply >= (size.all ? 1 : size.count) ? null
            : $"the level holds {(supply == 0 ? "no" : $"only {supply}")} {id} to collect";
    }

    /// <summary>How many of them lie in the level or will fall into it; null if there is no end to them.</summary>
    static int? CountSupply(Level level, string id)
    {
        var cells = level.slots.SelectMany(slot => slot.Content()).ToList();
        var supply = cells.Concat(Settings<ChipGeneratorChargeVariable>().SelectMany(charge => charge.chips)).Count(Is);
        // The order of the cases matters: a Virus is endless only if the level holds one already.
        // With none, it is judged like other contents, by what the generators and the ECG cases
        // can bring.
        var isEndless = LevelContent.GetItem<SlotContent>(id) switch
        {
            BombChipBase => true,
            Virus when supply > 0 => true,
            _ => cells.Exists(cell => cell.Reference is DefaultChipGenerator generator && Is(generator.GetNextChipInfo()))
                || Settings<ECGCasesVariable>().SelectMany(cases => cases.value).Any(entry => Is(entry.info)),
        };
        return isEndless ? null : supply;

        bool Is(ContentInfo content) => content.ID == id;

        IEnumerable<T> Settings<T>() => cells.SelectMany(cell => cell.Variables()).OfType<T>();
    }

    Place PlaceOf(ContentInfo extension, BuildLevelNode build)
    {
        // Pairs boards with "level" entries by position, so the nodes must have the same order as
        // in the file. For the third extension of the second board, this takes levels 1 and then
        // child 2, and points to that record's first entry.
        var (levels, before) = (file.Entries.Where(entry => entry.key == "level"), script.nodes.OfType<BuildLevelNode>());
        var extensions = levels.ElementAt(before.TakeWhile(other => other != build).Count()).childs.Find(part => part.key == "extensions")!;
        return file.PlaceOf(extensions.childs[build.level.extensions.IndexOf(extension)].childs[0]);
    }

    // After the first wait nobody knows how many moves are left.
    void CheckPromises()
    {
        // What remains are nodes that can't be reached without passing a wait, or not at all. A
        // node with one way before the first wait and another after it isn't checked.
        var later = script.nodes.Except(ReachedFromStart<WaitNode>()).OfType<DialogueNode>().SelectMany(node => node.instructions);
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
        // Cells that a chip from a generator can reach. If the exit is one of them, other chips
        // can take the place there, so a loop isn't reported.
        var fed = cells.Values.Where(cell => cell.HasBaseContent<ChipGenerator>())
            .SelectMany(cell => ReachedFrom(cell.coordinate, Ways)).ToHashSet();
        foreach (var (entrance, cell) in cells)
        {
            // ExitOf gives null for a cell without a teleport, and both conditions then fail.
            // Since a walk includes its start, a teleport that leads to itself counts as a loop
            // too.
            if (ExitOf(cell) is { } lost && !cells.ContainsKey(lost))
                report(file.PlaceOf("value", Written(lost)), $"the teleport at {Written(entrance)} leads to no cell");
            else if (ExitOf(cell) is { } exit && !fed.Contains(exit) && ReachedFrom(exit, Ways).Contains(entrance))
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
                // A chip falls past gaps in the board: if 3x4 has no cell, one from 3x5 lands on
                // 3x3. The area's edge ends the search; a place outside has no cell, so the walk
                // stops there.
                while (level.Area.Contains(to) && !cells.ContainsKey(to))
                    to += side;
                yield return to;
            }
        }
    }

    // A new board also sets off the nodes that listen for its start.
    IEnumerable<Node> BeforeWaiting<T>(Node node) => script.connections
        .Where(connection => connection.a.node == node && node is not T).Select(connection => connection.b.node)
        .Concat(node is BuildLevelNode ? script.nodes.OfType<FieldEventNode>() : []);

    IEnumerable<Node> ReachedFromStart<T>() =>
        script.nodes.OfType<OnLaunchNode>().SelectMany(start => ReachedFrom<Node>(start, BeforeWaiting<T>));

    /// <summary>
    /// The start is part of the result. Each place is expanded only when it is first added, so the
    /// walk also ends on graphs with loops.
    /// </summary>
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

    /// <summary>
    /// Matches "5 moves" and "one more move", but not "up to 5 moves", which stays true when fewer
    /// are left. The word boundary keeps "up to 15 moves" from matching at its 5.
    /// </summary>
    [GeneratedRegex(@"(?<!up to )\b(\d+|one|two|three|four|five|six|seven|eight|nine|ten)( more)? moves?\b", RegexOptions.IgnoreCase)]
    private static partial Regex NumberOfMoves();
}
