namespace ZMatchThree.Core;

/// <summary>
/// The mode in which the player swaps neighbouring chips. It only reports the moves; the field's <see cref="Referee"/> decides what they
/// yield.
/// </summary>
public sealed partial class MatchThreeGameplay : LevelGameplay
{
    public ExplosionParameters swapBouncing = new();
    public ExplosionParameters matchBouncing = new();
    public ExplosionParameters selectBouncing = new();
    public float swapDuration = 0.2f;
    public float swapOffset = 0.2f;
    public bool squaresMatch = true;
    public readonly List<Combination> combinations = [];
    public readonly List<ChipMixRecipe> mixes = [];
    public readonly List<Chip> lastSwaped = [];

    bool swapping;

    // True from a move until the next WaitTask. Prevents a second move in the first frame after a move, in which the level is still in its
    // waiting state.
    bool _moveMade;

    public event Action<Slot, Slot>? OnSwapEvent;
    public event Action<Slot>? OnActivateEvent;

    /// <summary>
    /// Raised with true when two chips begin to swap places, and with false when the swap is over, even if it was no valid move.
    /// </summary>
    public event Action<bool>? OnSwappingEvent;

    /// <summary>Whether the player can use the board at all.</summary>
    public bool allowInteraction { get; set; }

    public override bool IsReadyForMove => base.IsReadyForMove && !swapping && !_moveMade;

    bool CanMove => this.field.referee.CanMove(this);

    public Chip? selectedChip => slots.selection.Count > 0 ? slots.selection[0].GetCurrentContent() as Chip : null;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        events.onStartTask += OnStartTask;
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        events.onStartTask -= OnStartTask;
    }

    public override ColorBake GetColorBake() => new MatchThreeColorBake();

    public override void OnDebugPipeline() => DebugPanel.Log("Swapping", LevelDebug.Group, swapping);

    /// <summary>Whether the player can't make a move with these cells at the moment.</summary>
    public bool TurnBlocker(params ReadOnlySpan<Slot?> cells)
    {
        if (!allowInteraction || !IsPlaying() || !AllowToMove())
            return true;

        foreach (var cell in cells)
            if (cell is null || !cell.IsInteractable() || cell.GetCurrentContent() is not Chip)
                return true;

        return false;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("squares", squaresMatch);
        writer.Write("swapDuration", swapDuration);
        writer.Write("swapOffset", swapOffset);
        writer.Write("swapBouncing", swapBouncing);
        writer.Write("matchBouncing", matchBouncing);
        writer.Write("selectBouncing", selectBouncing);
        writer.Write("combinations", combinations.ToArray());
        writer.Write("mixes", mixes.ToArray());
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("squares", ref squaresMatch);
        reader.Read("swapDuration", ref swapDuration);
        reader.Read("swapOffset", ref swapOffset);
        reader.Read("swapBouncing", ref swapBouncing);
        reader.Read("matchBouncing", ref matchBouncing);
        reader.Read("selectBouncing", ref selectBouncing);
        combinations.Clear();
        combinations.AddRange(reader.ReadCollection<Combination>("combinations").NotNull());
        mixes.Clear();
        mixes.AddRange(reader.ReadCollection<ChipMixRecipe>("mixes").NotNull());
    }

    void OnStartTask(Task task)
    {
        if (task is WaitTask)
            _moveMade = false;

        if (task is WaitTask or MatchingTask)
            slots.ClearSelection();
    }
}
