/*
 * Shows one card pack from its data record and times the popup by the length of its animation.
 * InitPopup fills the labels, subscribes for prize messages, runs CollectClawCommand for a claw
 * pack, then schedules SendGains at half of the animation and ClosePopup at its end. DestroyPopup
 * runs SendGains once more, so gains still held in _unsentPack or _clawRewardsCollected leave
 * then. The nested record works out the amounts and starts the flights of free moves and shields,
 * while claw prizes go back through PrizeMessageService.
 */
using Feature.IdlePopup;
using Feature.Location;
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using ZMatchThree.Core;
using static Vexo.Play.MatchData;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CardPack;

/// <summary>
/// Opens a card pack that the player has won and lets its contents fly to the counters. A tap ends the animation early, and the player
/// still gets everything.
/// </summary>
public sealed class CardPackPopup : PopupBase, IPrizeMessageSubscriber
{
    const string _className = nameof(CardPackPopup);
    const string COLLECT_TRIGGER = "Collect";
    const string ENCOUNTER_TRIGGER = "Encounter";
    const string LUCKY_COLLECT_TRIGGER = "LuckyCollect";
    const float DropSoundDelay = 3.5f;
    const float TravelDelay = 2.35f;

    readonly List<Message> _clawRewardsCollected = [];
    Image _packImage = null!;
    Image _cardPackIconImage = null!;
    Label _titleText = null!;
    Dictionary<SymbolsType, string> _titles = [];
    Dictionary<string, Sprite> _largeSprites = [];
    Label _surplusText = null!;
    string _surplusSentence = "";
    Label _prizeAmountText = null!;
    Label _coinsAmountText = null!;
    Label[] _betMultiplierTexts = [];
    CardPackPopupData? _unsentPack;
    SymbolsType _packType;

    public sealed record CardPackPopupData(
        SymbolsType cardPackType, Winnings? Winnings, WinningsDelta? WinningsDelta, TableTopWins? TableTopWins,
        int ShieldsConvertedToMovesAmount = -1)
    {
        /// <summary>
        /// The default of -1 becomes 0, so sums and comparisons can use this value directly.
        /// </summary>
        public int ConvertedMoves => Math.Max(0, ShieldsConvertedToMovesAmount);

        /// <summary>
        /// A missing delta stays null through the addition, and Show then leaves the labels blank.
        /// A shield pack also counts the shields that became moves: 2 shields and 1 converted give
        /// x3. Types outside this list throw.
        /// </summary>
        public int? Amount => cardPackType switch
        {
            SymbolsType.Steal => WinningsDelta?.stealDelta,
            SymbolsType.Attack => WinningsDelta?.attackDelta,
            SymbolsType.Shield => WinningsDelta?.shieldsDelta + ConvertedMoves,
            SymbolsType.FreeMove => TableTopWins?.freeMove,
            SymbolsType.Claw => TableTopWins?.claw,
            _ => throw new ArgumentOutOfRangeException(nameof(cardPackType), cardPackType, null),
        };

        /// <summary>
        /// Lets the pack's contents fly to their counters. The totals in <see cref="DataLayer"/> already contain free moves. Shields, and
        /// the moves that replace surplus shields, are added only when they land.
        /// </summary>
        public void SendGains(Transform? source)
        {
            if (Winnings is not { } totals || TableTopWins is not { } wins)
                return;

            if (cardPackType == SymbolsType.FreeMove && wins.freeMove >= 1)
            {
                // The total goes out unchanged: 3 free moves with 13 moves in totals send a delta
                // of 3 and a total of 13.
                SendMoves(wins.freeMove, totals.moves ?? 0, totals.movesUpdateCount ?? 0);
                MoveUIView.Instance.CountFreeMoves(wins);
            }

            // Free move packs are done here, and Steal, Attack and Claw packs have nothing to fly.
            if (cardPackType != SymbolsType.Shield)
                return;

            if (ConvertedMoves > 0)
            {
                // The idle popup keeps the board waiting until the moves have landed. Without it, a player who closes the pack early could
                // be told that they have no moves.
                IdlePopupService.Instance.OpenIdlePopup();
                // Here the total must be raised first: 2 converted moves with 10 in totals send a
                // delta of 2 and a total of 12. CloseIdlePopup is passed as the landing callback
                // and undoes the call above.
                var total = ConvertedMoves + (totals.moves ?? 0);
                SendMoves(ConvertedMoves, total, wins.movesUpdateCount, IdlePopupService.Instance.CloseIdlePopup);
            }

            if (WinningsDelta is { shieldsDelta: >= 1 and var shields })
            {
                new UpdateShieldsCommand()
                    .WithFlyEffectCommand(Flight())
                    .WithDeltaShieldsAmount(shields)
                    .WithTotalShieldsAmount(shields + (totals.shields ?? 0), wins.shieldsUpdateCount)
                    .Execute();
            }

            PlayFlyEffectCommand Flight() => new PlayFlyEffectCommand().WithSourceTransform(source);

            void SendMoves(int delta, int total, int updateCount, Action? landed = null) => new UpdateMovesCommand()
                .WithFlyEffectCommand(Flight())
                .WithMovesDeltaAmount(delta)
                .WithMovesAmount(total, updateCount)
                .WithReachTargetCallback(landed)
                .Execute();
        }
    }

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (popupData is not CardPackPopupData pack)
        {
            VexoLog.LogError($"{_className}: Couldn't open card pack popup with data -> {popupData}");
            DestroyPopup();
            return;
        }

