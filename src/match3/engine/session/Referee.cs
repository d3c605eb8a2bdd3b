using Vexo.Play;

namespace ZMatchThree.Core;

/// <summary>
/// Decides what lies in a field's cells, what falls in and what a move yields, either from the server's answers or from a level's own file.
/// </summary>
public abstract class Referee
{
    static Func<Referee>? _ofLiveBoard;
    static Action<string> _report = Log.Error;
    static Action<string> _playSound = static _ => { };

    /// <summary>True while the server's board is awaited. Meanwhile no field is built, and a running field waits for new chips.</summary>
    public virtual bool IsBoardMissing => false;

    /// <summary>True while the server's answer to a move is awaited. Matches and blasts wait for it.</summary>
    public virtual bool IsAnswerMissing => false;

    /// <summary>True while something else, such as the village, covers the board: a new field stays hidden.</summary>
    public virtual bool IsBoardCovered => false;

    /// <summary>Whether another field usually follows when one is removed.</summary>
    public virtual bool IsNextFieldDue => false;

    public virtual bool IsDoubleTapAllowed => true;

    /// <summary>The opacity of a chip in a cell that the player may not use.</summary>
    public virtual float ClosedCellAlpha => 1;

    /// <summary>
    /// Sets how the referee of a level that isn't local is created, and how errors are reported and sounds are played in all levels.
    /// </summary>
    public static void SetLiveBoard(Func<Referee> create, Action<string> report, Action<string> playSound) =>
        (_ofLiveBoard, _report, _playSound) = (create, report, playSound);

    public static void Report(string error) => _report(error);

    public static void PlaySound(string id) => _playSound(id);

    public static Referee Of(LevelScriptBase script) => script.local ? new LocalReferee()
        : _ofLiveBoard?.Invoke() ?? throw new InvalidOperationException($"The level {script} needs a live board");

    /// <summary>Makes a copy of a stored level. The field is built from this copy.</summary>
    public abstract Level LayOut(Level stored);

    public virtual void Adopt(Field field) { }

    public abstract void Adopt(LevelGameplay gameplay);

    /// <summary>Adds the first chips to the level's cells.</summary>
    public virtual void Deal(Level level) { }

    /// <summary>Gives a content the symbol and colour of the prototype from which it was copied.</summary>
    public virtual void Dress(SlotContent content, SlotContent prototype) { }

    /// <summary>Sets the symbol of a content that is being put into a cell.</summary>
    public virtual void Identify(SlotContent content, Slot? slot) { }

    public abstract ContentInfo? NextChip(ChipGenerator generator);

    public abstract bool CanMove(LevelGameplay gameplay);

    /// <summary>Like <see cref="CanMove"/>, but may also tell the player why a move isn't possible.</summary>
    public virtual bool RequestMove(LevelGameplay gameplay) => CanMove(gameplay);

    /// <summary>Whether the player may swap these cells. The tutorial allows only the swap that it teaches.</summary>
    public virtual bool Allows(Slot first, Slot second) => true;

    public abstract IEnumerable<MatchThreeGameplay.Move> FindMoves(MatchThreeGameplay gameplay);

    /// <summary>
    /// Returns the matches to remove now. It is called again after new chips have fallen, because they can make further matches.
    /// </summary>
    public abstract List<MatchThreeGameplay.Solution> TakeSolutions(MatchThreeGameplay gameplay);

    /// <summary>
    /// Takes the next record of a feature, for example of a bomb, from the server's answer. The record says how many coins the feature
    /// earns and which cells it hits.
    /// </summary>
    public virtual GameFeaturesData? Claim(GameFeatures feature) => null;

    public virtual long CoinsOf(GameFeatures feature) => 0;

    public virtual GameFeatures MixTypeOf(Chip first, Chip second) => GameFeatures.NONE;

    /// <summary>The effect that shows won coins, and the text on it.</summary>
    public virtual (string Effect, string Text) Present(long coins) => ("CoinScoreEffect", coins.ToString("N0"));

    /// <summary>The picture on a card pack.</summary>
    public virtual Sprite? PictureOf(SymbolsType pack) => null;

    /// <summary>The arrangements that a shuffle tries. Each has one chip for every cell, in the order of the cells.</summary>
    public abstract IEnumerable<Chip[]> Reorder(Chip[] chips, Slot[] cells);

    /// <summary>
    /// Called whenever the board has come to rest. Returns true if a task is queued, which then runs before the player's turn.
    /// </summary>
    public virtual bool JudgeRest(LevelGameplay gameplay) => false;

    public abstract void OnNoMoves(LevelGameplay gameplay);

    /// <summary>
    /// Called when the level was destroyed from the debug panel. Brings the player to a board or map where they can go on.
    /// </summary>
    public abstract void OnAbandoned();
}
