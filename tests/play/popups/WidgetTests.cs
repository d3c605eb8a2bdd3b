/*
 * Checks the small parts of the screen around the board: side buttons, toasts, bars, tooltips,
 * lists and buttons that lock. Some tests drive them through the running game, by changing the
 * design, the features or the network's answers. Others place a single template on the popup
 * canvas with Place and call its methods directly. Time is moved by hand with Pass and Step, so
 * the checks depend on how many seconds or frames lie between two calls.
 */
using Feature.FeaturesButton;
using Vexo.Services;
using Vexo.UI;
using static Vexo.App.FeatureType;

namespace Gemtide.Play.Tests;

public sealed class WidgetTests
{
    [Fact]
    public void Side_buttons_follow_the_design_the_level_and_their_features() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The test raises the player's level only in the game and not on the server, so the server refuses the features of island 2.
        game.Expect("Couldn't find side button", "GetChaseChallengesCommand");
        game.UntilBoard();
        // The columns mix entries that can become buttons with ones that cannot: NONE, a feature
        // without a side button, and one listed in both columns. The expected lists below show
        // which of them survive.
        var design = GameManager.GetSideButtonsSettingsDesign().GamePlayView;
        (design.LeftColumn, design.RightColumn) = ([NewsFeed, NONE, Tumbo, Leaderboard], [TreatStreak, Leaderboard]);
        design.MiddleLine = [EndlessSale, EndlessSale, LocationProgression];
        var user = GameManager.GetUserData()!;
        // Five seconds ahead on the game's clock, so the streak and the short sale run out while
        // the test is still going. The other sale lasts three days.
        user.treatStreakEndDate = game.Clock.GetUtcNow().UtcDateTime.AddSeconds(5);
        user.endlessSales =
            [new() { id = "short", endDate = user.treatStreakEndDate.Value }, new() { id = "long", endDate = Clock.UtcNow.AddDays(3) }];
        game.Network.Always(
            "enabled_features_by_level", Faults.Answer("""{ "availableFeatures": [{ "feature": 21, "unlockFromLevel": 2 }] }"""));
        // Instantiated objects carry "(Clone)" in their names. Without it the names equal those of
        // the templates, and the list keeps the order on screen, so position is checked too.
        string[] Column(string name) =>
            [.. game.Find(name).GetAllInChildren<SideButtonBase>().Select(button => button.Name.Replace("(Clone)", ""))];

        // The same answer arrives twice. The buttons must be the same afterwards, not doubled.
        for (var answers = 0; answers < 2; answers++)
        {
            FeaturesButtonsService.Instance.RequestFeatureByLevel();
            game.Pass(0.5f);
        }

        Assert.Equal(["EndlessSale", "EndlessSale", "LocationsProgression", "TreatStreak", "Leaderboard"], Column("gameplay"));
        design.LeftColumn.Insert(0, LeaderBoard);
        // NewsFeed was missing from the first list and appears in the left column once the level
        // is 2. The added LeaderBoard has no button and is merely logged.
        DataLayer.Instance.UpdateUserLevel(new() { levelNumber = 2 });
        game.Step();
        game.Picture("side-buttons");
        Assert.Equal(["NewsFeed"], Column("gameplay/left"));
        // A button may lie above the board, to its left or to its right. One below it, or one
        // overlapping it by any part, fails.
        var board = game.Find("FieldRect").Rect.WorldArea;
        Assert.All(game.Find("gameplay").GetAllInChildren<SideButtonBase>().Select(button => button.Rect.WorldArea), area =>
            Assert.True(area.Y > board.YMax || area.XMax < board.X || area.X > board.XMax, "a button lies over the board"));

        const string news = "gameplay/left/Holder/NewsFeed";
        game.Tap(news);
        game.ShowsPopup(PopupsNames.NEWS_FEED_POPUP);
        // The button is off while its popup is open, so a second tap cannot open it twice, and
        // comes back after closing.
        Assert.False(game.Find(news).Get<VexoButton>()!.Interactable);
        game.Tap("panel/close");
        game.Pass(5);
        Assert.True(game.Find(news).Get<VexoButton>()!.Interactable);
        Assert.NotNull(game.Shown("TreatStreak/badge"));
        // The short sale has ended by now, so of the two sale buttons the long one remains.
        Assert.Single(Column("gameplay"), "EndlessSale");
        game.HasLogged("of type -> Tumbo!", "of type -> LeaderBoard!", "GetChaseChallengesCommand");

