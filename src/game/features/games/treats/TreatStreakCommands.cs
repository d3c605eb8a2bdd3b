using Feature.Games;
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.TreatStreak;

/// <summary>Unless a button asks for it, it fails quietly while no treat waits.</summary>
public sealed class ShowTreatStreakPopupCommand()
    : GetPopupWithDataCommand<TreatStreakData>(PopupsNames.TREAT_STREAK_POPUP, AssetBundleType.Treat_Streak)
{
    bool _isOpenFromButton;

    protected override bool IsDue => DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.TreatStreak)
        && (_isOpenFromButton || TreatStreakService.Instance.IsAvailableToCollect());

    public GetPopupCommand WithOpenFromButton(bool isFromButton) => With(() => _isOpenFromButton = isFromButton);

    protected override void RequestData(Action<TreatStreakData> onReceived, Action onFailed) =>
        TreatStreakService.Instance.GetRetentionData(onReceived, onFailed);
}

public sealed class CollectTreatStreakCommand : HttpCommand
{
    const string _commandName = nameof(CollectTreatStreakCommand);

    Action<List<Message>>? _onResponseCallback;

    public CollectTreatStreakCommand WithResponseCallback(Action<List<Message>>? callback)
    {
        _onResponseCallback = callback;
        return this;
    }

    // A second collect must not join one that is under way, or both would apply its prize.
    protected override void InternalExecute() => HttpProvider
        .PostData<CollectResponse>(HttpAPICommands.COLLECT_REWARDS, new EmptyRequest(), HttpRequestType.Cached, canBeSendTwice: true)
        .Send(
            $"{_commandName}: There was an error in the collect request, error -> ",
            $"{_commandName}: There was an error in the collect response, error -> ",
            OnResponse,
            HandleFailedResponse);

    void OnResponse(CollectResponse answer)
    {
        if (!answer.isSuccess)
        {
            Fail("Unable to collect the treat streak prizes!");
            return;
        }

        TreatStreakService.Instance.UpdateTreatStreakDate(answer.retentionEndDate);
        if (answer.readMessagesResultDailyReward is { Count: > 0 } prizes)
            _onResponseCallback?.Invoke(prizes);
        else
            Fail("The list of readMessagesResultDailyReward is NULL or empty, you must configure a correct prize in the daily prize!");
    }

    void Fail(string reason)
    {
        VexoLog.LogError($"{_commandName}: {reason}");
        HandleFailedResponse();
    }
}
