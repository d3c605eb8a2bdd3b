using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>
/// Shows the player's final rank and prizes. The prizes are collected after the intro, or at the latest when the popup ends.
/// </summary>
public sealed class ChaseTournamentSummaryPopup : PopupBase, IPrizeMessageSubscriber
{
    const float FadeSeconds = 0.2f;

    readonly LoginSession _session = LoginSession.Current;
    Label[] _rankText = [];
    Transform _prizeContainer = null!;
    Image _avatarImage = null!;
    VexoButton _collectButton = null!;

    /// <summary>Transparent until the tournament's own background has been downloaded. Until then, the picture behind it is seen.</summary>
    Image _backgroundImage = null!;
    Animator _prizesAnimator = null!;
    List<RewardContainer> _prizes = [];
    bool _isCollected;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        var result = ChaseTournamentService.Data.GetFinishChaseTournamentData();
        if (ChaseTournamentService.Data.GetFinishEventDesignData()?.summaryBackgroundImageUrl is { Length: > 0 } url)
            new GetSpriteViaURLCommand(url).WithCompleteCallback(FadeIn).Execute();
        foreach (var label in _rankText)
            label.Text = $"Rank #{result?.rank ?? 0}";
        _prizes = RewardContainer.ShowAll(result?.availablePrizesData ?? [], _prizeContainer);
        if (_prizes.Count == 0)
            _prizesAnimator.SetTrigger("NoPrizes");
        _avatarImage.ShowPlayer(result);

        PrizeMessageService.Instance.SubscribeForMessages(this);
        Jobs.After(_popupAnimator.GetAnimationDuration("Arrives"), CollectPrizes, Object);
        _collectButton.AddListener(() =>
        {
            ToggleCollectButtonInteraction(false);
            ClosePopup();
        });
    }

    public override void ClosePopup()
    {
        CollectPrizes();
        ClosePopup("HuntIsOverPopup_UI_Intro");
    }

    public override void DestroyPopup()
    {
        CollectPrizes();
        PrizeMessageService.Instance.Unsubscribe(this);
        base.DestroyPopup();
    }

    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CHASE_RANK;

    public void HandlePrize(Message message)
    {
        RewardContainer.CollectAll([message], _prizes);
        _prizesAnimator.SetTrigger("Collected");
    }

    public void ToggleCollectButtonInteraction(bool state) => _collectButton.Interactable = state;

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"ChaseTournamentSummaryPopup: There was an exception while initializing the chase tournament summary popup, ex -> {exception}";

    // After a relogin nothing is collected here, because the game then shows an uncollected result again, in a new popup.
    void CollectPrizes()
    {
        if (_isCollected || _session.IsOver)
            return;

        // If the server gives no answer, _isCollected becomes false again, so that the request is repeated when the popup closes.
        _isCollected = true;
        var collect = new CollectChaseTournamentFinalRewardCommand();
        collect.WithFailedResponseCallback(() => _isCollected = collect.Refusal != null).Execute();
    }

    void FadeIn(Sprite? sprite)
    {
        if (sprite == null || IsDestroyed)
            return;

        _backgroundImage.Dress(sprite);
        _backgroundImage.TweenAlpha(1, FadeSeconds);
    }
}
