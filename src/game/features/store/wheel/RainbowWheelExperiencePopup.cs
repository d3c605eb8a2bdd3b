using Feature.CoinStore;
using Vexo;
using Vexo.Assets;
using Vexo.UI;
using static Feature.RainbowWheel.WheelSoundManager;

namespace Feature.RainbowWheel;

/// <summary>
/// The prize wheel. The player spins it, sees the summary and collects the prize. After the last regular spin it turns into the premium
/// wheel or closes.
/// </summary>
public sealed class RainbowWheelExperiencePopup : PopupBase
{
    const string WHEEL_UPGRADE = "WheelUpgrade";
    const string SUMMARY_START = "SummaryStart";
    const string SUMMARY_END = "SummaryEnd";
    const float SummaryDelay = 0.3f;

    Balances _balances = null!;
    RegularWheel _regularWheel = null!;
    PremiumWheel _premiumWheel = null!;
    List<WedgeObject> _wedgeObjects = [];
    Animator _upNextAnimator = null!;
    Label _upNextText = null!;
    Image _upNextImage = null!;
    WheelCollectExperience _collectExperience = null!;

    /// <summary>
    /// Covers the popup from the start of a spin until its summary has closed. A tap during the spin shows the result at once.
    /// </summary>
    BackgroundButton _hiddenButton = null!;

    /// <summary>
    /// True while the regular wheel is on the screen, false for the premium wheel. The model doesn't tell this, because after a spin's
    /// answer it may already have the next wheel.
    /// </summary>
    bool _isRegularWheel = true;

    SoundType SpinSound => _isRegularWheel ? SoundType.RegularWheelSpin : SoundType.PremiumWheelSpin;

    static RainbowWheelService Service => RainbowWheelService.Instance;

    static RainbowWheelModel Model => Service.GetDataModel();

    public override void InitPopup(object? popupData)
    {
        // This popup may have waited until an earlier wheel popup had closed, and the player may have used up all spins there.
        if (Service.ShouldClosePopup())
        {
            DestroyPopup();
            return;
        }

        base.InitPopup(popupData);
        foreach (var (wedge, prizes) in _wedgeObjects.Zip(Model.GetPrizes()))
            wedge.SetPrize(prizes);
        _hiddenButton.AddListener(HurrySpin);
        _regularWheel.InitWheel(_popupAnimator!);
        HandleWheelUpgrade();
        ShowUpNext();
        OnWheelDataUpdated();
        WheelBase.StartSpinningEvent += OnStartSpinning;
        WheelBase.SpinFailedEvent += OnSpinFailed;
        WheelBase.FinishSpinEvent += OnFinishSpin;
        RainbowWheelModel.OnDataUpdateEvent += OnWheelDataUpdated;
    }

    public override void ClosePopup() => ClosePopup("Wheel_Outro");

    public override void DestroyPopup()
    {
        WheelBase.StartSpinningEvent -= OnStartSpinning;
        WheelBase.SpinFailedEvent -= OnSpinFailed;
        WheelBase.FinishSpinEvent -= OnFinishSpin;
        RainbowWheelModel.OnDataUpdateEvent -= OnWheelDataUpdated;
        Service.CollectSpinPrizes();
        base.DestroyPopup();
    }

    public void ToggleHideButton(bool state) => _hiddenButton.Object.SetActive(state);

    public void ToggleCloseButtonActive(bool state) => _closeButton!.Object.SetActive(state);

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"{nameof(RainbowWheelExperiencePopup)}: There was an exception while initialize the wheel popup, ex -> {exception}";

    void ShowUpNext()
    {
        if (!_isRegularWheel || Model.GetPremiumAmountOfSpins() == 0)
            return;

        _upNextAnimator.SetTrigger(START);
        _upNextText.Text = $"x{Model.GetPremiumAmountOfSpins()}";
        _upNextImage.Sprite = IconsManager.GetWheelPrizeSprite(isPremiumWheel: true);
    }

    // While the player has premium spins, the close button is hidden, so that they don't leave without using the spins.
    void OnWheelDataUpdated() => ToggleCloseButtonActive(Model.GetPremiumAmountOfSpins() == 0);

    void OnSpinFailed() => ToggleCloseButtonActive(true);

    void OnStartSpinning()
    {
        ToggleCloseButtonInteraction(false);
        ToggleHideButton(true);
        PlaySound(SpinSound);
    }

    void HurrySpin()
    {
        if (_isRegularWheel ? _regularWheel.Hurry() : _premiumWheel.Hurry())
            StopSound(SpinSound);
    }

    void OnFinishSpin(int winningIndex)
    {
        ToggleCloseButtonActive(Model.GetCurrentAmountOfSpins() == 0);
        ToggleCloseButtonInteraction(true);
        Jobs.After(SummaryDelay, ShowSummary, Object);

        _collectExperience.OpenCollectExperience(PrepareWheelElements(winningIndex), () => OnCollected(_wedgeObjects[winningIndex]));
    }

    void ShowSummary()
    {
        _popupAnimator!.SetTrigger(SUMMARY_START);
        if (_isRegularWheel)
            PlaySound(SoundType.Won);
    }

    List<IWheelElement> PrepareWheelElements(int winningIndex)
    {
        if (_isRegularWheel)
            return [_wedgeObjects[winningIndex]];

        PlaySound(SoundType.MultiplierSummary);
        return [_wedgeObjects[winningIndex], _premiumWheel.GetCurrentMultiplier()];
    }

    void OnCollected(WedgeObject wedge)
    {
        Service.CollectSpinPrizes(wedge.Prize, _balances.MovesCounter);
        _popupAnimator!.SetTrigger(SUMMARY_END);
        Jobs.After(_popupAnimator.GetAnimationDuration("RainbowWheel_Summry_Outro"), OnSummaryClosed, Object);
        HandleWheelUpgrade();
        OnWheelDataUpdated();
    }

    void OnSummaryClosed()
    {
        ToggleHideButton(false);
        _regularWheel.ToggleSpinInteraction(true);
        _premiumWheel.ToggleSpinInteraction(true);
        if (Service.ShouldClosePopup())
            ClosePopup();
    }

    void HandleWheelUpgrade()
    {
        var hasRegularSpins = Model.IsRegularWheel() && Model.GetCurrentAmountOfSpins() > 0;
        if (_isRegularWheel && !hasRegularSpins && !Service.ShouldClosePopup())
            UpgradeToPremium();
    }

    void UpgradeToPremium()
    {
        _isRegularWheel = false;
        _popupAnimator!.SetTrigger(WHEEL_UPGRADE);
        _upNextAnimator.SetTrigger(END);
        _premiumWheel.InitWheel(_popupAnimator);
        PlaySound(SoundType.UpgradeWheel);
    }
}
