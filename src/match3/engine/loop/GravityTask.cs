using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A content that moves chips itself while other chips fall. The fall doesn't end while HoldsGravity is true.</summary>
public interface IGravityHolder
{
    bool HoldsGravity { get; }
}

/// <summary>Lets chips fall and new ones follow, until no more chips come and none moves.</summary>
public sealed class GravityTask : LevelGameplay.InternalTask
{
    const float generationInterval = 0.1f;

    readonly List<Chip> chips = [];
    ChipPhysic physic = null!;
    ChipGeneratorController generator = null!;
    float _nextGeneration;

    public override void OnCreate()
    {
        base.OnCreate();
        physic = context.Get<ChipPhysic>()!;
        generator = context.Get<ChipGeneratorController>()!;
    }

    public override IEnumerator Logic()
    {
        physic.OnStartGravity();
        gameplay.slots.Bake();

        // From the bottom up: in any other order a chip would start a frame after the one below it, and the column would get gaps.
        foreach (var slot in gameplay.slots.all.Values.OrderBy(slot => slot.coordinate.Y))
        {
            if (slot.visible && slot.GetCurrentContent() is Chip chip)
                Drop(chip);
        }

        var moved = false;
        _nextGeneration = 0;
        events.onGenerate += Drop;
        try
        {
            while (IsGenerating() || chips.Exists(static chip => !chip.IsStable()) || IsHeld())
            {
                moved = true;
                yield return null;
            }
        }
        finally
        {
            events.onGenerate -= Drop;
        }

        foreach (var chip in chips)
            chip.StopSimulation();
        while (chips.Exists(static chip => chip.IsSimulating()))
            yield return null;
        chips.Clear();

        if (moved)
            Reactions.Get(field).Fill(Reaction.Type.Gravity);
        gameplay.NextTask<MatchingTask>();
    }

    void Drop(Chip chip)
    {
        chips.Add(chip);
        chip.StartSimulation();
    }

    bool IsHeld() => context.Contains<IGravityHolder>(static holder => holder.HoldsGravity);

    // Returns true while more chips may come, and while the server's new board is missing, because that board decides which chips come.
    bool IsGenerating()
    {
        var now = field.space.time.AbsoluteTime;
        if (now < _nextGeneration || field.referee.IsBoardMissing)
            return true;

        if (!generator.Generate())
            return false;

        if (gameplay.simulation.AllowToWait())
            _nextGeneration = now + generationInterval;
        return true;
    }
}
