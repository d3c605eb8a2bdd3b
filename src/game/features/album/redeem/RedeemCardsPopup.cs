/*
 * Sends one request to convert the duplicates, then plays the answer back round by round. The
 * prizes don't come with that answer: they arrive as messages through HandlePrize and gather in
 * _redeemPrizes until the bar has been filled. OpenPrizes then hands them to the prize popup,
 * called by a delayed job or earlier by a tap through ClosePopup. Prizes that are still in the
 * list when the popup is destroyed go back to PrizeMessageService.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.App.HttpAPICommands;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.CollectionsAlbum;

public sealed class ShowRedeemCardsPopupCommand(RedeemData redeem)
    : GetPopupCommand(PopupsNames.REDEEM_CARDS_POPUP, AssetBundleType.Redeem_Popup)
{
    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithData(redeem);
}

/// <summary>
/// Turns all duplicate cards into stars, fills a bar with the stars round by round, and then shows the prizes of the completed rounds.
/// </summary>
public sealed class RedeemCardsPopup : PopupBase, IPrizeMessageSubscriber
{
    const string _className = nameof(RedeemCardsPopup);
    const string REDEEM = "Redeem";
    const float PrizesDelay = 3;

    readonly List<Message> _redeemPrizes = [];
    /// <summary>
    /// The session in which the popup was created. DestroyPopup checks it, so that prizes aren't
    /// passed on after that session has ended.
    /// </summary>
    readonly LoginSession _session = LoginSession.Current;
    VexoButton _activeButton = null!;
    SceneObject _disableButton = null!;
    Label _starsToRedeemText = null!;
    Label _descriptionText = null!;
    RedeemScrollBarFill _redeemScrollBarFill = null!;
    RewardContainer _prize = null!;
    SceneObject _chestObject = null!;
    /// <summary>
    /// The stars left after the rounds filled so far. The label may lag behind while it is counting
    /// down.
    /// </summary>
    int _currentStarsAmount;
    Tween? _countDown;
    JobHandle? _openingPrizes;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        var redeem = (RedeemData)popupData!;
        PrizeMessageService.Instance.SubscribeForMessages(this);
        _activeButton.AddListener(OnPressRedeemButton);
        _redeemScrollBarFill.SetBar(redeem.redeemLocationOnBar);
        _redeemScrollBarFill.SetFillText($"{redeem.numberOfStarsInRound} / {redeem.numberOfStarsToCompleteRound}");
        _currentStarsAmount = redeem.numberOfStarsToRedeem;
        _starsToRedeemText.Text = $"{_currentStarsAmount}";
        if (GameManager.GetCollectionsAlbumDesign()?.redeemText is { Length: > 0 } text)
            _descriptionText.Text = text;
        ToggleRedeemButton(redeem.CanRedeem());
        SetPrizes(redeem.availablePrizesData);
    }

    /// <summary>If prizes are about to be shown, this shows them at once. Otherwise it only closes the popup.</summary>
    public override void ClosePopup()
    {
        // OpenPrizes calls this method again after emptying the list, and that second call takes
        // the other branch.
        if (_redeemPrizes.Count > 0 && _openingPrizes is { IsScheduled: true })
            OpenPrizes();
        else
            ClosePopup("RedeemCardsPopup_Outro");
    }

    public override void DestroyPopup()
    {
        PrizeMessageService.Instance.Unsubscribe(this);
        base.DestroyPopup();
        // The list is empty if OpenPrizes has handed the prizes over. Otherwise, for example when
        // the popup closes after a failed request, this is how they still reach the player.
        if (!_session.IsOver)
            PrizeMessageService.Instance.CollectUnhandled(_redeemPrizes);
    }

    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.REDEEM_STAMPS;

    public void HandlePrize(Message message) => _redeemPrizes.Add(message);

    void ToggleRedeemButton(bool state)
    {
        _activeButton.Object.SetActive(state);
        _disableButton.SetActive(!state);
    }

    void SetPrizes(List<Message>? prizes)
    {
        // With a null or empty list, the prize shown before stays in place.
        if (prizes is not [var first, ..])
        {
            VexoLog.LogError($"{_className}: There are no prizes on the redeem popup!");
            return;
        }

        // A single prize is shown as itself. Several are represented by the chest, and the prize
        // container then gets null.
        _prize.SetPrize(prizes.Count == 1 ? first : null);
        _chestObject.SetActive(prizes.Count > 1);
    }

    void OnPressRedeemButton()
    {
        ToggleRedeemButton(false);
        // The popup can't be closed with its button while the request runs and the bar fills. The
        // button is released when the filling ends; after a failure the popup closes itself
        // instead.
        ToggleCloseButtonInteraction(false);
        new SessionCommand<ConvertResponseData>(_className, CONVERT_ALL_DUPLICATE_STAMPS_TO_POINTS, type: HttpRequestType.Cached)
        {
            FailureText = "There was an error from the server, error => ",
            RefusalText = "There was an error in the response, error => ",
            TellsRefusal = true,
        }
            .WithResponseCallback(OnConvertStamps)
            .WithFailedResponseCallback(() => OnConvertStamps(null))
            .Execute();
    }

    void OnConvertStamps(ConvertResponseData? answer)
    {
        // The answer can arrive after the popup is gone, when there is nothing left to update.
        if (IsDestroyed)
            return;

        // A failure comes here as null and has already been reported by the command, so only an
        // answer without rounds is logged below. Both close the popup.
        if (answer?.completedRoundsArrayForUI is { Count: > 0 } rounds)
        {
            UpdateBar(rounds);
            return;
        }

        if (answer != null)
            VexoLog.LogError($"{_className}: Missing 'completedRoundsArrayForUI' in the response!");
        ClosePopup();
    }

    void UpdateBar(List<RedeemRound> rounds)
    {
        // Counts the finished stages. The callback's own argument is ignored, so the bar must
        // report one stage per round, in the order of the list.
        var next = 0;
        var isPrizeDue = rounds.Exists(IsFull);
        _redeemScrollBarFill
            .WithRounds(rounds.ConvertAll(round => new BarRound
            {
                startLocation = round.numberOfStarsUserStartedTheRound,
                finishLocation = round.numberOfStarsUserFinishedTheRedeem,
                maxRoundAmount = round.numberOfStarsToCompleteTheRound,
            }))
            .WithFinishStageCallback(_ => OnRoundFilled(rounds[next++]))
            .WithFinishFillCallback(() =>
            {
                // Without a full round there is no prize to wait for, so the delay is 0.
                _openingPrizes = Jobs.After(isPrizeDue ? PrizesDelay : 0, OpenPrizes, this);
                ToggleCloseButtonInteraction(true);
            })
            .InitScrollBar();
    }

    /// <summary>
    /// The last round may end partway: 30 of 40 stars isn't full, 40 of 40 is. Only full rounds
    /// play the redeem animation and make a prize due.
    /// </summary>
    static bool IsFull(RedeemRound round) => round.numberOfStarsUserFinishedTheRedeem >= round.numberOfStarsToCompleteTheRound;

    void OnRoundFilled(RedeemRound round)
    {
        if (IsFull(round))
        {
            _popupAnimator!.SetTrigger(REDEEM);
            SoundManager.PlaySound("Praise_2");
        }

        UpdateStarsText(round);
        SetPrizes(round.availablePrizesData);
    }

    void UpdateStarsText(RedeemRound round)
    {
        var before = _currentStarsAmount;
        // Takes off the stars spent in this round. With 50 left and a round that went from 10 to
        // 30, it is 50 - 30 + 10 = 30. The result never drops below 0.
        _currentStarsAmount = Math.Max(0, before - round.numberOfStarsUserFinishedTheRedeem + round.numberOfStarsUserStartedTheRound);
        // The former countdown may still be running, and two of them would write different numbers
        // to the same label.
        _countDown?.Kill();
        _countDown = Tween.Value(before, _currentStarsAmount, 1, stars => _starsToRedeemText.Text = $"{stars}", this);
    }

    void OpenPrizes()
    {
        // After a tap the job is still scheduled and would open the prizes a second time.
        _openingPrizes!.Kill();
        // Without a group to show, the popup stays open and the list is kept. The next ClosePopup
        // finds no scheduled job and really closes.
        if (PrizeMessageService.GroupAvailablePrizes(_redeemPrizes) is not { } prizes)
            return;

        // Must come before the popup is destroyed, or DestroyPopup would hand in the same prizes
        // again.
        _redeemPrizes.Clear();
        new ShowGenericCollectPrizesExperiencePopupCommand(prizes).Execute();
        ClosePopup();
    }
}
