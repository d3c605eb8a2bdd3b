using Feature.Location;
using Vexo.UI;

namespace Feature.FrenzoFeatures;

/// <summary>Explains an active boost, and closes when the boost ends.</summary>
public abstract class FrenzoPopup(FrenzoType type) : PopupBase
{
    protected Label _timerText = null!;
    protected VexoButton _goButton = null!;

    FrenzoCountdown? _countdown;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (!FrenzoService.Instance.IsFrenzoActive(type))
        {
            DestroyPopup();
            return;
        }

        _countdown = new FrenzoCountdown(type, _timerText, ClosePopup);
        _countdown.Follow();
        _goButton.AddListener(Go);
        ShowValue();
    }

    public override void DestroyPopup()
    {
        _countdown?.Stop();
        base.DestroyPopup();
    }

    protected virtual void ShowValue() { }

    /// <summary>Takes the player to where the boost has its effect. By default that is the board, which lies under this popup.</summary>
    protected virtual void Go() => ClosePopup();
}

public sealed class WinFrenzoPopup() : FrenzoPopup(FrenzoType.WinFrenzo);

public sealed class CoinFrenzoPopup() : FrenzoPopup(FrenzoType.CoinsFrenzo)
{
    Label _multiplierText = null!;

    protected override void ShowValue() => _multiplierText.Text = $"{FrenzoService.Instance.GetCoinMultiple()}";
}

public sealed class BuildFrenzoPopup() : FrenzoPopup(FrenzoType.BuildFrenzo)
{
    Label _discountText = null!;

    protected override void ShowValue() => _discountText.Text = $"{FrenzoService.Instance.GetBuildDiscountAmount()}";

    protected override void Go()
    {
        // Without this, the other popups that are shown after a login would open in the village.
        PopupsFlowCommand.CutShort(SaleTriggerType.loginPopups);
        base.Go();
        new OpenLocationPopupCommand().Execute();
    }
}
