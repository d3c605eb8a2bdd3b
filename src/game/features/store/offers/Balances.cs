/*
 * Keeps two counters up to date while the component is enabled. Changes of the player's data and
 * of GainsUnderWay both lead to the same two update methods, which read the landed amount afresh
 * and let the number run to it.
 */
using Vexo.App;
using Vexo.Play;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CoinStore;

/// <summary>Shows how many coins and moves the player has, on a screen that covers the usual counters.</summary>
public sealed class Balances : Component
{
    Label _coinsText = null!;
    Label _movesText = null!;
    RunningNumbersTextTween _coins = null!;
    RunningNumbersTextTween _moves = null!;

    /// <summary>The counter to which moves fly when the player wins them on this screen.</summary>
    public Transform MovesCounter => _movesText.Transform.Parent!;

    /// <summary>
    /// A missing count is shown as 0.
    /// </summary>
    static long Coins => GainsUnderWay.CountLanded(AvailablePrizes.Coins) ?? 0;
    static long Moves => GainsUnderWay.CountLanded(AvailablePrizes.ExtraMoves) ?? 0;

    protected override void OnCreated()
    {
        _coins = new RunningNumbersTextTween(shown => _coinsText.Text = $"{shown:N0}");
        _moves = new RunningNumbersTextTween(shown => _movesText.Text = $"{shown:N0}");
    }

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate += UpdateCoinsAmountUI;
        VexoEventSystem.DataEvents.MovesAmountDataUpdate += UpdateMovesAmountUI;
        GainsUnderWay.Changed += UpdateCoinsAmountUI;
        GainsUnderWay.Changed += UpdateMovesAmountUI;
        // The amounts may have changed while the component was disabled, so the counters start at
        // the current values without running.
        _coins.ShowAtOnce(Coins);
        _moves.ShowAtOnce(Moves);
    }

    protected override void OnDisabled()
    {
        // Must mirror OnEnabled. A handler left behind would still run while disabled, and would
        // be added a second time at the next enabling.
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate -= UpdateCoinsAmountUI;
        VexoEventSystem.DataEvents.MovesAmountDataUpdate -= UpdateMovesAmountUI;
        GainsUnderWay.Changed -= UpdateCoinsAmountUI;
        GainsUnderWay.Changed -= UpdateMovesAmountUI;
    }

    void UpdateCoinsAmountUI() => _coins.RunTween(Coins);

    void UpdateMovesAmountUI() => _moves.RunTween(Moves);
}
