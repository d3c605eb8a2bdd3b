/*
 * Applies changes to the player's coins, moves and shields, and flies rewards to their targets in
 * the HUD. The coin, move and shield commands fill in the hooks of UpdateCounterCommand: where the
 * stored values are, how to aim the effect and how to store a new total. The star and tournament
 * commands have their own InternalExecute, which sets up a fly effect, runs it and writes nothing
 * to the data layer. The With methods return the command, so that calls chain, and must come
 * before execution.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public sealed class UpdateCoinsCommand : UpdateCounterCommand<UpdateCoinsCommand>
{
    /// <summary>
    /// Both values are null while there are no winnings, which keeps a missing count distinct from
    /// a count of zero.
    /// </summary>
    protected override (long?, int?) Stored => (Data.Winnings?.vexoCoins, Data.Winnings?.vexoCoinsUpdateCount);
    protected override string MissingTotalError =>
        "UpdateCoinsCommand: Cant execute command without setting the '_totalVexoCoins' parameter!";
    protected override string NoGainError => "UpdateCoinsCommand: No Support for PlayFlyEffectCommand for <= 0 coin updates";
    protected override string ConsoleWord => "COINS";
    protected override string FlySound => "CoinsCollectEffect";
    /// <summary>
    /// If no on-top design is configured, a new one with its default time stands in, so this never
    /// fails on a null design.
    /// </summary>
    protected override (AvailablePrizes, float)? Lift =>
        (AvailablePrizes.Coins, (GameManager.GetOnTopUITimeDesign() ?? new()).coinsOnTopTime);

    public UpdateCoinsCommand WithDeltaVexoCoins(long delta) => With(() => _delta = delta);

    /// <summary>
    /// The total and its update count are set together because Store passes both to the data layer
    /// as a pair.
    /// </summary>
    public UpdateCoinsCommand WithTotalVexoCoins(long total, int updateCount) =>
        With(() => (_total, _winningsUpdateCount) = (total, updateCount));

    /// <summary>
    /// The delta isn't used here: unlike moves and shields, coins leave the emission amount of the
    /// effect as it is.
    /// </summary>
    protected override void Aim(PlayFlyEffectCommand effect, long delta) =>
        effect.WithGenericItemType(GenericItemType.Coins).WithReduceInvokeTime(1.5f).WithTargetTransform(CoinBalanceUIView.CoinTransform);

    protected override void Store(long total) => Data.UpdateCoinsAmount(total, _winningsUpdateCount);
}

public sealed class UpdateMovesCommand : UpdateCounterCommand<UpdateMovesCommand>
{
    int[]? _moveOptions;
    /// <summary>
    /// Optional. When it is null, Aim sends the moves to the move counter of the HUD.
    /// </summary>
    Transform? _targetTransform;

    /// <summary>Carries the moves that have just landed.</summary>
    public static event Action<int>? OnUpdatedMovesCommandEvent;

    protected override (long?, int?) Stored => (Data.Winnings?.moves, Data.Winnings?.movesUpdateCount);
    protected override string MissingTotalError => "UpdateMovesCommand: Cant execute command without _movesAmount!";
    protected override string NoGainError => "UpdateMovesCommand: No Support for PlayFlyEffectCommand for <= 0 moves updates";
    protected override string ConsoleWord => "MOVES";

    public UpdateMovesCommand WithMovesDeltaAmount(int delta) => With(() => _delta = delta);

    public UpdateMovesCommand WithMovesAmount(int total, int updateCount) =>
        With(() => (_total, _winningsUpdateCount) = (total, updateCount));

    /// <summary>
    /// Null or an empty array means that the stored bet options stay as they are.
    /// </summary>
    public UpdateMovesCommand WithMoveOptions(int[]? options) => With(() => _moveOptions = options);

    public UpdateMovesCommand WithTargetTransform(Transform? target) => With(() => _targetTransform = target);

    /// <summary>
    /// The emission amount equals the delta, so a gain of 5 moves asks for 5 flying items. The
    /// target is tested with != null rather than ??, so that the comparison defined for Transform
    /// decides.
    /// </summary>
    protected override void Aim(PlayFlyEffectCommand effect, long delta) => effect
        .WithGenericItemType(GenericItemType.Moves)
        .WithReduceInvokeTime(1.5f)
        .WithEmissionAmount((int)delta)
        .WithTargetTransform(_targetTransform != null ? _targetTransform : MoveUIView.MovesTargetTransform);

    protected override void Store(long total)
    {
        // The total is held as a long for all counters. WithMovesAmount takes an int, so a total
        // set there survives the cast unchanged.
        Data.UpdateMovesAmount((int)total, _winningsUpdateCount);
        if (_moveOptions is { Length: > 0 })
            Data.UpdateBetOptions(_moveOptions);
    }

    /// <summary>
    /// Listeners get the gain, not the new total: a delta of 5 raises the event with 5. A null
    /// delta raises no event.
    /// </summary>
    protected override void OnLanded(long? delta)
    {
        if (delta is { } moves)
            OnUpdatedMovesCommandEvent?.Invoke((int)moves);
    }
}

public sealed class UpdateShieldsCommand : UpdateCounterCommand<UpdateShieldsCommand>
{
    protected override (long?, int?) Stored => (Data.Winnings?.shields, Data.Winnings?.shieldsUpdateCount);
    protected override string MissingTotalError => "Cant execute UpdateShieldsCommand without _totalShieldsAmount!";
    protected override string NoGainError => "No Support for PlayFlyEffectCommand for <= 0 shields updates";
    protected override string ConsoleWord => "SHIELDS";
    protected override string FlySound => "ShieldCollectEffect";
    /// <summary>
    /// Same fallback as for coins: a missing design gives the default time of a new one.
    /// </summary>
    protected override (AvailablePrizes, float)? Lift =>
        (AvailablePrizes.Shield, (GameManager.GetOnTopUITimeDesign() ?? new()).shieldOnTopTime);

    public UpdateShieldsCommand WithDeltaShieldsAmount(int delta) => With(() => _delta = delta);

    public UpdateShieldsCommand WithTotalShieldsAmount(int total, int updateCount) =>
        With(() => (_total, _winningsUpdateCount) = (total, updateCount));

    /// <summary>
    /// Emits as many items as there are shields in the delta, with a shorter reduce time than the
    /// 1.5 of coins and moves.
    /// </summary>
    protected override void Aim(PlayFlyEffectCommand effect, long delta) => effect
        .WithGenericItemType(GenericItemType.Shields)
        .WithReduceInvokeTime(0.4f)
        .WithEmissionAmount((int)delta)
        .WithTargetTransform(ShieldsUIView.ShieldsTransform);

    protected override void Store(long total) => Data.UpdateShieldsAmount((int)total, _winningsUpdateCount);
}

/// <summary>Only flies the star: the caller stores the total when it has landed.</summary>
public sealed class UpdateStarsCommand : BasicCommand
{
    /// <summary>
    /// Passed to the effect even when null, unlike the target of the tournament command, which is
    /// passed only when set.
    /// </summary>
    Transform? _sourceTransform;
    PlayFlyEffectCommand? _flyEffectCommand;
    Action? _reachedTargetCallback;

    /// <summary>
    /// Execution uses neither the total nor the delta. They are carried for code that holds the
    /// command and reads them.
    /// </summary>
    public long TotalStarsAmount { get; private set; }
    public long DeltaStarsAmount { get; private set; }

    public UpdateStarsCommand WithFlyEffectCommand(PlayFlyEffectCommand? effect) => With(() => _flyEffectCommand = effect);

    public UpdateStarsCommand WithSourceTransform(Transform? source) => With(() => _sourceTransform = source);

    public UpdateStarsCommand WithTotalStarsAmount(long total) => With(() => TotalStarsAmount = total);

    public UpdateStarsCommand WithDeltaStarsAmount(long delta) => With(() => DeltaStarsAmount = delta);

    /// <summary>
    /// A second call replaces the first callback, and null removes it.
    /// </summary>
    public UpdateStarsCommand WithReachedTargetCallback(Action? callback) => With(() => _reachedTargetCallback = callback);

    protected override void InternalExecute()
    {
        // A missing effect is no error here: a default one with a move of 0.5 seconds takes its
        // place.
        var effect = _flyEffectCommand ?? new PlayFlyEffectCommand().WithMoveDuration(0.5f).WithMagnetActivationDelay(1);
        // An effect marked as debug runs with its own settings, so it doesn't get the
        // reached-target callback.
        if (!effect.IsDebug)
        {
            effect.WithGenericItemType(GenericItemType.Stars)
                .WithSourceTransform(_sourceTransform)
                .WithTargetTransform(StarsUIView.StarsTargetTransform)
                .WithReachedTargetCallback(_reachedTargetCallback);
        }

        effect.Execute();
    }

    UpdateStarsCommand With(Action change)
    {
        change();
        return this;
    }
}

/// <summary>Flies tournament points to the caller's target.</summary>
public sealed class UpdateChaseChallengesCommand : BasicCommand
{
    PlayFlyEffectCommand? _flyEffectCommand;
    Transform? _targetTransform;
    Action? _reachCallbackAction;

    public UpdateChaseChallengesCommand WithFlyEffectCommand(PlayFlyEffectCommand? effect) => With(() => _flyEffectCommand = effect);

    /// <summary>
    /// Each call adds to the callbacks instead of replacing them, and adding null changes nothing.
    /// </summary>
    public UpdateChaseChallengesCommand WithReachTargetCallback(Action? callback) => With(() => _reachCallbackAction += callback);

    public UpdateChaseChallengesCommand WithTargetTransform(Transform? target) => With(() => _targetTransform = target);

    protected override void InternalExecute()
    {
        // Without an effect nothing flies, no sound plays and the callbacks aren't called, so the
        // caller can't rely on them in that case.
        if (_flyEffectCommand is not { } effect)
        {
            VexoLog.LogError("UpdateChaseChallengesCommand: Can't update chase challenges without providing a _flyEffectCommand!");
            return;
        }

        if (!effect.IsDebug)
        {
            effect.WithGenericItemType(GenericItemType.ChaseTournament)
                .WithReduceInvokeTime(1.5f)
                .WithReachedTargetCallback(_reachCallbackAction);
            // A null target must not overwrite one that the caller has already set on the effect.
            if (_targetTransform != null)
                effect.WithTargetTransform(_targetTransform);
        }

        effect.Execute();
        SoundManager.PlaySound("CoinsCollectEffect");
    }

    UpdateChaseChallengesCommand With(Action change)
    {
        change();
        return this;
    }
}
