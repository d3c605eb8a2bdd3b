/*
 * Switches between a single prize and a chest according to the number of prizes. The bar and the
 * popup's milestones both fill it through SetPrizeIcon.
 */
using Vexo.Assets;
using Vexo.Services;
using Vexo.UI;

namespace Feature.GameplayMissionsBar;

/// <summary>Shows a single prize with its icon and amount, and several prizes as a chest with a tooltip that lists them.</summary>
public sealed class GameplayMissionsBarPrizeContainer : Component
{
    SceneObject _singleRewardContainer = null!;
    Image _singleRewardIcon = null!;
    Label _singleRewardAmountText = null!;
    SceneObject _bundleRewardsContainer = null!;
    Image _chestDynamicIcon = null!;
    ChestRewardTooltip _chestRewardTooltip = null!;
    VexoButton _tooltipButton = null!;

    public void SetPrizeIcon(List<Message>? rewards)
    {
        // Null hides both containers, exactly one prize shows the single one, and any other list
        // shows the chest. Both are set on every call, so a container can be reused when the
        // number of prizes changes.
        _singleRewardContainer.SetActive(rewards is [_]);
        _bundleRewardsContainer.SetActive(rewards is not (null or [_]));
        if (rewards is [var reward])
        {
            // A prize without text clears the label, so the amount of an earlier prize doesn't
            // remain.
            _singleRewardAmountText.Text = AvailablePrizesUtils.GetAvailablePrizeText(reward) ?? "";
            _singleRewardIcon.Sprite = AvailablePrizesUtils.GetAvailablePrizeSprite(reward);
        }
        else if (rewards != null)
        {
            _chestDynamicIcon.Sprite = IconsManager.GetChestSprite(PrizeMessageService.CardDeckType.Brown);
            // The tooltip receives the whole list, as the chest icon itself doesn't depend on the
            // prizes.
            _chestRewardTooltip.SetRewards(rewards);
            _chestRewardTooltip.SetTooltipButton(_tooltipButton);
        }
    }

    public void SetAnimationDirection(ChestRewardTooltip.AnimationDirection direction) =>
        _chestRewardTooltip.SetAnimationDirection(direction);
}
