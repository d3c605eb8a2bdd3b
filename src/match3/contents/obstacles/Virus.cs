/*
 * Spreads viruses over the board after moves in which none was destroyed. Each Virus registers a
 * VirusReaction when it joins the field and sets its hit flag when it is destroyed. After a move,
 * Answer stops if the flag is set; otherwise it splits the infected cells into connected groups
 * and lets each group take one neighbouring chip. The flag stays set until a WaitTask starts.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>
/// An obstacle that spreads. After a move that has destroyed no virus, each group of viruses replaces one chip beside it by a virus.
/// </summary>
public sealed class Virus : BlockChip
{
    public readonly ExplosionParameters eating = new();

    VirusReaction? reaction;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        reaction = Reactions.Get(field).Emit<VirusReaction>();
    }

    public override IEnumerator Destroying()
    {
        reaction?.hit = true;
        return base.Destroying();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("eating", eating);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("eating", eating);
    }
}

public sealed class VirusReaction : MoveReaction
{
    public bool hit;

    public override int GetPriority() => 1;

    public override void Initialize()
    {
        events = context.GetArgument<LevelEvents>()!;
        events.onStartTask += OnStartTask;
    }

    public override void OnKill()
    {
        events.onStartTask -= OnStartTask;
        base.OnKill();
    }

    protected override IEnumerator Answer()
    {
        if (!context.Contains<Virus>() || GetItem<Virus>() is not { } prototype)
        {
            Kill();
            yield break;
        }

        var infected = context.GetAll<Virus>().Select(virus => virus.GetParent()).OfType<Slot>().ToList();
        if (hit || infected.Count == 0)
            yield break;

        while (infected.Count > 0)
        {
            // TakeGroup removes at least one cell from infected each time, so the loop ends even
            // when a group has no prey.
            var around = TakeGroup(infected).SelectMany(slot => slot.StraightNeighbours()).Distinct();
            if (around.Where(slot => slot.GetCurrentContent() is Chip and not Virus).GetRandom(random) is not { } prey)
                continue;

            var virus = prototype.Clone();
            prey.Replace(virus);
            field.Explode(prey.position, virus.eating);
        }

        yield return Reactor.Result.CompleteToGravity;
    }

    static List<Slot> TakeGroup(List<Slot> cells)
    {
        List<Slot> group = [];
        // The group grows by cells that touch a member by a side. From (0,0), (1,0) and (5,5) it
        // takes the first two and leaves (5,5) for the next call. The list must not be empty.
        for (var next = cells[0]; next is not null; next = cells.Find(Touches))
        {
            cells.Remove(next);
            group.Add(next);
        }

        return group;

        bool Touches(Slot cell) => group.Exists(member => member.coordinate.FourSideDistanceTo(cell.coordinate) == 1);
    }

    void OnStartTask(LevelGameplay.Task task) => hit &= task is not WaitTask;
}
