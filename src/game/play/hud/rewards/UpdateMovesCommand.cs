/*
 * Supplies the moves-specific parts of the update flow in UpdateCounterCommand: the prize kind,
 * the texts, the aim of the flying effect, how the total is stored and who hears of the landing.
 * Callers set the amounts, bet options and target through the chained With methods before the
 * command runs, because the overrides read those fields only then.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public sealed class UpdateMovesCommand : UpdateCounterCommand<UpdateMovesCommand>
{
    int[]? _moveOptions;
    Transform? _targetTransform;

    /// <summary>Raised when moves have landed on their counter. The argument is their number.</summary>
    public static event Action<int>? OnUpdatedMovesCommandEvent;

    protected override AvailablePrizes Counter => AvailablePrizes.ExtraMoves;
    protected override string MissingTotalError => "UpdateMovesCommand: Cant execute command without _movesAmount!";
    protected override string NoGainError => "UpdateMovesCommand: No Support for PlayFlyEffectCommand for <= 0 moves updates";
    protected override string ConsoleWord => "MOVES";

    public UpdateMovesCommand WithMovesDeltaAmount(int delta) => this.With(() => _delta = delta);

    public UpdateMovesCommand WithMovesAmount(int total, int updateCount) =>
        this.With(() => (_total, _winningsUpdateCount) = (total, updateCount));

    public UpdateMovesCommand WithMoveOptions(int[]? options) => this.With(() => _moveOptions = options);

    public UpdateMovesCommand WithTargetTransform(Transform? target) => this.With(() => _targetTransform = target);

    /// <summary>
    /// The emission amount equals the delta, so a gain of 5 moves asks for 5. Without a target of
    /// its own, the effect goes to the moves counter, which is looked up only when this runs.
    /// </summary>
    protected override void Aim(PlayFlyEffectCommand effect, long delta) => effect
        .WithGenericItemType(GenericItemType.Moves)
        .WithReduceInvokeTime(1.5f)
        .WithEmissionAmount((int)delta)
        .WithTargetTransform(_targetTransform != null ? _targetTransform : MoveUIView.MovesTargetTransform);

    protected override void Store(long total)
    {
        Data.UpdateMovesAmount((int)total, _winningsUpdateCount);
        // Null or empty options leave the stored bet options as they are, so an update that
        // carries only a total doesn't wipe them.
        if (_moveOptions is { Length: > 0 })
            Data.UpdateBetOptions(_moveOptions);
    }

    protected override void OnLanded(long? delta)
    {
        // A null delta raises no event.
        if (delta is { } moves)
            OnUpdatedMovesCommandEvent?.Invoke((int)moves);
    }
}
