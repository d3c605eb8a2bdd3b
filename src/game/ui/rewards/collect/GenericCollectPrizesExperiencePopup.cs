/*
 * Chooses between three layouts by the type of the popup data: mission bar prizes, generic prizes
 * or a chest. InitPopup fills the layout and, for prizes without a chest, picks the animator
 * trigger that ShowPopup uses, so it has to run first. Prizes without a chest are collected here,
 * when the popup is closed or destroyed. A chest collects its own prizes through ChestObject, and
 * this class only keeps its messages to pass them on when the popup is destroyed. Both ways end in
 * Leave.
 */
using Feature.FTUE;
using Feature.GameplayMissionsBar;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using static Vexo.App.AppDesignDataObjects;

namespace Vexo.UI;

/// <summary>
/// Shows prizes, or a chest with prizes. Each prize is sent to its counter once: when the player collects it, or at the latest when the
/// popup ends.
/// </summary>
public sealed class GenericCollectPrizesExperiencePopup : PopupBase
{
    const string _className = nameof(GenericCollectPrizesExperiencePopup);
    const string IntroState = "GenericRewardsCollectingExperience_Intro";
    const string GiftState = "Gift";
    const string MissionState = "Mission";
    const string HeadlineTags = "<wiggle><swing><incr><bounce>";

