/*
 * Sets up a PlayFlyEffectCommand for stars and executes it. The With methods fill the fields that
 * InternalExecute reads, so call them before executing. The two star amounts can be read from
 * outside but don't shape the effect.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;

namespace Vexo.Play;

/// <summary>Lets a star fly to its counter. The caller stores the new total when the star has landed.</summary>
public sealed class UpdateStarsCommand : BasicCommand
{
    Transform? _sourceTransform;
    Transform? _targetTransform;
    PlayFlyEffectCommand? _flyEffectCommand;
    Action? _reachedTargetCallback;

    public long TotalStarsAmount { get; private set; }
    public long DeltaStarsAmount { get; private set; }

    public UpdateStarsCommand WithFlyEffectCommand(PlayFlyEffectCommand? effect) => this.With(() => _flyEffectCommand = effect);

    public UpdateStarsCommand WithSourceTransform(Transform? source) => this.With(() => _sourceTransform = source);

    /// <summary>The star flies to this target. By default, it flies to the star counter.</summary>
    public UpdateStarsCommand WithTargetTransform(Transform? target) => this.With(() => _targetTransform = target);

    public UpdateStarsCommand WithTotalStarsAmount(long total) => this.With(() => TotalStarsAmount = total);

    public UpdateStarsCommand WithDeltaStarsAmount(long delta) => this.With(() => DeltaStarsAmount = delta);

    public UpdateStarsCommand WithReachedTargetCallback(Action? callback) => this.With(() => _reachedTargetCallback = callback);

    protected override void InternalExecute()
    {
        // The move duration and magnet delay here apply only to the default effect; one passed in
        // by the caller keeps its own.
        var effect = _flyEffectCommand ?? new PlayFlyEffectCommand().WithMoveDuration(0.5f).WithMagnetActivationDelay(1);
        // A debug effect runs with the settings it came with. This command's source, target and
        // callback aren't handed to it.
        if (!effect.IsDebug)
        {
            // On a supplied effect these calls also pass on a null source or callback, so set both
            // on this command rather than on the effect.
            effect.WithGenericItemType(GenericItemType.Stars)
                .WithSourceTransform(_sourceTransform)
                .WithTargetTransform(_targetTransform ?? StarsUIView.StarsTargetTransform)
                .WithReachedTargetCallback(_reachedTargetCallback);
        }

        effect.Execute();
    }
}