        (_unsentPack, _packType) = (pack, pack.cardPackType);
        // Show has to run before CollectClaw, because it hides the prize labels and sets the icon
        // that ShowClawPrize later changes. The subscription also comes first, so that the popup
        // is already listening when the claw's prize is announced.
        Show(pack);
        PrizeMessageService.Instance.SubscribeForMessages(this);
        if (pack is { cardPackType: SymbolsType.Claw, WinningsDelta: not null })
            CollectClaw();

        var seconds = PlayAnimation(pack.cardPackType);
        // With an animation of 4 seconds, the gains leave after 2 and the popup closes after 4. If
        // it is destroyed earlier, DestroyPopup sends them instead.
        Jobs.After(seconds / 2, SendGains, Object);
        Jobs.After(seconds, ClosePopup, Object);
        if (pack.cardPackType is SymbolsType.Steal or SymbolsType.Attack)
            Jobs.After(TravelDelay, SetSail, Object);
        else
            Jobs.After(DropSoundDelay, () => SoundManager.PlaySound("CardPackDrops"), Object);
        SoundManager.PlaySound("CardPackFlip");
    }

    public override void ClosePopup()
    {
        // Closing a Steal or Attack pack before TravelDelay has passed would otherwise skip the
        // transition.
        SetSail();
        ClosePopup("");
    }

    public override void PlayPopupSound() { }

    public override void DestroyPopup()
    {
        // Unsubscribing comes before the last SendGains, because a prize collected after it would
        // stay in the list and never be passed on.
        PrizeMessageService.Instance.Unsubscribe(this);
        SendGains();
        base.DestroyPopup();
    }

    public bool CanHandlePrize(Message message) => message.couponSource == CLAW_PRIZE;

    public void HandlePrize(Message message)
    {
        // A marked message is not collected a second time. A new one is marked, gets this popup as
        // its source and waits in the list until SendGains passes it on.
        if (message.isHandled)
            return;

        (message.isHandled, message.sourceTransform) = (true, Transform);
        _clawRewardsCollected.Add(message);
        ToggleCloseButtonInteraction(true);
    }

    // Only a raid ends the transition that starts here. Without a raid, the transition would cover the game for ever.
    void SetSail()
    {
        if (MatchManager.Instance.IsRaidComing(_packType))
            ExperiencesTransitionLoader.StartTransition();
    }

    // The player can't close the popup before the claw's prize has arrived, because the popup shows the prize.
    void CollectClaw()
    {
        ToggleCloseButtonInteraction(false);
        new CollectClawCommand()
            .WithResponseCallback(ShowClawPrize)
            .WithFailedResponseCallback(MatchManager.Instance.CollectClawLater)
            .Execute();
    }

    void Show(CardPackPopupData pack)
    {
        _titleText.Text = _titles[pack.cardPackType];
        _packImage.Sprite = _cardPackIconImage.Sprite = Enlarged(IconsManager.GetCardPackSprite(pack.cardPackType));
        _surplusText.Text = pack.ConvertedMoves > 0 ? string.Format(_surplusSentence, pack.ConvertedMoves) : "";
        _prizeAmountText.Object.SetActive(false);
        _coinsAmountText.Object.SetActive(false);
        foreach (var text in _betMultiplierTexts)
            text.Text = pack.Amount is { } amount ? $"x{amount:N0}" : "";
    }

    void ShowClawPrize(List<Message> rewards)
    {
        // The answer can arrive after the popup is gone, and it can be empty. Only the first
        // reward is shown; this method pays out nothing, since the prizes travel through
        // HandlePrize.
        if (IsDestroyed || rewards is not [var prize, ..])
            return;

        if (prize.giftType is not
            (AvailablePrizes.Coins or AvailablePrizes.ExtraMoves or AvailablePrizes.PickAxe or AvailablePrizes.Shield
            or AvailablePrizes.CardDeck))
        {
            VexoLog.LogError($"{_className}: Type of '{prize.giftType}' is not yet supported as a CardPack claw reward!");
            return;
        }

        var text = prize.giftType == AvailablePrizes.Coins ? _coinsAmountText : _prizeAmountText;
        text.Text = $"{prize.amount:N0}";
        text.Object.SetActive(true);
        _cardPackIconImage.Sprite = prize.giftType == AvailablePrizes.CardDeck
            ? IconsManager.GetAvailablePrizeSprite(prize)
            : Enlarged(IconsManager.GetCardPackSprite(prize.giftType));
    }

    // The usual icons have the size of a cell and would be blurred here.
    Sprite? Enlarged(Sprite? icon) => _largeSprites.GetValueOrDefault(icon?.Name ?? "") ?? icon;

    float PlayAnimation(SymbolsType type)
    {
        // Each trigger must belong to the clip beside it. InitPopup takes its times from the
        // clip's length, so a wrong pair would send the gains and close the popup at the wrong
        // moment.
        var (trigger, clip) = type switch
        {
            SymbolsType.Steal or SymbolsType.Attack => (ENCOUNTER_TRIGGER, CardPackConstants.VISIBLE_PACK_ENCOUNTER),
            SymbolsType.Claw => (LUCKY_COLLECT_TRIGGER, CardPackConstants.CLAW_PACK_COLLECT),
            _ => (COLLECT_TRIGGER, CardPackConstants.VISIBLE_PACK_COLLECT),
        };
        ShowPopup(trigger);
        return _popupAnimator.GetAnimationDuration(clip);
    }

    void SendGains()
    {
        // The field is emptied before the pack is sent, and the list below before its prizes are
        // passed on. This method runs at half time and again on destruction, and the second run
        // must find only what is new.
        var pack = _unsentPack;
        _unsentPack = null;
        pack?.SendGains(Transform);

        Message[] rewards = [.. _clawRewardsCollected];
        _clawRewardsCollected.Clear();
        PrizeMessageService.Instance.HandlePrizes(rewards);
    }
}
