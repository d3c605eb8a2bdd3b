/*
 * Fetches the reward of a finished game and pays it out. RequestReward leads to
 * HandleCollectPrize, which goes straight to the summary or waits for the prize messages that
 * HandlePrize stores. HandleChestPopup opens the chest once enough have come, and the summary
 * follows it. Closing the summary pays the coins, and PayWhatIsLeft covers a popup that ends
 * earlier.
 */
using Feature.Games;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;

namespace Feature.Tumbo;

// This part of the popup shows the reward: first the chest, then the summary.
public sealed partial class DontWakeTumboPopup : IPrizeMessageSubscriber
{
    const float PushPatienceSeconds = 3;
    const float ChestSoundDelay = 0.5f;

    readonly List<Message> _chestAvailablePrizes = [];
    TumboSummeryView _summaryView = null!;
    TreasureChest _chestExperianceObject = null!;
    SceneObject _tumboChest = null!;
    CollectRewardData? _reward;
    /// <summary>
    /// Null until the reward is answered. While it is scheduled, the chest may still open.
    /// </summary>
    JobHandle? _waitForPrizes;
    bool _areCoinsPaid;

    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.TUMBO_CHEST;

    public void HandlePrize(Message message)
    {
        // A message can come before the answer. It is then only stored, and HandleCollectPrize
        // checks the count again.
        _chestAvailablePrizes.Add(message);
        HandleChestPopup();
    }

    void RequestReward() => TumboService.Instance.CollectTumboReward(HandleCollectPrize, onFailed: () =>
    {
        // The reward is requested again when the popup is next opened, unless the player has already got it.
        CatchUp.Begin();
        if (!IsDestroyed)
            ClosePopup();
    });

    void HandleCollectPrize(CollectRewardData reward)
    {
        _reward = reward;
        if (reward.vexoCoinsResult is { } coins)
            GainsUnderWay.Await(PrizeMessageService.AvailablePrizes.Coins, coins.vexoCoinsUpdateCount ?? 0, coins.vexoCoinsDelta);
        if (IsDestroyed)
        {
            // When the popup was destroyed, _reward was still null and PayCoins did nothing, so
            // the late answer is paid here.
            PayWhatIsLeft();
        }
        else if (reward.readMessagesResult.Count == 0)
        {
            OpenSummaryPopup();
        }
        else
        {
            // If some prizes don't arrive within 3 seconds, the summary opens without the chest.
            _waitForPrizes = Jobs.After(PushPatienceSeconds, OpenSummaryPopup, Object);
            HandleChestPopup();
        }
    }

    // Opens the chest when the server has answered the request for the reward, and all prizes that the answer lists have arrived.
    void HandleChestPopup()
    {
        // With three prizes listed, the second message still returns here and the third opens the
        // chest.
        if (_waitForPrizes is not { IsScheduled: true } || _chestAvailablePrizes.Count < _reward!.readMessagesResult.Count)
            return;

        // Otherwise the summary would also open by itself while the chest is on show.
        _waitForPrizes.Kill();
        _tumboChest.SetActive(false);
        Jobs.After(ChestSoundDelay, () => SoundManager.PlaySound("TumboChestShowPrizes"), Object);
        var chest = new ChestObject.ChestData(PrizeMessageService.CardDeckType.Brown, _chestAvailablePrizes);
        _chestExperianceObject.OpenOver(this, chest, OpenSummaryPopup);
    }

    void OpenSummaryPopup()
    {
        if (_reward!.vexoCoinsResult is not { } coins)
        {
            VexoLog.LogError("DontWakeTumboPopup: vexoCoinsResult is null!");
            DestroyPopup();
            return;
        }

        _popupAnimator!.SetTrigger("Summary");
        _summaryView.SetSummaryView(_reward, coins, onClose: () =>
        {
            // This payment sets _areCoinsPaid, so the one in DestroyPopup does nothing and the
            // coins fly from the popup only once.
            PayCoins(new PlayFlyEffectCommand().WithSourceTransform(Transform));
            _summaryView.ToggleCloseButtonInteraction(false);
            ClosePopup();
        });
        _summaryView.ToggleSummaryView(true);
    }

    void PayWhatIsLeft()
    {
        PrizeMessageService.Instance.CollectUnhandled(_chestAvailablePrizes);
        PayCoins(new PlayFlyEffectCommand());
    }

    void PayCoins(PlayFlyEffectCommand flight)
    {
        if (_areCoinsPaid || _reward?.vexoCoinsResult is not { vexoCoins: { } total } coins)
            return;

        _areCoinsPaid = true;
        if (_reward.numberOfAvailableBuildingToBuild is { } buildable)
            DataLayer.Instance.UpdateAvailableBuilding(buildable);
        new UpdateCoinsCommand()
            .WithDeltaVexoCoins(coins.vexoCoinsDelta)
            .WithTotalVexoCoins(total, coins.vexoCoinsUpdateCount ?? 0)
            .WithFlyEffectCommand(flight)
            .Execute();
    }
}
