using static Vexo.Play.MatchData;

namespace ZMatchThree.Core;

/// <summary>Who has the say on a field, the server or the level: what lies there, what falls in, what a move yields.</summary>
public abstract class Referee
{
    /// <summary>While true, no field is built and none can be called full.</summary>
    public virtual bool IsBoardMissing => false;

    /// <summary>While true, nothing may be hit.</summary>
    public virtual bool IsAnswerMissing => false;

    /// <summary>The copy of a stored level that a field is built from.</summary>
    public abstract Level LayOut(Level stored);

    public virtual void Adopt(Field field) { }

    public abstract void Adopt(LevelGameplay gameplay);

    /// <summary>Adds the first chips to the cell records.</summary>
    public virtual void Deal(Level level) { }

    /// <summary>Gives a fresh copy what its prototype stands for.</summary>
    public virtual void Dress(SlotContent content, SlotContent prototype) { }

    /// <summary>Finds the symbol of a content that is being placed.</summary>
    public virtual void Identify(SlotContent content, Slot? slot) { }

    public abstract ContentInfo? NextChip(ChipGenerator generator);

    public abstract bool CanMove(LevelGameplay gameplay);

    /// <summary>As <see cref="CanMove"/>, but may tell the player why not.</summary>
    public virtual bool RequestMove(LevelGameplay gameplay) => CanMove(gameplay);

    public abstract IEnumerable<MatchThreeGameplay.Move> FindMoves(MatchThreeGameplay gameplay);

    /// <summary>The matches of the cascade's next step.</summary>
    public abstract List<MatchThreeGameplay.Solution> TakeSolutions(MatchThreeGameplay gameplay);

    /// <summary>Takes the move's next record of this feature, which tells its coins and its targets.</summary>
    public virtual GameFeaturesData? Claim(GameFeatures feature) => null;

    public virtual long CoinsOf(GameFeatures feature) => 0;

    public virtual GameFeatures MixTypeOf(Chip first, Chip second) => GameFeatures.NONE;

    /// <summary>The orders that a shuffle tries; each has one chip for every cell.</summary>
    public abstract IEnumerable<Chip[]> Reorder(Chip[] chips, Slot[] cells);

    /// <summary>Asked whenever the board has come to rest. True when a task was queued instead of the player's turn.</summary>
    public virtual bool JudgeRest(LevelGameplay gameplay) => false;

    public abstract void OnNoMoves(LevelGameplay gameplay);

    /// <summary>The level was thrown away without an end; the player needs somewhere to go on.</summary>
    public abstract void OnAbandoned();
}
