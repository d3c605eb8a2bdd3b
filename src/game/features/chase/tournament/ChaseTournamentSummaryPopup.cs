using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>The player's rank and prizes at the end. The prizes are collected as it opens, so no way of leaving it loses them.</summary>
public sealed class ChaseTournamentSummaryPopup : PopupBase
{
    const float FadeSeconds = 0.2f;

    Label[] _rankText = [];
    Transform _prizeContainer = null!;
    Image _avatarImage = null!;
    VexoButton _collectButton = null!;

    /// <summary>Clear, above the template's own picture, until the design's has come.</summary>
    Image _backgroundImage = null!;
    Animator _prizesAnimator = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        var result = ChaseTournamentService.Data.GetFinishChaseTournamentData();
        if (ChaseTournamentService.Data.GetFinishEventDesignData()?.summaryBackgroundImageUrl is { Length: > 0 } url)
            new GetSpriteViaURLCommand(url).WithCompleteCallback(FadeIn).Execute();
        foreach (var label in _rankText)
            label.Text = $"Rank #{result?.rank ?? 0}";
        if (RewardContainer.ShowAll(result?.availablePrizesData ?? [], _prizeContainer) is [])
            _prizesAnimator.SetTrigger("NoPrizes");
        _avatarImage.ShowPlayer(result);
        new CollectChaseTournamentFinalRewardCommand().Execute();
        _collectButton.AddListener(() =>
        {
            ToggleCollectButtonInteraction(false);
            ClosePopup();
        });
    }

    public override void ClosePopup() => ClosePopup("HuntIsOverPopup_UI_Intro");

    public void ToggleCollectButtonInteraction(bool state) => _collectButton.Interactable = state;

    /// <summary>Called by the opening's clip.</summary>
    public void PlayFanfare() => SoundManager.PlaySound("LocationCompletedEffect");

    void FadeIn(Sprite? sprite)
    {
        if (sprite == null || IsDestroyed)
            return;
        _backgroundImage.Dress(sprite);
        _backgroundImage.TweenAlpha(1, FadeSeconds);
    }
}
