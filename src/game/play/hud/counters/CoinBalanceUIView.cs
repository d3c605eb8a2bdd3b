using Vexo.App;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

/// <summary>
/// The coin counter. DataLayer has a move's coins as soon as the server has answered the move, but the counter shows them only when they
/// have flown here.
/// </summary>
public sealed class CoinBalanceUIView : VexoMonoton<CoinBalanceUIView>, ITopUIElement
{
    const float FadeSeconds = 0.15f;

    readonly LiftedPlace _place = new();
    Label _amountOfCoinsText = null!;
    Transform _coinTransform = null!;
    UiButton _storeButton = null!;
    CanvasGroup _storeSigns = null!;
    bool _isOnTop;
    RunningNumbersTextTween? _runningNumbersTextTween;
    MatchData.WinningsDelta? _lastMove;
    long _coinsUnderWay;
    long? _countedTo;

    public static Transform CoinTransform => Instance._coinTransform;

    static DataLayer Data => DataLayer.Instance;

    public void ShowOnTop()
    {
        _place.Lift(Rect);
        _isOnTop = true;
    }

    public void ReturnToOriginalParent()
    {
        _place.Return(Rect);
        _isOnTop = false;
    }

    public void CountLandedCoins(long amount)
    {
        _coinsUnderWay = Math.Max(0, _coinsUnderWay - amount);
        Count();
    }

    protected override void OnStart() => TopUIService.Instance.SubscribeUI(this);

    // While the counter is lifted above a popup or the first tutorial, it is no button to the store.
    protected override void OnLateUpdate()
    {
        var step = Time.Delta / FadeSeconds;
        _storeButton.Enabled = !_isOnTop || (PopupManager.Instance.CurrentPopup == null && !TutorialService.IsFtueRunning);
        _storeSigns.Alpha = Math.Clamp(_storeSigns.Alpha + (_storeButton.Enabled ? step : -step), 0, 1);
    }

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate += OnCoinsAmountDataUpdate;
        VexoEventSystem.DataEvents.ForcedResetEvent += CountEverything;
        GainsUnderWay.Changed += OnPrizesChanged;
        MatchManager.OnGameplayIsIdleEvent += CountEverything;
        CountEverything();
    }

    protected override void OnDisabled()
    {
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate -= OnCoinsAmountDataUpdate;
        VexoEventSystem.DataEvents.ForcedResetEvent -= CountEverything;
        GainsUnderWay.Changed -= OnPrizesChanged;
        MatchManager.OnGameplayIsIdleEvent -= CountEverything;
    }

    void OnCoinsAmountDataUpdate()
    {
        if (Data.WinningsDelta != _lastMove)
            (_lastMove, _coinsUnderWay) = (Data.WinningsDelta, Data.WinningsDelta?.vexoCoinsDelta ?? 0);
        Count();
    }

    // The player's total can arrive before the game learns of a prize that it includes. The counter then shows coins that have yet to fly
    // to it. Once the prize is known, the counter jumps back, without counting down.
    void OnPrizesChanged()
    {
        var countedBefore = _countedTo;
        Count();
        if (_countedTo is { } balance && balance < countedBefore)
            _runningNumbersTextTween!.ShowAtOnce(balance);
    }

    void CountEverything()
    {
        (_lastMove, _coinsUnderWay) = (Data.WinningsDelta, 0);
        Count();
    }

    void Count()
    {
        if (GainsUnderWay.CountLanded(AvailablePrizes.Coins) is not { } landed)
            return;

        var balance = Math.Max(0, landed - _coinsUnderWay);
        if (balance == _countedTo)
            return;

        _countedTo = balance;
        _runningNumbersTextTween ??= new RunningNumbersTextTween(shown => _amountOfCoinsText.Text = $"{shown:N0}");
        _runningNumbersTextTween.RunTween(balance);
    }
}
