/*
 * Checks services that many features lean on: popup flows, the session recorder, socket pushes,
 * prize handling, feature buttons and analytics. Most tests hand callbacks to a service, let them
 * write into a list or counter, and compare the result exactly, so an extra, missing or misplaced
 * call fails. Others read the game's log or the state of the service. Where a test is about
 * timing, the order of its calls is the point: subscribing before or after the login, or sending
 * before the services are ready.
 */
using Feature.FeaturesButton;
using Feature.FrenzoFeatures;
using Vexo.Analytics;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Analytics.AnalyticEvent;
using static Vexo.Services.PrizeMessageService;
using static Vexo.UI.PopupsFlowCommand;

namespace Gemtide.Play.Tests;

public sealed class SharedGroundTests
{
    [Fact]
    public void A_flow_goes_on_once_after_each_step_however_that_ends() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Sales can't be opened");
        List<string> seen = [];
        // Keeps the second step's continuation, so that the test can call it again after the flow
        // has moved on.
        Action waiting = null!;
        // A step that throws never calls its continuation, so the flow itself has to catch the
        // error and go on.
        SetStep(PopupType.Sales, (_, _) => throw new InvalidOperationException());
        SetStep(PopupType.RainbowWheel, (_, next) => (waiting = next).Invoke());
        // The last step records the trigger but doesn't call its continuation. The end callback
        // must therefore stay silent.
        SetStep(PopupType.PartyTime, (flow, _) => seen.Add($"{flow.Trigger}"));
        PopupType[] steps = [PopupType.Sales, PopupType.RainbowWheel, PopupType.PartyTime];

        new PopupsFlowCommand(steps, SaleTriggerType.OutOfCoinsPopups).WithReachedEndOfFlowCallback(() => seen.Add("end")).Execute();
        // The continuation was already used inside the step. If this second call counted, the list
        // would get another trigger or "end" after its single entry.
        waiting();

