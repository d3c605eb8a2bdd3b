/*
 * Sends the game's requests and keeps the user data in step with the answers. GetTumboData and
 * ClickTumbo share Ask, whose answers update the availability and the next date before the
 * caller's callback runs. Such changes end in SetAvailableTimer, which announces through
 * TumboIsAvailable whether the game can be played, and starts a timer to announce it again when
 * the wait is over.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.Tumbo;

/// <summary>Sends the requests of the wake-up game, and knows whether it can be played now. The server decides every result.</summary>
public sealed class TumboService : SingletonObject<TumboService>, IPrizeMessageSubscriber
{
    const string _className = nameof(TumboService);

    TimersManager.Timer? _timer;

    public static event Action<bool>? TumboIsAvailable;

    protected override void Initialize()
    {
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SocketProvider.Listen<IsTumboAvailableResponse>(
            SocketDelegateEnum.IS_TUMBO_AVAILABLE,
            OnTumboAvailableUpdate,
            failureText: "There was an error on the socket response: ",
            refusalText: "There was an error on the response object: ");
        // New user data can bring another tumboNextDate, so the timer is set again from it.
        VexoEventSystem.DataEvents.UserDataUpdate += SetAvailableTimer;
        // The timer counts to a date from the user data. The next UserDataUpdate starts it again
        // if there is still a wait.
        VexoEventSystem.AppEvents.ForceReloginEvent += () => _timer?.CancelTimer();
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += () =>
        {
            // No callback is passed, so this request only refreshes the user data. The level check
            // avoids it while the player's level keeps the feature closed.
            if (IsTumboAvailable() && DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.Tumbo))
                GetTumboData();
        };
        TutorialService.WhenFeatureOpens(FeatureType.Tumbo, () =>
        {
            if (IsTumboAvailable())
                TutorialService.AddTutorial(TutorialService.TUMBO_TUTORIAL);
        });
    }

    /// <summary>Whether the server has switched this mini game on.</summary>
    public bool IsTumboAvailable() => GameManager.GetUserData()?.enableBySwitch is { tumbo: true };

    /// <summary>
    /// The comparison is negated because tumboNextDate can be null. A comparison with null is
    /// false, so a missing date counts as no wait, whereas writing it as "next date &lt;= now"
    /// would make the game unplayable then.
    /// </summary>
    public bool CanPlayNow() => GameManager.GetUserData() is { isTumboAvailable: true } user && !(user.tumboNextDate > Clock.UtcNow);

    public void GetTumboData(Action<TumboData>? onReceived = null, Action? onFailed = null) =>
        Ask(HttpAPICommands.GET_TUMBO, new EmptyRequest(), onReceived, onFailed);

    public void ClickTumbo(int light, Action<TumboData> onReceived, Action onFailed) =>
        Ask(HttpAPICommands.CLICK_TUMBO, new TumboClickRequest { clickIndex = light }, onReceived, onFailed);

    public void CollectTumboReward(Action<CollectRewardData> callback, Action onFailed) =>
        new SessionCommand<CollectRewardData>(_className, HttpAPICommands.COLLECT_TUMBO_REWARDS, new EmptyRequest(), HttpRequestType.Cached)
        {
            FailureText = "There was an error while collecting tumbo reward, error: ",
            RefusalText = "There was an error in the collect reward http, error: ",
            TellsRefusal = true,
        }
            .WithResponseCallback(reward =>
            {
                // The date is set before the callback, so the badge already shows the new wait
                // when the popup goes on to the reward. A null date means no wait.
                SetNextDate(reward.nextDate);
                callback(reward);
            })
            .WithFailedResponseCallback(onFailed)
            .Execute();

    /// <summary>
    /// While the popup of the wake-up game is open, the popup handles the chest's prizes itself. This service handles prizes that arrive
    /// after the popup has closed.
    /// </summary>
    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.TUMBO_CHEST;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.CollectUnhandled([message]);

    /// <summary>
    /// OnReceivedTumboResponse comes first in the combined delegate, so the user data is current
    /// when the caller's callback runs. A null onReceived leaves just that first step and marks the
    /// request as not awaited.
    /// </summary>
    void Ask(string path, ConvertableObject request, Action<TumboData>? onReceived, Action? onFailed) =>
        new SessionCommand<TumboData>(_className, path, request, HttpRequestType.Cached)
        {
            FailureText = "There was an http error ",
            RefusalText = "There was an error with the response ",
            IsAwaited = onReceived != null,
        }
            .WithResponseCallback(OnReceivedTumboResponse + onReceived)
            .WithFailedResponseCallback(onFailed)
            .Execute();

    void OnReceivedTumboResponse(TumboData data)
    {
        DataLayer.Instance.UpdateTumboAvailable(data.GetGameState() != TumboGameState.Locked);
        // A playable game has no wait, so the server's date is dropped. If it were kept and lay in
        // the future, CanPlayNow would return false.
        SetNextDate(data.GetGameState() == TumboGameState.Playable ? null : data.nextDate);
    }

    void OnTumboAvailableUpdate(IsTumboAvailableResponse push)
    {
        DataLayer.Instance.UpdateTumboAvailable(push.isTumboAvailableByNumberOfFriends);
        SetAvailableTimer();
    }

    void SetNextDate(DateTime? date)
    {
        // User data must be loaded by now, as the answer is written into it.
        GameManager.GetUserData()!.tumboNextDate = date;
        SetAvailableTimer();
    }

    void SetAvailableTimer()
    {
        // Cancelling first leaves at most one timer running, however often the date changes.
        _timer?.CancelTimer();
        // Announced before the return below, so that listeners also hear of a change that needs no
        // timer.
        Announce();
        if (GameManager.GetUserData()?.tumboNextDate is not { } next || next <= Clock.UtcNow)
            return;

        // With a next date of 10:05 at 10:00, listeners hear false now, and true at 10:05 if the
        // game is still available.
        _timer = TimersManager.Instance.StartTimer(next, $"{_className} Timer", Announce);
    }

    /// <summary>
    /// CanPlayNow is read at the moment of the call, so the timer announces the state at its end
    /// and not the one at its start.
    /// </summary>
    void Announce() => Guarded.Each(TumboIsAvailable, CanPlayNow());
}

/// <summary>
/// The popup needs a TumboData when it is set up, so the data is requested first and passed on to
/// it.
/// </summary>
public sealed class ShowTumboPopupCommand() : GetPopupWithDataCommand<TumboData>(PopupsNames.DONT_WAKE_TUMBO_POPUP, AssetBundleType.Tumbo)
{
    protected override void RequestData(Action<TumboData> onReceived, Action onFailed) =>
        TumboService.Instance.GetTumboData(onReceived, onFailed);
}
