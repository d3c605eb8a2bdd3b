/*
 * Runs the premium wheel, which RainbowWheelExperiencePopup initialises when the regular spins are
 * used up. The model decides between two states: spins on offer, where the button starts a
 * payment, or spins to play, where it spins. After a payment the new wheel data goes into the
 * model first, and then ShowButton redraws the texts from it. Rotate remembers the multiplier it
 * lands on for the summary.
 */
using Feature.Sales;
using Vexo.App;
using Vexo.Services;

namespace Feature.RainbowWheel;

/// <summary>
/// The wheel with an additional ring of multipliers. While spins for this wheel are on offer, the wheel's button buys them instead of
/// spinning.
/// </summary>
public sealed class PremiumWheel() : WheelBase(PREMIUM_SPIN, "PremiumWheel_Spin")
{
    const string PREMIUM_SPIN = "PremiumSpin";
    const float ROTATION_ANGLE = 22.5f;

    Transform _multiplierSpinnable = null!;
    SceneObject _playableUI = null!;
    SceneObject _purchaseUI = null!;
    Label _purchaseButtonText = null!;
    Label _offerText = null!;
    List<PremiumMultiplier> _multipliersObjects = [];
    /// <summary>
    /// Set by Rotate and read by the popup when the spin has finished. Before the first spin it is
    /// 0.
    /// </summary>
    int _lastMultiplierIndex;

    public PremiumMultiplier GetCurrentMultiplier() => _multipliersObjects[_lastMultiplierIndex];

    public override void InitWheel(Animator popupAnimator)
    {
        base.InitWheel(popupAnimator);
        _multipliersObjects = _multiplierSpinnable.GetAllInChildren<PremiumMultiplier>();
        // Pairs by position and stops at the shorter list. The same order must hold for the
        // multiplier index in Rotate, or the summary would show a different multiplier.
        foreach (var (field, multiplier) in _multipliersObjects.Zip(Model.GetMultipliers()))
            field.SetMultiplier(multiplier);
    }

    protected override void SetDynamicText()
    {
        _playableUI.SetActive(!Model.IsOnOffer());
        _purchaseUI.SetActive(Model.IsOnOffer());
        _buttonText.Text = $"({Model.GetPremiumAmountOfSpins()})";
        if (!Model.IsOnOffer())
            return;

        var wheel = Model.GetRainbowWheelData();
        // The wheel's price serves as the key of the product in the catalogue, both here and in
        // PurchaseWheel.
        _purchaseButtonText.Text = SaleService.Instance.GetProductLocalPriceString(wheel.price!);
        _offerText.Text = wheel.amountOfOfferedSpins switch
        {
            0 => "SPINS",    // 0 means that the server hasn't sent the number.
            1 => "1 SPIN",
            var spins => $"{spins} SPINS",
        };
    }

    protected override void OnButtonPressed()
    {
        if (Model.IsOnOffer())
            PurchaseWheel(Model.GetRainbowWheelData());
        else
            base.OnButtonPressed();
    }

    protected override void Rotate(int winningIndex, int multiplierIndex)
    {
        base.Rotate(winningIndex, multiplierIndex);
        _lastMultiplierIndex = multiplierIndex;
        // Index 3, for example, gives 3 * 22.5 = 67.5.
        Turn(_multiplierSpinnable, multiplierIndex * ROTATION_ANGLE);
    }

    void PurchaseWheel(RainbowWheelData wheel)
    {
        // The button stays blocked until the payment succeeds or fails, and both ways end in
        // ShowButton.
        ToggleSpinInteraction(false);
        // The purchase data takes its price and product from a SaleData, so the wheel's values are
        // wrapped in one. The wheel's id takes the place of the option index.
        var offer = new SaleData { price = wheel.price, priceUSD = wheel.priceUSD, IAP = SaleService.Instance.GetIAP(wheel.price!) };
        new PurchaseItemCommand(SaleType.RainbowWheel, new SalePurchaseData(PrizeMessageService.RAINBOW_WHEEL, wheel.wheelId, offer))
            .WithPurchaseCompletedCallback(HandleResponse)
            .WithPurchaseFailedCallback(ShowButton)
            .Execute();
    }

    void HandleResponse(PurchaseResponse response)
    {
        if (response.wheelData is { } wheel)
            Model.SetData(wheel);
        else
            VexoLog.LogError($"{nameof(PremiumWheel)}: The data is not of type RainbowWheelData!");

        // If the wheel was closed meanwhile, it opens again: the player has paid for the spins, and no button in the game opens the wheel.
        if (IsDestroyed)
            new ShowRainbowWheelCommand().Execute();
        ShowButton();
    }

    void ShowButton()
    {
        // A payment can outlast the popup, and then there is no button left to update.
        if (IsDestroyed)
            return;

        SetDynamicText();
        ToggleSpinInteraction(true);
    }
}
