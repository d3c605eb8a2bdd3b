using Vexo.App;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.UI;

/// <summary>A chest with its prizes and its collect button, for any popup that hosts one.</summary>
public sealed class ChestObject : Component
{
    internal const string SKIP = "Skip";
    internal const string COLLECT = "Collect";

    /// <summary>The time that the prizes get to fly before their popup closes.</summary>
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

    /// <param name="animator">The host popup's, which plays the chest's opening.</param>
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

    /// <summary>Also called by the intro's clip, when the lid springs open.</summary>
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
