/*
 * Connects the side buttons to the boosts' timers. The base class creates a FrenzoCountdown in
 * InitButton, and each subclass calls SetTimer again when its handler reports new data. The
 * handlers' events are static, so a button listens only while it is enabled.
 */
using Vexo.UI;

namespace Feature.FrenzoFeatures;

/// <summary>The side button of an active boost. It shows how long the boost still lasts, and is removed when the boost ends.</summary>
public abstract class FrenzoSideButton(FrenzoType type) : SideButtonBase
{
    protected Label _timerText = null!;

    FrenzoCountdown? _countdown;

    public override bool IsButtonActive() => FrenzoService.Instance.IsFrenzoActive(type);

    public override void InitButton()
    {
        base.InitButton();
        _countdown = new FrenzoCountdown(type, _timerText, RemoveButton);
        SetTimer();
    }

    public override void OnClickSideButton() => Open(new ShowFrenzoPopupCommand(type));

    /// <summary>
    /// Does nothing before InitButton, because the handler's event can arrive earlier than that.
    /// </summary>
    public void SetTimer() => _countdown?.Follow();

    /// <summary>
    /// The timer belongs to the handler's boost and can outlive the button, so the countdown must
    /// let go of it.
    /// </summary>
    protected override void OnDestroyed() => _countdown?.Stop();
}

public sealed class WinFrenzoSideButton() : FrenzoSideButton(FrenzoType.WinFrenzo)
{
    /// <summary>
    /// The event also comes when the boost is deactivated. Its guid is already cleared then, so
    /// Follow only detaches from the old timer.
    /// </summary>
    protected override void OnEnabled() => WinFrenzoHandler.UpdateDataEvent += SetTimer;

    protected override void OnDisabled() => WinFrenzoHandler.UpdateDataEvent -= SetTimer;
}

public sealed class BuildFrenzoSideButton() : FrenzoSideButton(FrenzoType.BuildFrenzo)
{
    protected override void OnEnabled() => BuildFrenzoHandler.OnBuildFrenzoActivatedEvent += SetTimer;

    protected override void OnDisabled() => BuildFrenzoHandler.OnBuildFrenzoActivatedEvent -= SetTimer;
}

public sealed class CoinFrenzoSideButton() : FrenzoSideButton(FrenzoType.CoinsFrenzo)
{
    const string INCOMING_EFFECT = "Incoming";

    Animator _coinFrenzoAnimator = null!;

    public void PlayIncomingAnimation() => _coinFrenzoAnimator.SetTrigger(INCOMING_EFFECT);

    protected override void OnEnabled()
    {
        CoinFrenzoHandler.CollectCoinFromBoardEvent += PlayIncomingAnimation;
        CoinFrenzoHandler.UpdateCoinFrenzoData += SetTimer;
    }

    protected override void OnDisabled()
    {
        CoinFrenzoHandler.CollectCoinFromBoardEvent -= PlayIncomingAnimation;
        CoinFrenzoHandler.UpdateCoinFrenzoData -= SetTimer;
    }
}
