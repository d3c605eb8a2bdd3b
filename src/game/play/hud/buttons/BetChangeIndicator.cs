/*
 * Both ways to show a bet run through UpdateBet, which fires an animator trigger, fills the ribbon
 * from DataLayer and restarts the wait. When the wait ends, CloseBetIndicator plays the outro and
 * uses the same job field to destroy the object afterwards. A new bet during the outro therefore
 * also cancels the removal.
 */
using Vexo.App;

namespace Vexo.Play;

/// <summary>A ribbon that shows a new bet and closes by itself.</summary>
public sealed class BetChangeIndicator : Component
{
    Animator _animator = null!;
    Label _betAmount = null!;
    Label _costText = null!;
    Color _regularTextColor = Color.White;
    Color _winFrenzoTextColor = Color.White;
    Image _betImage = null!;

    /// <summary>Closes the ribbon after a while, and then removes it. Each new bet starts the wait again.</summary>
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
        _costText.Text = bet == 1 ? "Each swap costs 1 move" : $"Each swap costs {bet} moves";
        // The index is -1 for a bet that isn't among the options.
        var index = Array.IndexOf(options, bet);
        _betImage.Sprite = BetChangeButton.GetBetSprite(bet, index, options);
        _betAmount.Color = BetChangeButton.IsFrenzoBet(bet, index, options) ? _winFrenzoTextColor : _regularTextColor;
        ResetJob(GameManager.GetBoardSettingDesign().updateBetIndicatorDuration, CloseBetIndicator);
    }

    void ResetJob(float seconds, Action next)
    {
        // Without this, the wait of an earlier bet would close the ribbon too soon.
        _betIndicatorJob?.Kill();
        _betIndicatorJob = Jobs.After(seconds, next, Object);
    }
}
