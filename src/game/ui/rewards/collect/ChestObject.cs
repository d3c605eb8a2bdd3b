using Vexo.App;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.UI;

/// <summary>The part of a popup that shows a chest, its prizes and the collect button.</summary>
public sealed class ChestObject : Component
{
    internal const string SKIP = "Skip";
    internal const string COLLECT = "Collect";

    /// <summary>How long the popup stays open after a tap on the collect button, so that the prizes can fly to their counters.</summary>
    internal const float FlightSeconds = 2;

    const string IntroState = "ChestOpeningExperience_Intro";
    const float DropSoundDelay = 0.9f;

    Transform _rewardsContainerTransform = null!;
    VexoButton? _collectButton;
    EditorChestComposition? _editorChestComposition;
    Message[] _handledRewardMessages = [];
    List<RewardContainer> _rewardsContainersList = [];
    Animator? _animator;
    Action? _closePopupCallback;

    public sealed record ChestData(CardDeckType chestRarity, IEnumerable<Message>? rewardMessages = null);

    /// <param name="animator">The animator of the popup that contains the chest. It plays the opening of the chest.</param>
    public void InitChestPopup(ChestData chestData, Animator? animator)
    {
        try
        {
            _animator = animator;
            _collectButton?.AddListener(OnCollectClicked, resetButton: true);
            SetRewards(chestData.rewardMessages);
            _editorChestComposition?.SetChestByRarity(chestData.chestRarity);
            Jobs.After(DropSoundDelay, () => SoundManager.PlaySound("CollectionCompletedBoxDrops"), Object);
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{nameof(ChestObject)}: Exception in {nameof(InitChestPopup)}!, ex -> {exception}", exception);
        }
    }

    public void SetOnClosePopupCallback(Action callback) => _closePopupCallback = callback;

    /// <summary>Called when the player skips the intro, and by the intro's animation clip when the lid opens.</summary>
    public void PlayOpeningSound() => SoundManager.PlaySound("LocationCompletedChestOpenEffect");

    void SetRewards(IEnumerable<Message>? messages)
    {
        if (messages?.ToArray() is not { Length: > 0 } prizes)
            return;

        _rewardsContainersList = RewardContainer.ShowAll(prizes, _rewardsContainerTransform);
        if (_rewardsContainersList.Count == 0)
            HandlePrizes(prizes);
        else
            _handledRewardMessages = prizes;
    }

    void HandlePrizes(Message[] messages)
    {
        _animator?.SetTrigger(COLLECT);
        if (messages.Length == 0)
        {
            VexoLog.LogError("ChestObject: rewardMessages is empty!");
            return;
        }

        RewardContainer.CollectAll(messages, _rewardsContainersList);
        SoundManager.PlaySound("CollectChestRewardsEffect");
    }

    void OnCollectClicked()
    {
        if (_animator != null && _animator.AnimatorIsPlaying(IntroState))
        {
            PlayOpeningSound();
            _animator.SetTrigger(SKIP);
            return;
        }

        _collectButton!.Interactable = false;
        HandlePrizes(_handledRewardMessages);
        SoundManager.PlaySound("LocationCompletedCollectPrizesEnd");
        Jobs.After(FlightSeconds, () => _closePopupCallback?.Invoke(), Object);
    }
}
