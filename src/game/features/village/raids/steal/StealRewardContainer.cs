/*
 * Shows one reward of the beach steal: SetReward prepares the text, picture, effects and sound,
 * then starts the reveal animation. The sound is only stored there, because the clip itself
 * decides when it is heard by calling PlayFindSound.
 */
using Vexo;
using Vexo.App;
using Vexo.Assets;

namespace Feature.Location;

/// <summary>A hiding place on the beach, which the player can open.</summary>
public sealed class StealRewardContainer : StealButton
{
    const string REVEAL_TRIGGER = "Reveal";
    const string MARKER_TRIGGER = "Marker";
    const string ClickSound = "StealTargetClickedEffect";

    Label _rewardText = null!;
    Image _rewardImage = null!;
    SceneObject _coinBurst = null!;
    SceneObject _bestRewardShine = null!;
    string _findSound = "";

    public override void SetReward(StealTarget target)
    {
        _rewardText.Text = target.totalWin.ToShortAmount();
        _rewardImage.Sprite = IconsManager.GetCoinsSprite(target.isMaxReward ? 3 : 0);
        _rewardImage.Object.SetActive(target.totalWin != 0);
        _coinBurst.SetActive(target.totalWin != 0);
        _bestRewardShine.SetActive(target.isMaxReward);
        // Zero is tested first, so an empty place sounds empty even if it is marked as best, as
        // happens when all rewards are 0. The sound must be set before the trigger starts the clip
        // that plays it.
        _findSound = target.totalWin == 0 ? "StealFindNothing" : target.isMaxReward ? "StealFindBest" : "StealFindCoins";
        _animator.SetTrigger(REVEAL_TRIGGER);
    }

    public override float GetRevealAnimationLength() => _animator.GetAnimationDuration(LocationConstants.REVEAL_STEAL_1);

    /// <summary>Called by the animation clip when the hiding place bursts open.</summary>
    public void PlayFindSound() => SoundManager.PlaySound(_findSound);

    public void PlayMarkerAnimation() => _animator.SetTrigger(MARKER_TRIGGER);

    protected override void OnStart() => _button.OverrideClickSound(ClickSound);
}
