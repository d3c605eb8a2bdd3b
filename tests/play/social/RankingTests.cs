/*
 * Covers the screens where players see themselves and others: the profile editor, the star ranking
 * and the news. The first test changes a name and face and follows them into the ranking. The
 * other two replace the server's answer with JSON built here, which has to be in place before the
 * popup that requests it is opened, and then check order, position and text of the rows.
 */
using System.Text.Json;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class RankingTests
{
    [Fact]
    public void Bad_names_are_refused_and_a_new_name_and_face_show_in_the_ranking() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Stars = 12);
        game.InMenu("edit-profile");
        game.ShowsPopup(PopupsNames.EDIT_PROFILE_POPUP);
        game.Shows("avatar-7");
        game.Step(2);
        game.Tap("avatar-7");

        (string, string)[] refused =
            [("     ", "required"), (" abc ", "too short"), ("<size=900%>Al", "symbols"), ("海の船長さん", "symbols")];
        foreach (var (name, fault) in refused)
        {
            game.TypeInto("name-field", name);
            game.Tap("submit");
            // The button works again once the name has been judged. Reading earlier could catch
            // the fault of the previous name.
            game.Until(() => game.Find("submit").Get<VexoButton>()!.Interactable);
            Assert.Contains(fault, game.TextOf("fault"));
        }

        game.Pass(0.3f);
        game.Picture("edit-profile");
        game.TypeInto("name-field", "WWWW WWWW WWWW WWWW");
        game.Tap("submit");
        game.UntilNoPopup();
        game.InMenu();
        game.Picture("menu-long-name");
        game.Tap("to-leaderboard");
        game.ShowsPopup(PopupsNames.LEADERBOARD_POPUP);
        game.Tap("global-tab");
        game.Pass(0.5f);

        game.Picture("leaderboard");
        // Of the 19 characters typed, the first 16 remain, with the spaces counted.
        Assert.Equal("WWWW WWWW WWWW W", game.TextOf("sticky/name"));
        Assert.Equal("avatar-07", game.Find("sticky/avatar/face").Get<Image>()!.Sprite!.Name);
    });

    [Fact]
    public void The_players_own_row_stays_in_sight_in_a_long_ranking_and_an_empty_one_says_so() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // Rank 50 is the player, so the own row starts well below the visible part. Names carry a
        // size tag and a foreign character to strain the layout.
        var hundred = Enumerable.Range(1, 100).Select(rank => new
        {
            guid = 5000 + rank,
            name = $"<size=400%>海 {rank}",
            avatar = 1 + rank % 12,
            rank,
            points = 2_000_000 / rank,
            isCurrentPlayer = rank == 50,
        });
        game.Network.Always("get_star_ranking", Faults.Answer(JsonSerializer.Serialize(new { countryStarsRanking = hundred })));
        game.InMenu("to-leaderboard");
        game.ShowsPopup(PopupsNames.LEADERBOARD_POPUP);
        // Children count from zero, so index 49 is the row of rank 50.
        var (list, own) = (game.Find("lists/local").Rect, game.Find("local/rows").Transform.Child(49).Object.Rect);
        List<float> places = [];

        for (var turn = 0; turn < 25; turn++)
        {
            // While the own row is scrolled out of view, a sticky copy stands in for it. Whichever
            // of the two is shown must lie fully inside the list in every turn.
            var shown = (game.Shown("sticky")?.Rect ?? own).WorldArea;
            Assert.True(shown.Y >= list.WorldArea.Y && shown.YMax <= list.WorldArea.YMax, $"the own row is out of sight in turn {turn}");
            places.Add(shown.Center.Y - list.WorldArea.Center.Y);
            if (turn == 0)
                game.Drag(Screen.Size / 2, Screen.Size / 2 + new Vector2(0, 200));
            game.Wheel("lists/local", -4);
        }

        game.Picture("leaderboard-end");
        // Heights grow upwards: the row begins below the middle of the list and ends above it, so
        // the scrolling really went past it.
        Assert.True(places[0] < 0 && places[^1] > 0);
        // The lower edges meet, which means the list has been scrolled to its very end.
        Assert.Equal(list.WorldArea.Y, game.Find("local/rows").Rect.WorldArea.Y, 0.01f);
        game.Tap("global-tab");
        game.Pass(0.3f);
        // The prepared answer holds only the country ranking, which leaves the global one empty.
        Assert.True(game.ShowsText("Nobody is ranked"));
    });

    [Fact]
    public void The_news_come_newest_first_and_a_calm_island_says_so() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Missing type for news feed item");
        game.InMenu("to-news");
        game.ShowsPopup(PopupsNames.NEWS_FEED_POPUP);
        Assert.True(game.ShowsText("All is calm"));
        game.CloseBy("NewsFeedPopup/panel/close");

        // Deliberately out of order. Type -1 is unknown and must be reported and left out, so
        // three of the four entries remain.
        var userHistory = new[] { (Type: 0, Hours: 30), (Type: 2, Hours: 1), (Type: -1, Hours: 2), (Type: 1, Hours: 5) }.Select(raid => new
        {
            guid = 101 + raid.Hours,
            name = "Captain Moss",
            avatar = 2 + raid.Type,
            type = raid.Type,
            vexoCoinsDelta = -12_500,
            nowDate = Clock.UtcNow.AddHours(-raid.Hours),
        });
        game.Network.Always("get_history", Faults.Answer(JsonSerializer.Serialize(new { userHistory })));
        game.InMenu("to-news");
        game.ShowsPopup(PopupsNames.NEWS_FEED_POPUP);

        game.Picture("news");
        var dates = game.Find("items/view/rows").Transform.Children.Select(row => row.Find("date").Get<Label>()!.Text);
        // Sorted by age and rounded down to whole units, so 30 hours read as one day.
        Assert.Equal(["1h ago", "5h ago", "1d ago"], dates);
        Assert.True(game.ShowsText("#FDC13B>12"));
    });
}
