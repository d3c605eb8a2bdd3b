using Vexo.App;

namespace Vexo.Play;

/// <summary>The ribbon that announces a new bet and leaves by itself.</summary>
public sealed class BetChangeIndicator : Component
{
    Animator _animator = null!;
    Label _betAmount = null!;
    Image _betImage = null!;

    /// <summary>The pending close, and after it the removal: a new bet calls a leaving ribbon back.</summary>
    JobHandle? _betIndicatorJob;

    public void OpenBetIndicator() => UpdateBet("Start");

    public void UpdateBetAmount() => UpdateBet("Update");

    public void CloseBetIndicator()
    {
        _animator.SetTrigger("End");
        ResetJob(_animator.GetAnimationDuration("AllWinsBetRibbon_Outro"), Object.Destroy);
    }

    void UpdateBet(string trigger)
    {
        _animator.SetTrigger(trigger);
        var bet = DataLayer.Instance.CurrentMovesBet;
        var options = DataLayer.Instance.MoveOptions ?? [];
        _betAmount.Text = $"X{bet}";
        _betImage.Sprite = BetChangeButton.GetBetSprite(bet, Array.IndexOf(options, bet), options);
        ResetJob(GameManager.GetBoardSettingDesign().updateBetIndicatorDuration, CloseBetIndicator);
    }

    void ResetJob(float seconds, Action next)
    {
        _betIndicatorJob?.Kill();
        _betIndicatorJob = Jobs.After(seconds, next, Object);
    }
}