        VexoEventSystem.LocationEvents.OnShowLocationViewEvent.Invoke();
        Assert.False(game.Find(news).Get<VexoButton>()!.IsInteractable);
        // No frame passes between the relogin and the check, so the buttons must be removed at
        // once.
        GameManager.Instance.InvokeRelogin();
        Assert.Empty(Column("gameplay"));
    });

    [Fact]
    public void The_side_buttons_outlast_a_lost_answer() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(PlayedGame.OnIsland(4, coins: 0));
        game.Expect("cant reach host");
        // The first answer about the features is lost. The button can appear within the ten
        // seconds below just if the game asks again by itself.
        game.Network.Next("enabled_features_by_level", Faults.Refused);

        game.UntilLoaded();
        game.Until(() => SideButtonsManager.Instance.GetButton(ChaseTournament) != null, 10);
    });

    [Fact]
    public void A_button_that_was_pressed_before_its_lock_came_stays_locked() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("isn't open yet.");
        // The lock is known after 6 seconds and the album answers after 9. The button is tapped
        // before the lock, and the album's answer then finds it locked. Finishing the press must
        // not switch the button on again.
        game.Network.Always("enabled_features_by_level", Faults.Late(6));
        game.Network.Always("get_album", Faults.Late(9));
        game.UntilLoaded();
        game.UntilBoard();
        Assert.Null(game.Shown("features/album/lock"));

        game.Tap("features/album");
        game.Shows("features/album/lock");
        game.Pass(8);

        Assert.False(game.Find("features/album").Get<VexoButton>()!.Interactable);
    });

    [Fact]
    public void The_villages_side_buttons_take_taps_while_the_board_is_held() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        GameManager.GetSideButtonsSettingsDesign().LocationView.RightColumn = [NewsFeed];
        game.Network.Always("enabled_features_by_level", Faults.Answer("""{ "availableFeatures": [] }"""));
        FeaturesButtonsService.Instance.RequestFeatureByLevel();
        VexoEventSystem.LocationEvents.OnShowLocationViewEvent.Invoke();
        game.Pass(0.6f);

        // The press is held and not released, because the pressed state can be read just while the
        // finger is down. A blocked button would not get into that state.
        game.Press(game.PixelOf(game.Find("location/right/Holder/NewsFeed")));

        Assert.Equal(ControlState.Pressed, game.Find("location/right/Holder/NewsFeed").Get<VexoButton>()!.State);
    });

    [Fact]
    public void A_slow_server_brings_toasts_that_take_no_taps_and_leave() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The open popup is the target for the tap below: it lies under the toasts and must still
        // receive it.
        new OutOfCoinsPopupsFlowCommand().Execute();
        game.Pass(1);
        game.Network.Always("update_moves", Faults.Late(6));
        HttpProvider.PostData<EmptyRequest>("match_three_game/update_moves", null, HttpRequestType.Cached).Send();

        var slow = game.Shows("SlowConnectionMessageViewPrefab");
        var lost = game.Shows("ConnectionLostMessageViewPrefab");
        game.Pass(0.5f);
        // The second toast lies below the first, so both can be read.
        Assert.True(lost.Rect.WorldArea.YMax <= slow.Rect.WorldArea.Y);

        // The popup closes although the tap was aimed at the toast. If the toast caught taps, the
        // wait for no popup would fail.
        game.Tap("SlowConnectionMessageViewPrefab");
        game.UntilNoPopup();
        game.UntilGone("InGameMessagePanelPrefab", seconds: 5);
    });

    [Fact]
    public void A_bar_fills_once_for_each_round() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var bar = Place<ScrollBarFill>("widgets/ProgressBar", 0, 0);
        List<float> stops = [];
        var finishes = 0;
        // The first round ends at 8 of 8, which is a fill of 1. The second gives no maximum and
        // ends at 60, shown as 0.6, so it is measured against 100. The stage callback runs after
        // each round, the final one once.
        BarRound ofEight = new() { startLocation = 3, finishLocation = 8, maxRoundAmount = 8 };
        bar.WithRounds([ofEight, new() { startLocation = 20, finishLocation = 60 }])
            .WithFinishStageCallback(_ => stops.Add(game.Find("ProgressBar/fill").Get<Image>()!.FillAmount))
            .WithFinishFillCallback(() => finishes++)
            .InitScrollBar();

        game.Pass(3);

        Assert.Equal([1, 0.6f], stops);
        Assert.Equal(1, finishes);
    });

    [Fact]
    public void Panels_stay_open_for_their_time_however_often_they_are_asked() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var above = Place<ChestRewardTooltip>("Rewards/ChestRewardTooltip", 0, 400);
        var beside = Place<ChestRewardTooltip>("Rewards/ChestRewardTooltip", -400, 200);
        var widget = Place<BaseWidget>("widgets/Widget", 0, -200);
        // The amount is larger than a 32-bit integer can hold, so it must stay a long on its way
        // to the label.
        Message prize = new() { giftType = PrizeMessageService.AvailablePrizes.Coins, amount = 9_876_543_210 };
        above.SetRewards([prize]);
        // A second call replaces the rewards. Three containers are expected below, not four.
        above.SetRewards([prize, prize, prize]);
        beside.SetRewards([prize]);
        beside.SetAnimationDirection(ChestRewardTooltip.AnimationDirection.Right);
        // The toggles and the bar are placed for the picture and are not checked otherwise.
        Place<VexoToggle>("widgets/Toggle", -200, -500).SetToggle(false);
        Place<BulletToggle>("widgets/Bullet", 0, -500);
        Place<ScrollBarFill>("widgets/ProgressBar", 0, -380).SetBar(60);
        UiRect Bubble(Component tooltip) => tooltip.Transform.Find("bubble")!.Object.Rect;

        // After the loop the panels were first asked 2 seconds ago and last asked 1 second ago,
        // and all are still open. After 1.3 seconds more all are shut, so asking twice neither
        // closes them early nor adds up their times.
        for (var second = 0; second < 2; second++)
        {
            above.OpenTooltip();
            beside.OpenTooltip();
            widget.OpenWidget(autoCloseWidget: true);
            game.Pass(1);
        }

        game.Picture("widgets");
        Assert.Equal(3, above.GetAllInChildren<RewardContainer>().Count);
        // The bubble starts where the tooltip's own area ends: at its upper edge by default, and
        // at its right edge for the direction Right.
        Assert.Equal(above.Rect.WorldArea.YMax, Bubble(above).WorldArea.Y, 0.01f);
        Assert.Equal(beside.Rect.WorldArea.XMax, Bubble(beside).WorldArea.X, 0.01f);
        Assert.Equal(1, widget.GetInChildren<CanvasGroup>()!.Alpha);

        game.Pass(1.3f);
        Assert.Equal(0, Bubble(above).WorldArea.Width);
        Assert.Equal(0, widget.GetInChildren<CanvasGroup>()!.Alpha);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_end_of_a_list_is_reported_once_each_time_it_comes_near() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var end = new SceneObject("end", Referencer.Instance._popupCanvas.Transform).Add<ScrollViewReachedEndDetector>();
        var calls = 0;
        void Count() => calls++;
        // Registering the same method twice must count as one, as the step from 0 to 1 below
        // shows.
        end.Register(Count);
        end.Register(Count);

        // The end counts as near if it is less than a fifth of the screen's height below the screen. The screen is 1920 high, so that is
        // 1344 below its middle.
        foreach (var (y, expected) in new[] { (-1350, 0), (-1340, 1), (0, 1), (-1350, 1), (-1000, 2) })
        {
            end.Rect.AnchoredPosition = new Vector2(0, y);
            game.Step(2);
            Assert.Equal(expected, calls);
        }
    });

    [Fact]
    public void An_explanation_covers_its_popup_only_while_it_is_open() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        new OutOfCoinsPopupsFlowCommand().Execute();
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        var info = Resources.Load<InfoPopup>("games/Rules")!.Instantiate(game.Find(PopupsNames.OUT_OF_COINS_POPUP).Transform);
        info.Initialize();
        // The explanation does not close itself but raises an event, so its owner has to hide it.
        // Both ways of closing go through this handler.
        info.OnInformationCloseButtonClickedEvent += () => info.TogglePopup(false);

        foreach (var besideThePanel in new[] { false, true })
        {
            info.TogglePopup(true);
            // A tap beside the panel right after opening must not close it, and the later tap on
            // the popup's store button must not get through. The alpha of 1 confirms the first.
            game.Tap(new Vector2(4, 4));
            game.Pass(0.5f);
            game.Tap("panel/store");
            Assert.Equal(1, game.Find("Rules/panel").Get<CanvasGroup>()!.Alpha);
            game.Tap(besideThePanel ? new Vector2(4, 4) : game.PixelOf(game.Find("Rules/panel/close")));
            game.Pass(0.5f);
            Assert.Equal(0, game.Find("Rules/panel").Get<CanvasGroup>()!.Alpha);
        }

        // With the explanation hidden, the popup underneath must take taps again.
        game.CloseBy($"{PopupsNames.OUT_OF_COINS_POPUP}/panel/close");
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_store_button_is_off_until_its_popup_has_failed() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        game.Expect("Failed downloading", "OnFailedDownloading", "Command failed!");
        game.Network.Always("coin_store", Faults.Status(404));
        game.UntilLoaded();
        var button = game.Find("counters/coins").Get<VexoButton>()!;
        game.Pass(1);

        game.Tap("counters/coins");
        // Off as soon as it is tapped, so that more taps cannot ask for the same popup. After the
        // failure it must come back, or the store would be out of reach.
        Assert.False(button.Interactable);
        game.Until(() => button.Interactable, 10);
        Assert.Single(game.Errors, error => error.StartsWith("GetPopupCommand"));
    });

    [Fact]
    public void The_players_row_is_pinned_only_while_the_real_one_is_below_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        UiRect Box(Transform parent, float y, float height)
        {
            var box = new SceneObject("box", parent).Rect;
            (box.Size, box.AnchoredPosition) = (new Vector2(800, height), new Vector2(0, y));
            return box;
        }

        var list = Box(Referencer.Instance._popupCanvas.Transform, 0, 1000);
        // The list is 1,000 high, so its lower edge is at -500. The content starts at its top, and
        // the player's row lies at -1000 + 300 = -700, out of view.
        var ownRow = Box(Box(list, -1000, 3000), 300, 100);
        var pinned = Box(list, -450, 100).Object;
        list.Object.Add<ScrollView>();
        list.Object.Add<StickyLeaderBoard>().WithStickyFrame(pinned).InitStickyLeaderBoard(ownRow);

        // Dragging up by 400 brings the row to -300, in view, so the pinned copy hides. Dragging
        // back puts it at -700 again and the copy returns.
        foreach (var (way, isPinned) in new[] { (400, false), (-400, true) })
        {
            game.Drag(Screen.Size / 2, Screen.Size / 2 + new Vector2(0, way));
            Assert.Equal(isPinned, pinned.ActiveSelf);
        }

        // The component goes with the list, and a frame is run to show that nothing still calls
        // into the destroyed objects.
        list.Object.Destroy();
        game.Step();
        Assert.Empty(game.Errors);
    });

    /// <summary>
    /// Puts a template on the popup canvas, at a place measured from its anchor. A missing template
    /// or component fails right here.
    /// </summary>
    static T Place<T>(string template, float x, float y) where T : Component
    {
        var placed = Resources.Load<T>(template)!.Instantiate(Referencer.Instance._popupCanvas.Transform);
        placed.Rect.AnchoredPosition = new Vector2(x, y);
        return placed;
    }
}
