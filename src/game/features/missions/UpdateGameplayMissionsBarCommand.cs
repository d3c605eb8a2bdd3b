/*
 * Collects the settings of one flight through chained `With...` calls and passes them to a
 * `PlayFlyEffectCommand` when the command is executed. The symbol is turned into a
 * `GenericItemType` as it is set, so `InternalExecute` only has to check that type. Set the type,
 * source position and target before executing, because nothing is read again afterwards.
 */
using Vexo.App;
using Vexo.Play;
using static Vexo.Play.PlayFlyEffectCommand;

namespace Feature.GameplayMissionsBar;

/// <summary>Lets one symbol fly from the board to the missions bar.</summary>
public sealed class UpdateGameplayMissionsBarCommand : BasicCommand
{
    const string _commandName = nameof(UpdateGameplayMissionsBarCommand);

    Transform? _collectAnimationTargetTransform;
    /// <summary>
    /// May be null. It is passed on as the flight's reached-target callback, so it belongs to the
    /// arrival and not to the end of `InternalExecute`.
    /// </summary>
    Action? _animationCompletedCallback;
    Vector3 _sourcePosition;
    GenericItemType _type;

    public UpdateGameplayMissionsBarCommand WithSymbolType(SymbolsType symbol) =>
        this.With(() => _type = TypeOf(symbol));

    public UpdateGameplayMissionsBarCommand WithSourcePosition(Vector3 position) => this.With(() => _sourcePosition = position);

    public UpdateGameplayMissionsBarCommand WithCollectAnimationTargetTransform(Transform target) =>
        this.With(() => _collectAnimationTargetTransform = target);

    public UpdateGameplayMissionsBarCommand WithAnimationCompletedCallback(Action? callback) =>
        this.With(() => _animationCompletedCallback = callback);

    protected override void InternalExecute()
    {
        // Without a type there is nothing to fly. The method returns before the effect is created,
        // so it passes the callback to nobody.
        if (_type == GenericItemType.NONE)
        {
            VexoLog.LogError($"{_commandName}: can't execute command without providing a type!");
            return;
        }

        new PlayFlyEffectCommand()
            .WithGenericItemType(_type)
            .WithSourcePosition(_sourcePosition)
            .WithTargetTransform(_collectAnimationTargetTransform)
            .WithReachedTargetCallback(_animationCompletedCallback)
            .WithMoveDuration(0.5f)
            .WithMagnetActivationDelay(0)
            .WithReduceInvokeTime(1.2f)
            .Execute();
    }
}
