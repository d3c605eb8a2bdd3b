/*
 * Leads the player through one round of party time. InitPopup shows either the gifts or the
 * cooldown screen, depending on the data it was opened with. A click on a gift sends
 * CollectPartyTimeGiftCommand, whose answer reveals the prizes, sets the cooldown screen and shows
 * the Collect button. The prize messages come separately, before or after that button is pressed;
 * _isCollected and _prizesToCollect join the two paths. Answers can arrive after the popup is
 * gone, so their handlers check IsDestroyed before they touch its objects.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using Timer = Vexo.UI.Timer;

namespace Feature.PartyTime;

/// <summary>
/// Lets the player pick one of three gifts. Then it shows what was in each of them and when the next gifts come. The server sends the prize
/// itself in a separate message.
/// </summary>
public sealed class PartyTimePopup : PopupBase, IPrizeMessageSubscriber
{
    const string _className = nameof(PartyTimePopup);
    const string COLLECT = "Collect";
    /// <summary>
    /// Indexed like _giftObjects, so both need the order from left to right.
    /// </summary>
    static readonly string[] GiftTriggers = ["Left", "Middle", "Right"];

    readonly List<Message> _prizesToCollect = [];
    List<PartyTimeGiftItem> _giftObjects = [];
    VexoButton _collectButton = null!;
    VexoButton _remindMeButton = null!;
    Timer _timer = null!;
    SceneObject _pickText = null!;
    SceneObject _nextCollectText = null!;
    Label _nextGiftText = null!;
    SceneObject _farewellText = null!;
    Label _giftNumberText = null!;
    PartyTimeGiftItem? _picked;
    bool _isCollected;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        PrizeMessageService.Instance.SubscribeForMessages(this);
        var data = (PartyTimeData)popupData!;
        _autoShowPopup = false;
        ShowPopup(data.isCollectAvailable ? START : "Cooldown");
        _collectButton.AddListener(OnClickCollectButton);
        _remindMeButton.AddListener(AskForReminders);
        UpdateRemindMeButton();
        // stageIndex counts from 0: an index of 2 with five stages shows "Gift 3 of 5".
        CountGifts(data.stageIndex + 1, data.numberOfStages);
        if (!data.isCollectAvailable)
        {
            _giftObjects.ForEach(gift => gift.ToggleGiftButtonInteraction(false));
            SetCooldownScreen(data.nextCollectDate);
            return;
        }

        foreach (var (index, gift) in _giftObjects.Index())
            gift.InitGift(index, OnClickRewardButton);
    }

    public override void ClosePopup() => ClosePopup("PartyTime_GiftRetention_Outro");

    public override void DestroyPopup()
    {
        PrizeMessageService.Instance.Unsubscribe(this);
        // If the popup closes without a press on Collect, the kept prizes are handed over here.
        PrizeMessageService.Instance.CollectUnhandled(_prizesToCollect);
        base.DestroyPopup();
    }

    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.PARTY_TIME;

    public void HandlePrize(Message message)
    {
        if (message.isHandled)
            return;

        // After Collect was pressed, a late message is collected at the picked gift at once;
        // before that, it waits for the button. _picked is set by then, because
        // OnGetCollectResponse sets it before it shows the button.
        if (_isCollected)
            PrizeMessageService.Instance.Collect(message, _picked!.PrizeIcon);
        else
            _prizesToCollect.Add(message);
    }

    void OnClickRewardButton(int index)
    {
        // Disabled before the request, so that no second gift can be picked while the answer is
        // awaited.
        _giftObjects.ForEach(gift => gift.ToggleGiftButtonInteraction(false));
        _popupAnimator!.SetTrigger(GiftTriggers[index]);
        new CollectPartyTimeGiftCommand(index)
            .WithResponseCallback(OnGetCollectResponse)
            .WithFailedResponseCallback(OnCollectFailed)
            .Execute();
    }

    // The server may have opened the gift, although its answer was lost. So the popup closes, and the player can't pick another gift.
    void OnCollectFailed()
    {
        CatchUp.Begin();
        if (!IsDestroyed)
            ClosePopup();
    }

    void OnGetCollectResponse(CollectPartyTimePrizeResponse response)
    {
        // The command has already updated the data model, so only the display is skipped.
        if (IsDestroyed)
            return;

        if (response.availablePrizeDataCollected is not [var prize, ..])
        {
            VexoLog.LogError($"{_className}: The list of collected prize is null or empty");
            return;
        }

        if (response.availablePrizeDataCollected.Count is > 1 and var count)
            VexoLog.LogError($"{_className}: Can't config multiple prizes! Current prizes count is {count}");
        _picked = _giftObjects[response.collectIndex];
        _picked.SetPrize(prize, isPicked: true);
        // Except keeps the order, so if the middle gift was picked, the left one gets list 0 and
        // the right one list 1.
        ShowMissedPrizes(_giftObjects.Except([_picked]), response.availablePrizeDataNotCollected);
        SetCooldownScreen(response.nextCollectDate);
        // The answer's stageIndex is that of the gift just collected. If it is 0, the next gift is
        // number 2.
        CountGifts(response.stageIndex + 2, response.numberOfStages);
        _collectButton.Object.SetActive(true);
    }

    static void ShowMissedPrizes(IEnumerable<PartyTimeGiftItem> gifts, List<List<Message>> prizes)
    {
        if (prizes.Count == 0)
            VexoLog.LogError($"{_className}: The uncollected messages list is null or empty.");
        foreach (var (gift, held) in gifts.Zip(prizes))
        {
            if (held.Count > 1)
                VexoLog.LogError($"{_className}: There are more than one prize on a gift");
            if (held is [var missed, ..])
                gift.SetPrize(missed, isPicked: false);
            else
                VexoLog.LogError($"{_className}: There is no collected prize that is null or empty");
        }
    }

    void OnClickCollectButton()
    {
        _isCollected = true;
        _collectButton.ToggleButtonInteraction(false);
        _popupAnimator!.SetTrigger(COLLECT);
        SoundManager.PlaySound("CollectChestRewardsEffect");
        _prizesToCollect.ForEach(prize => PrizeMessageService.Instance.Collect(prize, _picked!.PrizeIcon));
        _picked!.TakePrize();
    }

    void CountGifts(int next, int count)
    {
        // Hides the label's whole parent, not just the text, when the number of stages is 0.
        _giftNumberText.Transform.Parent!.Object.SetActive(count > 0);
        if (count == 0)
            return;

        _giftNumberText.Text = next < count ? $"Gift {next} of {count}. The last is the best!" : $"Gift {next} of {count}: the best!";
        _nextGiftText.Text = $"GIFT {next} OF {count} IN";
    }

    /// <summary>
    /// Null means that no gift follows, and shows the farewell. A comparison with null is false, so
    /// neither the countdown text nor the timer appears then. A future date starts the timer, which
    /// at its end closes the popup, whose gifts stay disabled.
    /// </summary>
    void SetCooldownScreen(DateTime? next)
    {
        _pickText.SetActive(false);
        _farewellText.SetActive(next == null);
        _nextCollectText.SetActive(next > Clock.UtcNow);
        if (next > Clock.UtcNow)
            _timer.WithTimerName("PartyTimePopup Timer").SetTimer(next.Value).WithOnTimerEndedCallback(ClosePopup);
    }

    void AskForReminders() => GameManager.Instance.StartRoutine(ShowAllowNotificationsPopupCommand.AskForNotificationRoutine(isAllowed =>
    {
        VexoLog.Log($"{_className}: Notifications permission status -> {ShowAllowNotificationsPopupCommand.GetAnswer(isAllowed)}");
        OneSignalHandler.UpdateNotificationSettings(_className);
        if (isAllowed)
            VexoSettingsMenu.OnNotificationToggleChanged(true);
        // The player may answer after the popup has closed; the settings above are updated anyway.
        if (!IsDestroyed)
            UpdateRemindMeButton();
    }));

    void UpdateRemindMeButton() => _remindMeButton.Object.SetActive(LocalPushNotificationsService.IsNotificationInactive());
}
