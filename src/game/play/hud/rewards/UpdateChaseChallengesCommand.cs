/*
 * Configures a supplied PlayFlyEffectCommand for tournament points and executes it. Unlike the
 * counter commands, it stores no total and only reports the arrival through the callback.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;

namespace Vexo.Play;

/// <summary>Lets tournament points fly to a target that the caller chooses.</summary>
public sealed class UpdateChaseChallengesCommand : BasicCommand
{
    PlayFlyEffectCommand? _flyEffectCommand;
    Transform? _targetTransform;
    Action? _reachCallbackAction;

    public UpdateChaseChallengesCommand WithFlyEffectCommand(PlayFlyEffectCommand? effect) => this.With(() => _flyEffectCommand = effect);

    /// <summary>
    /// Callbacks add up here, and InternalExecute hands them over as one.
    /// </summary>
    public UpdateChaseChallengesCommand WithReachTargetCallback(Action? callback) => this.With(() => _reachCallbackAction += callback);

    public UpdateChaseChallengesCommand WithTargetTransform(Transform? target) => this.With(() => _targetTransform = target);

    protected override void InternalExecute()
    {
        if (_flyEffectCommand is not { } effect)
        {
            VexoLog.LogError("UpdateChaseChallengesCommand: Can't update chase challenges without providing a _flyEffectCommand!");
            return;
        }

        // A debug effect keeps its own type, target and callback, so the callbacks collected here
        // are not attached to it.
        if (!effect.IsDebug)
        {
            effect.WithGenericItemType(GenericItemType.ChaseTournament)
                .WithReduceInvokeTime(1.5f)
                .WithReachedTargetCallback(_reachCallbackAction);
            // Without a target of its own, the command leaves the one already set on the effect.
            if (_targetTransform != null)
                effect.WithTargetTransform(_targetTransform);
        }

        effect.Execute();
        SoundManager.PlaySound("CoinsCollectEffect");
    }
}
