using Vexo.Assets;
using Vexo.UI;

namespace Feature.DigMiniGame;

/// <summary>
/// One chest in the row at the top of the dig game, with a bar that leads to the next chest. Only the chest of the current stage can be
/// tapped to see what it holds.
/// </summary>
public sealed class ChestReward : Component
{
    Animator _animator = null!;
    VexoButton _toolTipButton = null!;
    ChestRewardTooltip _tooltip = null!;
    Image _chestImage = null!;
    SceneObject _progressBar = null!;

    public void InitReward(AvailablePrizeByStage data)
    {
        _progressBar.SetActive(!data.isLastChest);
        _chestImage.Sprite = IconsManager.GetChestSprite(data.chestRarity);
        _animator.SetTrigger(data.isStagePrizeCollected ? "Collected" : data.isCurrentStage ? "Ready" : "Locked");
        _toolTipButton.Interactable = data.isCurrentStage;
        if (!data.isCurrentStage)
            return;

        _tooltip.SetRewards(data.availablePrizeData);
        _tooltip.SetAnimationDirection(ChestRewardTooltip.AnimationDirection.Bottom);
        _tooltip.SetTooltipButton(_toolTipButton);
    }
}
