/*
 * Holds the two requests behind the treat popup: one fetches the streak data and opens the popup,
 * the other collects today's treat. Both go through TreatStreakService, which keeps the next
 * collect date up to date.
 */
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.TreatStreak;

/// <summary>
/// Opens the popup of the treat streak. Unless the player has tapped its button, it opens only while a treat can be collected.
/// </summary>
public sealed class ShowTreatStreakPopupCommand()
    : GetPopupWithDataCommand<TreatStreakData>(PopupsNames.TREAT_STREAK_POPUP, AssetBundleType.Treat_Streak)
{
    bool _isOpenFromButton;

    /// <summary>
    /// The level requirement holds for a tap too; the tap only skips the check for a collectable
    /// treat.
    /// </summary>
    protected override bool IsDue => DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.TreatStreak)
        && (_isOpenFromButton || TreatStreakService.Instance.IsAvailableToCollect());

    public GetPopupCommand WithOpenFromButton(bool isFromButton) => this.With(() => _isOpenFromButton = isFromButton);

    protected override void RequestData(Action<TreatStreakData> onReceived, Action onFailed) =>
        TreatStreakService.Instance.GetRetentionData(onReceived, onFailed);
}

public sealed class CollectTreatStreakCommand() : SessionCommand<CollectResponse>(
    nameof(CollectTreatStreakCommand), HttpAPICommands.COLLECT_REWARDS, new EmptyRequest(), HttpRequestType.Cached)
{
    public override string FailureText => "There was an error in the collect request, error -> ";
    public override string RefusalText => "There was an error in the collect response, error -> ";

    public override bool TellsRefusal => true;

    /// <summary>
    /// Only an answer with at least one daily prize reaches the base class. The popup's response
    /// callback relies on this, as it uses the prize list without a null check.
    /// </summary>
    protected override void OnResponse(CollectResponse answer)
    {
        if (!answer.isSuccess)
        {
            Fail("Unable to collect the treat streak prizes!");
            return;
        }

        // Runs before the prize list is checked, so the new date is kept even if the list turns
        // out empty and the command fails.
        TreatStreakService.Instance.UpdateTreatStreakDate(answer.retentionEndDate);
        if (answer.readMessagesResultDailyReward is { Count: > 0 })
            base.OnResponse(answer);
        else
            Fail("The list of readMessagesResultDailyReward is NULL or empty, you must configure a correct prize in the daily prize!");
    }

    void Fail(string reason)
    {
        VexoLog.LogError($"{Sender}: {reason}");
        HandleFailedResponse();
    }
}