    Label _headlineText = null!;
    Label _subHeadlineText = null!;
    Transform _rewardsContainerTransform = null!;
    Image _eventImage = null!;
    Label _prizeText = null!;
    SceneObject _listView = null!;
    ChestObject _chestObject = null!;
    /// <summary>
    /// Holds the prizes that are still to be collected. CollectRewards empties it, and it stays
    /// empty when a chest is shown.
    /// </summary>
    Message[] _rewardMessages = [];
    List<RewardContainer> _rewardsContainersList = [];
    /// <summary>
    /// Kept apart from _rewardMessages because ChestObject collects these. It stays null unless the
    /// popup data is a chest with messages.
    /// </summary>
    IEnumerable<Message>? _chestMessages;
    string _opening = START;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        FTUEClientEvents.Impression(FTUEClientEvents.COLLECT_PRIZE_CHEST);
        switch (popupData)
        {
            // This case has to come before the next one, which would also accept these messages.
            // Only the first message decides: if it is a MissionBarMessage, the whole list gets
            // the mission layout.
            case IEnumerable<Message> messages when messages.FirstOrDefault() is GameplayMissionsBarDataObjects.MissionBarMessage first:
                SetMissionBarPrize([.. messages], first);
                break;
            case IEnumerable<Message> messages when messages.Any():
                SetGenericPrize([.. messages]);
                break;
            case IEnumerable<Message>:
                VexoLog.LogError($"{_className}: Can't open popup when rewardMessages is EMPTY!");
                DestroyPopup();
                break;
            case ChestObject.ChestData chest:
                SetChest(chest);
                break;
            default:
                VexoLog.LogError($"{_className}: Error showing popup!");
                DestroyPopup();
                break;
        }
    }

    /// <summary>
    /// A trigger name given by the caller wins over the one chosen in InitPopup.
    /// </summary>
    public override void ShowPopup(string triggerName = "") => base.ShowPopup(triggerName.Length > 0 ? triggerName : _opening);

    /// <summary>During the intro, this only skips the intro.</summary>
    public override void ClosePopup()
    {
        // A tap in one of these three states only sets the skip trigger and collects nothing, so
        // the player needs a second tap, after the intro, to collect.
        if (_popupAnimator is { StateName: IntroState or GiftState or MissionState })
        {
            _popupAnimator.SetTrigger(ChestObject.SKIP);
            return;
        }

        // Collecting comes first, so that the prizes have the two seconds of FlightSeconds before
        // Leave closes the popup. The close button is locked meanwhile, so that another tap can't
        // schedule a second Leave.
        CollectRewards();
        ToggleCloseButtonInteraction(false);
        _popupAnimator?.SetTrigger(ChestObject.COLLECT);
        Jobs.After(ChestObject.FlightSeconds, Leave, Object);
    }

    public override void DestroyPopup()
    {
        // Covers a popup that ends before the player has collected. After a normal close
        // _rewardMessages is already empty, so no prize is sent twice.
        CollectRewards();
        PrizeMessageService.Instance.CollectUnhandled(_chestMessages);
        base.DestroyPopup();
    }

    /// <summary>
    /// Returns false only if the design is there but lacks one of the two texts. TextFor reports a
    /// missing source or design with an empty text, not with null, and so these count as having
    /// words.
    /// </summary>
    public static bool HasWordsFor(string? source) =>
        TextFor(source, design => design.HeaderByCouponSource) != null && TextFor(source, design => design.SubHeaderByCouponSource) != null;

    /// <summary>
    /// A source without a configured text becomes the headline itself. It can't be null at that
    /// point, because TextFor answers a null source with an empty text.
    /// </summary>
    static string SetHeaderByCouponSource(string? source) => TextFor(source, design => design.HeaderByCouponSource) ?? source!;

    static string SetSubHeaderByCouponSource(string? source) =>
        TextFor(source, design => design.SubHeaderByCouponSource) ?? $"couponSource of '{source}' is not configured!";

    /// <summary>
    /// Returns null if the settings from the server have no text for this source, and an empty text if the source or the settings are
    /// missing.
    /// </summary>
    static string? TextFor(string? source, Func<GenericCollectPrizesExperiencePopupDesign, DictionaryClass[]> texts)
    {
        // The source is checked before the design, so at most one error is logged. The lookup
        // ignores case and takes the first matching pair.
        if (string.IsNullOrEmpty(source))
            VexoLog.LogError($"{_className}: Missing message couponSource!");
        else if (GameManager.GetGenericCollectPrizesExperiencePopupDesign() is not { } design)
            VexoLog.LogError($"{_className}: Missing popup design object! showing popup!");
        else
            return Array.Find(texts(design), pair => pair.Key.Equals(source, StringComparison.InvariantCultureIgnoreCase))?.Value;
        return "";
    }

    void SetMissionBarPrize(Message[] messages, GameplayMissionsBarDataObjects.MissionBarMessage first)
    {
        _rewardMessages = messages;
        _eventImage.Reveal(GameplayMissionsBarService.Instance.GetBarBackgroundSprite());
        _headlineText.Text = HeadlineTags + SetHeaderByCouponSource(first.couponSource);
        // If any link of this chain is missing, the symbol is null and the text is set without
        // stopping the popup's setup here.
        var symbol = IconsManager.GetMissionIconObject(first.colorId)?.Get<Image>()?.Sprite;
        Utils.AddSpriteAtTextEnd($"Match {first.taskAmount:N0}", symbol, _prizeText, imageSize: 170, fontSize: 78);
        _rewardsContainersList = RewardContainer.ShowAll(messages, _rewardsContainerTransform);
        _opening = "StartWithChallenges";
        CloseByItself();
    }

    void SetGenericPrize(Message[] messages)
    {
        _rewardMessages = messages;
        _headlineText.Text = HeadlineTags + SetHeaderByCouponSource(messages[0].couponSource);
        _subHeadlineText.Text = SetSubHeaderByCouponSource(messages[0].couponSource);
        _rewardsContainersList = RewardContainer.ShowAll(messages, _rewardsContainerTransform);
        // The first message stands for the whole list: its source gives both texts, and a clawId
        // other than 0 selects the opening with the gift.
        _opening = messages[0].clawId != 0 ? "StartWithGift" : "StartWithoutChest";
    }

    // Only the chest's own button collects its prizes, so a tap on the background does nothing.
    void SetChest(ChestObject.ChestData chest)
    {
        _chestMessages = chest.rewardMessages;
        _listView.SetActive(false);
        _backgroundButton?.Interactable = false;
        _chestObject.Object.SetActive(true);
        _chestObject.InitChestPopup(chest, _popupAnimator);
        _chestObject.SetOnClosePopupCallback(Leave);
    }

    void CollectRewards()
    {
        // The field is emptied before the messages are passed on, so a later call, such as the one
        // in DestroyPopup, finds nothing left to send.
        var messages = _rewardMessages;
        _rewardMessages = [];
        RewardContainer.CollectAll(messages, _rewardsContainersList);
    }

    void Leave()
    {
        FTUEClientEvents.Click(FTUEClientEvents.COLLECT_PRIZE_CHEST, FTUEClientEvents.FORWARD);
        ClosePopup(IntroState);
    }
}
