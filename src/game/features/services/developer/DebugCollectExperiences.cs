/*
 * Plays the flight of a prize on a key press. While the component is enabled, OnTyped hears typed
 * characters and runs what Command builds for _type. Coins, moves and shields put the effect into
 * the command that updates their counter, with the amounts from the fields. The stars and chase
 * tournament commands get only the timed effect, and the types from Green to Purple play it alone.
 */
using Vexo.Play;
using static Vexo.Play.PlayFlyEffectCommand;

namespace Vexo.UI;

/// <summary>Lets a developer press a key to see how prizes fly to a counter.</summary>
public sealed class DebugCollectExperiences : Component
{
    string _activationKey = " ";
    GenericItemType _type;
    Transform? _sourceTransform;
    Transform? _targetTransform;
    float _moveDuration = 0.5f;
    float _magnetDelay = 1;
    int _deltaAmount = 1;
    int _totalAmount = 1;

    protected override void OnEnabled() => Input.Typed += OnTyped;

    /// <summary>
    /// Typed is static and would go on calling a disabled component if the handler stayed.
    /// </summary>
    protected override void OnDisabled() => Input.Typed -= OnTyped;

    void OnTyped(char key)
    {
        // Each character of _activationKey works as a key, so "ab" reacts to a and to b.
        if (!_activationKey.Contains(key))
            return;

        if (_sourceTransform == null)
            Log.Info("Missing sourceTransform!");
        else
            Command()?.Execute();
    }

    /// <summary>
    /// Null for a type without an arm, in which case OnTyped runs nothing.
    /// </summary>
    App.BasicCommand? Command() => _type switch
    {
        GenericItemType.Coins => new UpdateCoinsCommand().WithDeltaVexoCoins(_deltaAmount).WithTotalVexoCoins(_totalAmount, 0)
            .WithFlyEffectCommand(Effect(CoinBalanceUIView.Instance.Transform)),
        GenericItemType.Moves => new UpdateMovesCommand().WithMovesDeltaAmount(_deltaAmount).WithMovesAmount(_totalAmount, 0)
            .WithFlyEffectCommand(Effect(MoveUIView.Instance.Transform)),
        GenericItemType.Shields => new UpdateShieldsCommand().WithDeltaShieldsAmount(_deltaAmount).WithTotalShieldsAmount(_totalAmount, 0)
            .WithFlyEffectCommand(Effect(ShieldsUIView.ShieldsTransform)),
        GenericItemType.Stars => new UpdateStarsCommand().WithFlyEffectCommand(TimedEffect()),
        GenericItemType.ChaseTournament => new UpdateChaseChallengesCommand().WithFlyEffectCommand(TimedEffect()),
        >= GenericItemType.Green and <= GenericItemType.Purple => TimedEffect(),
        _ => null,
    };

    /// <summary>
    /// A target set on the component wins over the counter. The source has no such fallback, which
    /// is why OnTyped checks it before it calls Command.
    /// </summary>
    PlayFlyEffectCommand Effect(Transform counter) => new PlayFlyEffectCommand()
        .IsDebugCommand(true)
        .AbovePopups()
        .WithGenericItemType(_type)
        .WithSourceTransform(_sourceTransform)
        .WithTargetTransform(_targetTransform ?? counter);

    PlayFlyEffectCommand TimedEffect() =>
        Effect(StarsUIView.StarsTargetTransform).WithMoveDuration(_moveDuration).WithMagnetActivationDelay(_magnetDelay);
}
