/*
 * Supplies the coin-specific parts of UpdateCounterCommand, which runs the flight, the landing and
 * the storing. A total must be set before Execute, otherwise the base logs MissingTotalError and
 * stops.
 */
using Vexo.App;
using static Vexo.Play.PlayFlyEffectCommand;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public sealed class UpdateCoinsCommand : UpdateCounterCommand<UpdateCoinsCommand>
{
    protected override AvailablePrizes Counter => AvailablePrizes.Coins;
    protected override string MissingTotalError =>
        "UpdateCoinsCommand: Cant execute command without setting the '_totalVexoCoins' parameter!";
    protected override string NoGainError => "UpdateCoinsCommand: No Support for PlayFlyEffectCommand for <= 0 coin updates";
    protected override string ConsoleWord => "COINS";
    protected override string FlySound => "CoinsCollectEffect";
    protected override float? SecondsOnTop => (GameManager.GetOnTopUITimeDesign() ?? new()).coinsOnTopTime;

    /// <summary>
    /// Optional: without it the base subtracts the stored total, so 1500 with 1200 stored flies as
    /// 300.
    /// </summary>
    public UpdateCoinsCommand WithDeltaVexoCoins(long delta) => this.With(() => _delta = delta);

    /// <summary>
    /// The count orders totals by age. If it is nonzero and lower than the stored count at landing,
    /// the base does not store this total.
    /// </summary>
    public UpdateCoinsCommand WithTotalVexoCoins(long total, int updateCount) =>
        this.With(() => (_total, _winningsUpdateCount) = (total, updateCount));

    /// <summary>
    /// Ignores the delta, so the gain's size does not change the number of flying coins.
    /// </summary>
    protected override void Aim(PlayFlyEffectCommand effect, long delta) =>
        effect.WithGenericItemType(GenericItemType.Coins).WithReduceInvokeTime(1.5f).WithTargetTransform(CoinBalanceUIView.CoinTransform);

    protected override void Store(long total) => Data.UpdateCoinsAmount(total, _winningsUpdateCount);
}
