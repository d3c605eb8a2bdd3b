/*
 * Runs the popup for an opened gift, from filling it with prize messages to collecting them.
 * InitPopup copies the messages and creates their containers, and with no messages it logs an
 * error and destroys the popup at once. ClosePopup and DestroyPopup both go through
 * CollectRewards, which empties the stored messages as it takes them.
 */
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>Shows a gift that opens. Its prizes are collected exactly once, no matter how the popup ends.</summary>
public sealed class GiftOpeningExperiencePopup : PopupBase
{
    const string OpeningState = "GiftOpeningExperience_Opening";
    const string SKIP = "Skip";

    Transform _rewardContainer = null!;
    Image _bigOpenGiftImage = null!;
    Image _bigCloseGiftImage = null!;
    Message[] _rewardMessages = [];
    List<RewardContainer> _rewardsContainersList = [];

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _bigOpenGiftImage.Dress(ChaseTournamentService.Data.Art.BigGiftOpen);
        _bigCloseGiftImage.Dress(ChaseTournamentService.Data.Art.BigGiftClose);
        // Popup data that is null or of another type becomes an empty array, which leads to the
        // error branch below.
        _rewardMessages = [.. popupData as IEnumerable<Message> ?? []];
        _rewardsContainersList = RewardContainer.ShowAll(_rewardMessages, _rewardContainer);
        if (_rewardMessages.Length > 0)
        {
            CloseByItself();
            return;
        }

        VexoLog.LogError("GiftOpeningExperiencePopup: Can't open popup when rewardMessages is EMPTY!");
        DestroyPopup();
    }

    /// <summary>During the opening animation, this only skips the animation, so that the player sees the prizes.</summary>
    public override void ClosePopup()
    {
        if (_popupAnimator!.AnimatorIsPlaying(OpeningState))
        {
            _popupAnimator!.SetTrigger(SKIP);
            return;
        }

        CollectRewards();
        ClosePopup("GiftOpeningExperience_Outro");
    }

    public override void DestroyPopup()
    {
        CollectRewards();
        base.DestroyPopup();
    }

    public void CollectRewards()
    {
        var messages = _rewardMessages;
        // Emptied before collecting, so when DestroyPopup follows ClosePopup, the second call
        // passes on no messages.
        _rewardMessages = [];
        RewardContainer.CollectAll(messages, _rewardsContainersList);
    }
}
