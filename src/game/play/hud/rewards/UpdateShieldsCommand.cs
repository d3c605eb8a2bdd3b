/*
 * Supplies the shield-specific parts of the update flow in UpdateCounterCommand, including a fly
 * sound and a time on top. Unlike the moves command, it takes no target from the caller and raises
 * no event of its own.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public sealed class UpdateShieldsCommand : UpdateCounterCommand<UpdateShieldsCommand>
{
    protected override AvailablePrizes Counter => AvailablePrizes.Shield;
    protected override string MissingTotalError => "Cant execute UpdateShieldsCommand without _totalShieldsAmount!";
    protected override string NoGainError => "No Support for PlayFlyEffectCommand for <= 0 shields updates";
    protected override string ConsoleWord => "SHIELDS";
    protected override string FlySound => "ShieldCollectEffect";
    /// <summary>
    /// If no design is loaded, a newly created one supplies its default time, so this getter
    /// doesn't fail on null.
    /// </summary>
    protected override float? SecondsOnTop => (GameManager.GetOnTopUITimeDesign() ?? new()).shieldOnTopTime;

    public UpdateShieldsCommand WithDeltaShieldsAmount(int delta) => this.With(() => _delta = delta);

    /// <summary>
    /// The update count belongs to this total and is stored with it, so pass the pair from the same
    /// source.
    /// </summary>
    public UpdateShieldsCommand WithTotalShieldsAmount(int total, int updateCount) =>
        this.With(() => (_total, _winningsUpdateCount) = (total, updateCount));

    protected override void Aim(PlayFlyEffectCommand effect, long delta) => effect
        .WithGenericItemType(GenericItemType.Shields)
        .WithReduceInvokeTime(0.4f)
        .WithEmissionAmount((int)delta)
        .WithTargetTransform(ShieldsUIView.ShieldsTransform);

    protected override void Store(long total) => Data.UpdateShieldsAmount((int)total, _winningsUpdateCount);
}
