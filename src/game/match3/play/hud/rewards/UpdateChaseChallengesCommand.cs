/*
 * Prepares a fly effect supplied by the caller, runs it and plays the collect sound. The With
 * methods gather the effect, the target and the callbacks, so they must be called before
 * execution.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;

namespace Vexo.Play;

/// <summary>Flies tournament points to the caller's target.</summary>
public sealed class UpdateChaseChallengesCommand : BasicCommand
{
    PlayFlyEffectCommand? _flyEffectCommand;
    Transform? _targetTransform;
    Action? _reachCallbackAction;

    public UpdateChaseChallengesCommand WithFlyEffectCommand(PlayFlyEffectCommand? effect) => With(() => _flyEffectCommand = effect);

    /// <summary>
    /// Callbacks add up: those from several calls all run, in the order given. The other With
    /// methods replace the earlier value.
    /// </summary>
    public UpdateChaseChallengesCommand WithReachTargetCallback(Action? callback) => With(() => _reachCallbackAction += callback);

    public UpdateChaseChallengesCommand WithTargetTransform(Transform? target) => With(() => _targetTransform = target);

    protected override void InternalExecute()
    {
        if (_flyEffectCommand is not { } effect)
        {
            VexoLog.LogError("UpdateChaseChallengesCommand: Can't update chase challenges without providing a _flyEffectCommand!");
            return;
        }

        // An effect marked as debug keeps its own settings, so the callbacks aren't attached to it
        // either.
        if (!effect.IsDebug)
        {
            effect.WithGenericItemType(GenericItemType.ChaseTournament)
                .WithReduceInvokeTime(1.5f)
                .WithReachedTargetCallback(_reachCallbackAction);
            // Without a target here, the effect keeps the one it already has.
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
