using Feature.FeaturesButton;
using Vexo.UI;
using static Vexo.App.FeatureType;

namespace Gemtide.Play.Tests;

public sealed class WidgetTests
{
    [Fact]
    public void Side_buttons_follow_the_design_the_level_and_their_features() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var design = GameManager.GetSideButtonsSettingsDesign().GamePlayView;
        (design.LeftColumn, design.RightColumn) = ([NewsFeed, NONE, Dig, Leaderboard], [TreatStreak, Leaderboard]);
        design.MiddleLine = [EndlessSale, EndlessSale, LocationProgression];
        var user = GameManager.GetUserData()!;
        user.treatStreakEndDate = game.Clock.GetUtcNow().UtcDateTime.AddSeconds(5);
        user.endlessSales = [new() { id = "short", endDate = user.treatStreakEndDate.Value }, new() { id = "long", endDate = Clock.UtcNow.AddDays(3) }];
        game.Network.Always("enabled_features_by_level", Faults.Answer("""{ "availableFeatures": [{ "feature": 21, "unlockFromLevel": 10 }] }"""));
        string[] Column(string name) => [.. game.Find(name).GetAllInChildren<SideButtonBase>().Select(button => button.Name.Replace("(Clone)", ""))];

        for (var answers = 0; answers < 2; answers++)
        {
            FeaturesButtonsService.Instance.RequestFeatureByLevel();
            game.Pass(0.5f);
        }

        Assert.Equal(["EndlessSale", "EndlessSale", "LocationsProgression", "TreatStreak", "Leaderboard"], Column("sideButtons/gameplay"));
        design.LeftColumn.Insert(0, LeaderBoard);
        DataLayer.Instance.UpdateUserLevel(new() { levelNumber = 10 });
        game.Step();
        game.Picture("side-buttons");
        Assert.Equal(["NewsFeed"], Column("gameplay/left"));

        game.Tap("NewsFeed");
        game.Pass(5);
        Assert.True(game.Find("NewsFeed").Get<VexoButton>()!.Interactable);
        Assert.NotNull(game.Shown("TreatStreak/badge"));
        Assert.Single(Column("sideButtons/gameplay"), "EndlessSale");
        game.HasLogged("of type -> Dig!", "of type -> LeaderBoard!", "News_Feed", "Command failed!");

        VexoEventSystem.LocationEvents.OnShowLocationViewEvent.Invoke();
        Assert.False(game.Find("NewsFeed").Get<VexoButton>()!.IsInteractable);
        GameManager.Instance.InvokeRelogin();
        Assert.Empty(Column("sideButtons/gameplay"));
    });

    [Fact]
    public void A_slow_server_brings_toasts_that_take_no_taps_and_leave() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        new OutOfCoinsPopupsFlowCommand().Execute();
        game.Pass(1);
        game.Network.Always("update_moves", Faults.Late(6));
        HttpProvider.PostData<EmptyRequest>("match_three_game/update_moves", null, HttpRequestType.Cached).Send();

        var slow = game.Shows("SlowConnectionMessageViewPrefab");
        var lost = game.Shows("ConnectionLostMessageViewPrefab");
        game.Pass(0.5f);
        Assert.True(lost.Rect.WorldArea.YMax <= slow.Rect.WorldArea.Y);

        game.Tap("ConnectionLostMessageViewPrefab");
        game.UntilNoPopup();
        game.UntilGone("InGameMessagePanelPrefab", seconds: 5);
    });

    [Fact]
    public void A_bar_fills_round_after_round() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var bar = Resources.Load<ScrollBarFill>("widgets/ProgressBar")!.Instantiate(Referencer.Instance._uiCanvas.Transform);
        List<float> stops = [];
        var finishes = 0;
        bar.WithRounds([new() { startLocation = 3, finishLocation = 8, maxRoundAmount = 8 }, new() { startLocation = 20, finishLocation = 60 }])
            .WithFinishStageCallback(_ => stops.Add(game.Find("ProgressBar/fill").Get<Image>()!.FillAmount))
            .WithFinishFillCallback(() => finishes++)
            .InitScrollBar();

        game.Pass(3);

        Assert.Equal([1, 0.6f], stops);
        Assert.Equal(1, finishes);
    });
}
