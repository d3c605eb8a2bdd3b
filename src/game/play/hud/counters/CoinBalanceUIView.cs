using Vexo.App;
using Vexo.UI;

namespace Vexo.Play;

/// <summary>The coin counter. The store has a move's coins as soon as the answer is in; the text waits until they have landed.</summary>
public sealed class CoinBalanceUIView : VexoMonoton<CoinBalanceUIView>, ITopUIElement
{
    const float FadeSeconds = 0.15f;

    readonly LiftedPlace _place = new();
    readonly List<(long Amount, int UpdateCount)> _prizesUnderWay = [];
    Label _amountOfCoinsText = null!;
    Transform _coinTransform = null!;
    UiButton _storeButton = null!;
    CanvasGroup _storeSigns = null!;
    RunningNumbersTextTween? _runningNumbersTextTween;
    MatchData.WinningsDelta? _lastMove;
    long _coinsUnderWay;
    long? _countedTo;

    public static Transform CoinTransform => Instance._coinTransform;

    static DataLayer Data => DataLayer.Instance;

    public void ShowOnTop()
    {
        _place.Lift(Rect);
        _storeButton.Enabled = false;
    }

    public void ReturnToOriginalParent()
    {
        _place.Return(Rect);
        _storeButton.Enabled = true;
    }

    public void CountLandedCoins(long amount)
    {
        _coinsUnderWay = Math.Max(0, _coinsUnderWay - amount);
        Count();
    }

    /// <summary>A board that is fetched before the prize has flown here brings the new total already.</summary>
    public void AwaitPrize(long amount, int updateCount)
    {
        var countedBefore = _countedTo;
        _prizesUnderWay.Add((amount, updateCount));
        Count();
        if (_countedTo is { } balance && balance < countedBefore)
            _runningNumbersTextTween!.ShowAtOnce(balance);
    }

    public void CountLandedPrize(long amount, int updateCount)
    {
        _prizesUnderWay.Remove((amount, updateCount));
        Count();
    }

    protected override void OnStart() => TopUIService.Instance.SubscribeUI(this);

    // Lifted onto a popup, the counter leads to no store.
    protected override void OnLateUpdate()
    {
        var step = Time.Delta / FadeSeconds;
        var leadsNowhere = !_storeButton.Enabled && PopupManager.Instance.CurrentPopup != null;
        _storeSigns.Alpha = Math.Clamp(_storeSigns.Alpha + (leadsNowhere ? -step : step), 0, 1);
    }

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate += OnCoinsAmountDataUpdate;
        VexoEventSystem.DataEvents.ForcedResetEvent += CountEverything;
        MatchManager.OnGameplayIsIdleEvent += CountEverything;
        CountEverything();
    }

    protected override void OnDisabled()
    {
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate -= OnCoinsAmountDataUpdate;
        VexoEventSystem.DataEvents.ForcedResetEvent -= CountEverything;
        MatchManager.OnGameplayIsIdleEvent -= CountEverything;
    }

    void OnCoinsAmountDataUpdate()
    {
        if (Data.WinningsDelta != _lastMove)
            (_lastMove, _coinsUnderWay) = (Data.WinningsDelta, Data.WinningsDelta?.vexoCoinsDelta ?? 0);
        Count();
    }

    void CountEverything()
    {
        (_lastMove, _coinsUnderWay) = (Data.WinningsDelta, 0);
        Count();
    }

    void Count()
    {
        if (Data.Winnings is not { vexoCoins: { } balance } totals)
            return;

        balance -= _coinsUnderWay;
        foreach (var (amount, updateCount) in _prizesUnderWay)
        {
            if (updateCount <= totals.vexoCoinsUpdateCount)
                balance -= amount;
        }

        if (balance == _countedTo)
            return;

        _countedTo = balance;
        _runningNumbersTextTween ??= new RunningNumbersTextTween(shown => _amountOfCoinsText.Text = $"{shown:N0}");
        _runningNumbersTextTween.RunTween(balance);
    }
}