        Assert.Equal(["OutOfCoinsPopups"], seen);
    });

    [Fact]
    public void A_flow_goes_on_when_its_waiting_popup_is_taken_out_of_the_queue() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // Occupies the screen first, so that the popup of the flow has to wait behind it.
        new GetPopupCommand(PopupsNames.NO_POSSIBLE_MOVES_POPUP).WithAutoShowPopup().Execute();
        game.ShowsPopup(PopupsNames.NO_POSSIBLE_MOVES_POPUP);
        var ends = 0;
        new PopupsFlowCommand([PopupType.OutOfCoins], SaleTriggerType.loginPopups).WithReachedEndOfFlowCallback(() => ends++).Execute();
        game.Until(() => PopupManager.TotalPopupsCountInQueue() == 2);

        PopupManager.RemoveAllPopupsWithType(Popup.PopupTypeEnum.GameplayView);

        // The flow's popup is gone, which must count as the end of its step and be reported once,
        // while one popup stays in the queue.
        Assert.Equal((1, 1), (ends, PopupManager.TotalPopupsCountInQueue()));
    });

    [Fact]
    public void The_servers_switch_starts_a_recording_that_stops_after_the_designs_minutes() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(server: options => options with
        {
            EditContent = (_, json) =>
            {
                // The question marks skip content that lacks the section, so the edit can be
                // applied to each JSON it is handed. The key recrodTime has to be spelled as it is
                // here.
                json["enableBySwitch"]?["smartlookRecord"] = true;
                json["managerDesignEngine"]?["SmartLookSettings"]!["recrodTime"] = 1;
            },
        });
        // At 60 steps a second this is 55 seconds, just short of the one minute set above. The
        // recording must still be on, and the stop must follow within the next 10 seconds.
        game.Step(55 * 60);
        Assert.EndsWith($"user {GameManager.GetUserId()}", Notes().Last());

        game.Until(() => Notes().Last().EndsWith("stop"), seconds: 10);

        // Filters the log anew at each call, which is what lets the wait above notice a line
        // written in the meantime.
        IEnumerable<string> Notes() => game.Log.Where(line => line.StartsWith("Recorder"));
    });

    [Fact]
    public void A_listener_gets_its_pushes_after_a_relogin_too_but_no_refusals() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Error handling UPDATE_CHASE_CHALLENGES_TASK_PROGRESS - broken");
        List<long> heard = [];
        // One listener is registered by enum value and the other by the plain name of its push.
        // Both are added before the relogin and must survive it.
        SocketProvider.Listen<Message>(SocketDelegateEnum.UPDATE_CHASE_CHALLENGES_TASK_PROGRESS, push => heard.Add(push.amount));
        SocketProvider.Listen<Message>("lighthouse_lit", push => heard.Add(push.amount));
        game.Relogin();

        game.Server.Run(call =>
        {
            // Sent first on purpose: if a refusal got through, its amount 1 would stand at the
            // front of the list by the time two entries have arrived.
            call.Push("update_chase_task_progress", new() { ["error"] = "broken", ["amount"] = 1 });
            call.Push("update_chase_task_progress", new() { ["amount"] = 2 });
            call.Push("lighthouse_lit", new() { ["amount"] = 3 });
        });
        game.Until(() => heard.Count > 1);

        Assert.Equal([2, 3], heard);
    });

    [Fact]
    public void Boosts_that_were_grouped_for_showing_still_start() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        Message Boost(int minutes) => new()
        {
            giftType = AvailablePrizes.BuildFrenzo,
            amount = 5,
            buildingPercentageDiscount = 25,
            buildFrenzoEndDate = Clock.UtcNow.AddMinutes(minutes),
        };

        // Grouping merges the two boosts for display, and the merged prize must still carry what
        // is needed to start a boost.
        PrizeMessageService.Instance.HandlePrizes(GroupAvailablePrizes([Boost(5), Boost(10)])!);
        // Nine minutes lie beyond the end of the 5-minute boost but before that of the 10-minute
        // one, so the shorter end date must not win. The discount also has to remain 25 and not
        // add up to 50.
        game.Clock.Advance(TimeSpan.FromMinutes(9));

        Assert.True(FrenzoService.Instance.IsFrenzoActive(FrenzoType.BuildFrenzo));
        Assert.Equal(25, FrenzoService.Instance.GetBuildDiscountAmount());
    });

    [Fact]
    public void A_button_is_locked_however_late_it_is_added_and_unlocked_once_even_if_its_level_is_skipped() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        var (early, late, open) = (new Gated(FeatureType.CollectionsAlbum), new Gated(FeatureType.Dig), new Gated(FeatureType.CoinStore));
        FeaturesButtonsService.Instance.SubscribeFeature(early);
        // The first call shows that the service has its data. Only then does the next button
        // subscribe, which makes it the late one.
        game.Until(() => early.Calls.Count > 0);
        FeaturesButtonsService.Instance.SubscribeFeature(late);
        FeaturesButtonsService.Instance.SubscribeFeature(open);

        // Level 3 is jumped over. The early button, locked until 3, must open at level 4 and hear
        // nothing more at 5, while the one locked until 6 stays shut.
        foreach (var level in (int[])[2, 4, 5])
            DataLayer.Instance.UpdateUserLevel(new() { levelNumber = level });

        Assert.Equal(["lock 3", "unlock"], early.Calls);
        Assert.Equal(["lock 6"], late.Calls);
        Assert.Equal(["available"], open.Calls);
    });

    [Fact]
    public void Analytics_wait_for_their_service_and_reach_only_those_they_are_meant_for() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        ClientEventManager.SendEvent(ClientEventManager.Purchase);
        // Meant for a single analytics service, so it must be missing from the push outcomes below
        // and turn up once as a logged event.
        ClientEventManager.SendEvent(new AnalyticEvent(ClientEventManager.LevelUp).With("level_up", 3), AnalyticType.FirebaseAnalytics);
        // A date is sent as seconds since the start of 1970, so the second of January becomes
        // 86400.
        ClientEventManager.Instance.AddTag("next", new DateTime(1970, 1, 2));
        ClientEventManager.Instance.AddTag("never", null);
        Assert.Empty(LocalPush.Tags);
        game.UntilLoaded();

        Assert.Equal(
            ["Purchase", "GuestLogin", "LoginCompleted", "UserId"],
            game.Log.Where(line => line.StartsWith("Push stand-in: outcome")).Select(line => line.Split(' ')[^1]));
        string[] tags = ["next", "never", "UserLevel", "Is FTUE Completed"];
        Assert.Equal(["86400", "", "1", "True"], tags.Select(tag => LocalPush.Tags[tag]));
        Assert.Single(game.Log, line => line.StartsWith("Install") && line.Contains(AdjustEventsManager.Purchase));
        game.Until(() => game.Log.Count(line => line.EndsWith("event level_up eventName=level_up level_up=3")) == 1);
        Assert.DoesNotContain(game.Log, line => line.Contains("No Adjust Event token"));
    });

    /// <summary>
    /// A button that notes each call as text. The level is part of the lock entry, and
    /// SetUnavailable is noted too, so that an unwanted call shows up in the exact comparison.
    /// </summary>
    sealed class Gated(FeatureType type) : IFeatureButton
    {
        public List<string> Calls { get; } = [];

        public void SetAvailable() => Calls.Add("available");

        public void Lock(FeatureData featureData) => Calls.Add($"lock {featureData.unlockFromLevel}");

        public void UnLock() => Calls.Add("unlock");

        public void SetUnavailable() => Calls.Add("unavailable");

        public FeatureType GetFeatureType() => type;
    }
}
