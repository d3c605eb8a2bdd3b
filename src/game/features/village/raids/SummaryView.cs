/*
 * Shows what a raid has brought and decides what a press on its button does. SetSummaryView must
 * come first, because it stores the data that ToggleSummaryView(true) then counts up. The tween
 * doubles as the state: while _winAmountTextTween is set, a request to close only finishes the
 * counting, and a later one runs the callback from the data. The natural end of the tween and a
 * press both go through OnTweenComplete.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.Location;

/// <summary>
/// The summary of a raid. It shows the coins, the bet and their product, which is counted up. A press ends the counting or, when that is
/// over, closes the summary.
/// </summary>
public class SummaryView : Component
{
    const string CountSound = "AttackSummaryScreen";
    const string TotalSound = "AttackSummaryTotal";
    const float CountSeconds = 3;

    VexoButton _closeButton = null!;
    Label _coinAmountText = null!;
    Label _totalCoinAmountText = null!;
    Label _currentBetValueText = null!;
    Image _coinsAmountIcon = null!;
    Image _totalCoinsAmountIcon = null!;
    Image? _userTargetIcon;
    SummaryViewData? _data;
    Tween? _winAmountTextTween;
    /// <summary>
    /// Once a press has set this, OnFinishSummaryAnimation stays silent until SetSummaryView resets
    /// it.
    /// </summary>
    bool _manualClick;
    bool _isClosed;

    public sealed record SummaryViewData(
        PlayerData? playerData, long deltaCoinsAmount, long totalCoinsAmount, int currentBetValue, Action? onCloseButtonCallback)
    {
        /// <summary>
        /// The payout already includes the bet, so the base amount is found by division. A payout
        /// of 3000 with a bet of 3 is shown as 1000, 3 and 3000. A bet of 0 is raised to 1, which
        /// avoids a division by zero.
        /// </summary>
        public static SummaryViewData Of(PlayerData target, RaidPayout payout, int bet, Action onClose) =>
            new(target, payout.vexoCoinsDelta / Math.Max(1, bet), payout.vexoCoinsDelta, Math.Max(1, bet), onClose);
    }

    /// <summary>Raised when the total has been counted up, unless the player has ended the counting by a press.</summary>
    public event Action? OnFinishSummaryAnimation;

    public VexoButton CloseButton => _closeButton;

    bool IsCounting => _winAmountTextTween != null;

    public virtual void SetSummaryView(SummaryViewData data)
    {
        (_data, _manualClick, _isClosed) = (data, false, false);
        _coinsAmountIcon.Sprite = IconsManager.GetCoinsSprite(2);
        _totalCoinsAmountIcon.Sprite = IconsManager.GetCoinsSprite(4);
        _userTargetIcon?.ShowPlayer(data.playerData);
        _coinAmountText.Text = $"{data.deltaCoinsAmount:N0}";
        _currentBetValueText.Text = $"{data.currentBetValue:N0}";
        // The button stays off until the owner calls ToggleCloseButtonInteraction(true), so no
        // press can come before that.
        ToggleCloseButtonInteraction(false);
        _closeButton.AddListener(ManualCloseSummaryPopup, resetButton: true);
    }

    public void ToggleSummaryView(bool state)
    {
        Object.SetActive(state);
        if (state)
            StartAmountAnimation();
    }

    public void StartAmountAnimation()
    {
        if (_data == null)
        {
            VexoLog.LogError("SummaryView: Summary data is NULL!");
            return;
        }

        ShowTotal(0);
        _winAmountTextTween = Tween.Value(0, _data.totalCoinsAmount, CountSeconds, ShowTotal, this).OnEnd(OnTweenComplete);
        SoundManager.PlaySound(CountSound);
    }

    public void ToggleCloseButtonInteraction(bool state) => _closeButton.ToggleButtonInteraction(state);

    public void ManualCloseSummaryPopup()
    {
        _manualClick = true;
        CloseSummaryPopup();
    }

    public void CloseSummaryPopup()
    {
        if (IsCounting)
        {
            OnTweenComplete();
        }
        else if (!_isClosed)
        {
            // Set before the callback runs, so that neither a second press nor a call from within
            // the callback can run it again.
            _isClosed = true;
            _data?.onCloseButtonCallback?.Invoke();
        }
    }

    void OnTweenComplete()
    {
        // After a press the tween is still running and would overwrite the final total, so it is
        // stopped first. Clearing the field makes IsCounting false, and the next press then closes
        // the summary.
        _winAmountTextTween?.Kill();
        _winAmountTextTween = null;
        ShowTotal(_data!.totalCoinsAmount);
        _totalCoinAmountText.Transform.LocalScale = new Vector3(1.25f);
        _totalCoinAmountText.Transform.TweenScale(1, 0.3f).WithEase(Ease.OutBack);
        SoundManager.StopSound(CountSound);
        SoundManager.PlaySound(TotalSound);
        if (!_manualClick)
            OnFinishSummaryAnimation?.Invoke();
    }

    void ShowTotal(long coins) => _totalCoinAmountText.Text = $"{coins:N0}";
}
