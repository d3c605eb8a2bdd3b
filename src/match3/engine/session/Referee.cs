using Vexo.Play;

namespace ZMatchThree.Core;

/// <summary>Who has the say on a field, the server or the level: what lies there, what falls in, what a move yields.</summary>
public abstract class Referee
{
    static Func<Referee>? _ofLiveBoard;
    static Action<string> _report = Log.Error;
    static Action<string> _playSound = static _ => { };

    /// <summary>While true, no field is built and none can be called full.</summary>
    public virtual bool IsBoardMissing => false;

    /// <summary>While true, nothing may be hit.</summary>
    public virtual bool IsAnswerMissing => false;

    /// <summary>While true, a finished field stays out of sight.</summary>
    public virtual bool IsBoardCovered => false;

    /// <summary>Whether a field that ends makes room for another one.</summary>
    public virtual bool IsNextFieldDue => false;

    public virtual bool IsDoubleTapAllowed => true;

    /// <summary>How much of a chip shows in a cell that is closed to the player.</summary>
    public virtual float ClosedCellAlpha => 1;

    /// <summary>Says who has the say where a level isn't local, and who is told when its board and the contents don't fit.</summary>
    /// <param name="playSound">Plays a sound of the catalogue, on any board.</param>
    public static void SetLiveBoard(Func<Referee> create, Action<string> report, Action<string> playSound) =>
        (_ofLiveBoard, _report, _playSound) = (create, report, playSound);

    public static void Report(string error) => _report(error);

    public static void PlaySound(string id) => _playSound(id);

    public static Referee Of(LevelScriptBase script) => script.local ? new LocalReferee()
        : _ofLiveBoard?.Invoke() ?? throw new InvalidOperationException($"The level {script} needs a live board");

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

    /// <summary>Whether the player may swap these cells, if the board's rules allow it.</summary>
    public virtual bool Allows(Slot first, Slot second) => true;

    public abstract IEnumerable<MatchThreeGameplay.Move> FindMoves(MatchThreeGameplay gameplay);

    /// <summary>The matches of the cascade's next step.</summary>
    public abstract List<MatchThreeGameplay.Solution> TakeSolutions(MatchThreeGameplay gameplay);

    /// <summary>Takes the move's next record of this feature, which tells its coins and its targets.</summary>
    public virtual GameFeaturesData? Claim(GameFeatures feature) => null;

    public virtual long CoinsOf(GameFeatures feature) => 0;

    public virtual GameFeatures MixTypeOf(Chip first, Chip second) => GameFeatures.NONE;

    /// <summary>The effect that shows won coins, and the text on it.</summary>
    public virtual (string Effect, string Text) Present(long coins) => ("CoinScoreEffect", coins.ToString("N0"));

    /// <summary>The picture on a card pack.</summary>
    public virtual Sprite? PictureOf(SymbolsType pack) => null;

    /// <summary>The orders that a shuffle tries; each has one chip for every cell.</summary>
    public abstract IEnumerable<Chip[]> Reorder(Chip[] chips, Slot[] cells);

    /// <summary>Asked whenever the board has come to rest. True when a task was queued instead of the player's turn.</summary>
    public virtual bool JudgeRest(LevelGameplay gameplay) => false;

    public abstract void OnNoMoves(LevelGameplay gameplay);

    /// <summary>The level was thrown away without an end; the player needs somewhere to go on.</summary>
    public abstract void OnAbandoned();
}
