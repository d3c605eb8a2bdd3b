/*
 * Takes a new player through the opening tutorial, undisturbed at first and then with stray
 * clicks, late or broken answers, new logins, restarts and skipping. Pupil does the playing:
 * PlayUntil stops at a chosen moment so that a test can interfere, and Finish plays the rest.
 * Progress has two measures, Pupil.Step in the game and StageOnServer in the server's state.
 * AssertIsFree checks that the whole game is usable afterwards; it opens the menu and starts a
 * move, so it belongs after the playing.
 */
using Feature.FTUE;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public sealed class FirstTutorialTests
{
    [Fact]
    public void A_new_player_who_follows_the_hand_gets_through_all_steps_and_then_has_the_whole_game() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        game.Resize(1440, 1920);
        List<string> hints = [];
        // The callback comes once per hint name, so the count below is the number of different
        // hints and not of hand movements.
        new Pupil(game) { OnNewHint = hint => hints.Add(Path.GetFileName(game.Picture($"tutorial-{hint}"))) }.Finish();

        Assert.Equal(22, hints.Count);
        // A second loading would mean that the game had to log in again on the way.
        Assert.Equal(1, game.Loadings);
        AssertIsFree(game);
        // The order is part of the check: 15 is expected before 14. Values up to 2 are filtered
        // out before the comparison.
        Assert.Equal(
            [3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 15, 14, 16, 17, 18, 19, 20, 21, 22],
            game.Server.ClientEvents.Where(sent => sent is { St1: "ftue", Name: "impression", Value: > 2 }).Select(sent => sent.Value));
    });

    [Fact]
    public void Stray_clicks_and_slow_answers_do_not_stop_the_tutorial() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        foreach (var path in (string[])["game/move", "village/build", "update_tutorial", "attack_random_target", "get_village_data"])
            game.Network.Always(path, Faults.Late(1.5));
        // The fixed seed gives the same sequence of random numbers in each run.
        var (pupil, random) = (new Pupil(game), new Random(3));
        Vector2 Anywhere() => Screen.Size * new Vector2(random.NextSingle(), random.NextSingle());

        // The condition doubles as a hook: PlayUntil calls it before each action of the pupil, so
        // the noise falls between the steps of normal play.
        pupil.PlayUntil(() =>
        {
            var at = Anywhere();
            game.Tap(at);
            game.Tap(at);
            // Next(-1, 2) gives -1, 0 or 1, so the drag goes 140 pixels along one axis or both, or
            // stays in place. For example, (1, -1) moves it by (140, -140).
            game.Drag(at, at + new Vector2(random.Next(-1, 2), random.Next(-1, 2)) * 140, frames: 2);
            game.Tap(game.PixelOf(CoinBalanceUIView.Instance.Object));
            Assert.False(PopupManager.IsAnyPopupInQueueByName(PopupsNames.COIN_STORE_POPUP));
            return Pupil.Step == 20;
        });
        pupil.Finish();

        Assert.Equal(1, game.Loadings);
        AssertIsFree(game);
    });

    [Fact]
    public void The_tutorial_goes_on_after_a_new_login_in_every_step() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        List<int> resumedAt = [];
        void Interrupt(Func<bool> when)
        {
            pupil.PlayUntil(when);
            game.Relogin();
            resumedAt.Add(Pupil.Step);
        }

        for (var step = 1; step <= 20; step++)
        {
            // The comparison is >= because a login can resume further on: the one in step 7
            // resumes in 8, and waiting for exactly 7 again would never end.
            Interrupt(() => Pupil.Step >= step);
            // Four steps get a second interruption at a point inside the step, when part of it has
            // already been saved on the server or a summary is open.
            if (step == 2)
                Interrupt(() => game.Server.ReadPlayer().Stars == 2);
            if (step == 10)
                Interrupt(() => game.Shown("summary") != null);
            if (step == 11)
                Interrupt(() => game.Server.ReadPlayer().Moves.Total == 0);
            if (step == 12)
                Interrupt(() => game.Server.ReadPlayer().Stars == 24);
        }

        pupil.Finish();
        // 20 steps and 4 extra interruptions give 24 entries. The extra one in step 10 comes with
        // the summary open and resumes in 11, which is why 11 appears three times.
        Assert.Equal([1, 2, 2, 3, 4, 5, 6, 8, 8, 9, 10, 11, 11, 11, 12, 12, 13, 14, 15, 16, 17, 18, 19, 20], resumedAt);
        AssertIsFree(game);
    });

    [Fact]
    public void The_tutorial_goes_on_after_a_restart_of_the_program()
    {
        using var folder = new ScratchFolder();
        // The stages are reached one after the other on the same folder, each in a new game. The
        // closing 0 is the server's stage once the tutorial is over.
        foreach (var stage in (int[])[2, 6, 10, 12, 13, 20, 0])
            PlayUntil(stage, folder.Path);

        static void PlayUntil(int stage, string home) => Isolated.Run(() =>
        {
            using var game = Pupil.Start(home);
            var pupil = new Pupil(game);
            pupil.PlayUntil(() => pupil.StageOnServer == stage);
        });
    }

    [Fact]
    public void Whatever_request_fails_the_player_logs_in_again_and_goes_on() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        game.Expect("broken");
        // The first fault answers in place of the server, the second replaces an answer that the
        // server has given. The game must recover whether or not its request took effect.
        Fault refused = Faults.Answer("""{ "error": "broken" }"""), spoiled = Faults.Changed(_ => """{ "error": "broken" }""");
        string[] paths = ["village/build", "update_tutorial", "game/move", "attack_random_target", "village/steal", "get_village_data"];
        foreach (var path in paths)
            game.Network.Next(path, refused, spoiled);

        new Pupil(game).Finish();

        // One loading at the start and one for each of the 6 × 2 faults make 13. The range allows
        // for two faults that cause no loading of their own.
        Assert.InRange(game.Loadings, 11, 13);
        AssertIsFree(game);
    });

    [Fact]
    public void No_special_asks_for_a_second_tap_that_would_do_nothing() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        Slot? special = null;
        new Pupil(game).PlayUntil(() =>
        {
            // The slots are read while the board is at rest; in between, the last find is kept.
            // PlayUntil tests this before the pupil acts, so the special chip is still unused when
            // it returns.
            if (game.IsBoardPlayable)
                special = game.Field.slots.all.Values.FirstOrDefault(slot => slot.GetCurrentContent() is BombChipBase);
            return special?.interactable == true;
        });

        game.Tap(game.PixelOf(special!.coordinate));
        game.Pass(0.5f);
        game.Picture("tutorial-special");

        Assert.True(special.isSelected);
        Assert.Null(game.Shown("Prompt"));
    });

    [Fact]
    public void Each_lesson_lights_only_what_it_is_about_and_no_star_follows_the_player_from_the_village() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        // The same card pack must be dimmed in step 4 and fully visible in step 5.
        foreach (var (step, packAlpha) in new[] { (4, FTUEService.GetDisabledSymbolsAlpha()), (5, 1) })
        {
            pupil.PlayUntil(() => Pupil.Step == step && game.Shown($"step{step}/swipe") != null && game.IsBoardPlayable);
            Assert.Null(game.Shown("StarsCollectionEffect"));
            game.Pass(0.5f);
            game.Picture($"tutorial-lit-{step}");
            var pack = game.Field.slots.all.Values.Select(slot => slot.GetCurrentContent()).OfType<CardPack>().Single();
            Assert.Equal(packAlpha, pack.icon!.Get<SpriteRenderer>()!.Color.A, 0.01f);
        }
    });

    [Theory]
    [InlineData(2)]
    [InlineData(9)]
    [InlineData(15)]
    public void A_player_who_comes_back_may_skip_the_rest(int step) => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        pupil.PlayUntil(() => Pupil.Step == step);
        game.Relogin();
        game.ShowsPopup(PopupsNames.FTUE_RESUME_POPUP);
        game.Picture("tutorial-resume");
        game.Network.Next("skip_tutorial", Faults.Late(1));

        // The answer to the skip takes a second, and the other button is tapped meanwhile. The
        // skip must still win.
        game.Tap("panel/skip");
        game.Tap("panel/button");
        game.Until(() => !TutorialService.IsFtueRunning);

        AssertIsFree(game);
        // Skipping leads to the same 25 stars from each of the three steps.
        Assert.Equal((0, 25), (pupil.StageOnServer, game.Counters.Stars));
    });

    [Fact]
    public void Nobody_is_asked_to_skip_while_the_stolen_treasure_is_unspent() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        foreach (var step in (int[])[11, 12])
        {
            pupil.PlayUntil(() => Pupil.Step == step);
            game.Relogin();
            // The wait gives the popup time to appear, so that its absence means something.
            game.Pass(3);
            Assert.Null(game.Shown(PopupsNames.FTUE_RESUME_POPUP));
        }

        pupil.Finish();
        AssertIsFree(game);
    });

    [Fact]
    public void A_tap_on_the_village_does_not_overtake_the_mix_that_has_just_begun() => Isolated.Run(() =>
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        pupil.PlayUntil(() => Pupil.Step == 11 && game.Shown("step11") != null && game.IsBoardPlayable);
        game.SetBoard("o|");
        var moves = game.Server.ReadPlayer().Moves.Total;
        game.Swap(new(0, 0), new(1, 0));
        // The limit of 100 taps, about 40 seconds, lets a stuck step end in the failed assertion
        // below instead of an endless loop.
        for (var taps = 0; Pupil.Step == 11 && taps < 100; taps++)
        {
            game.Tap("location/village");
            game.Pass(0.4f);
        }

        game.Pass(3);
        // The swap must have cost exactly one move and reached stage 12 without a new loading,
        // however many taps fell into it.
        Assert.Equal((12, moves - 1, 1), (pupil.StageOnServer, game.Server.ReadPlayer().Moves.Total, game.Loadings));
    });

    static void AssertIsFree(PlayedGame game)
    {
        // The slots are checked for being interactable below, so the board has to come to rest
        // first.
        game.UntilBoard();
        game.Pass(1);
        game.AssertCountersAgree();
        Assert.Equal(2, DataLayer.Instance.GetCurrentUserLevel());
        Assert.Null(game.Shown("FTUEControllerPrefab"));
        Assert.All(game.Field.slots.all.Values, slot => Assert.True(slot.interactable));
        game.Find("counters/stars");
        Assert.EndsWith("/ 5", game.TextOf("progression/label"));
        game.Find("GameplayMissionsBarPrefab");
        Assert.All(Scene.FindAll<ToggleUIView>(), bar => Assert.True(bar.Get<CanvasGroup>()!.BlocksTaps));
        game.InMenu();
        game.Find("to-news");
        game.Tap(new Vector2(10, 960));
        game.Pass(1);
        game.OpenVillage();
        game.LeaveVillage();
        // This comes last because it sets the board in motion.
        game.Tap("buttons/best-move");
        Assert.True(MatchManager.Instance.IsPlayingBestMove);
    }
}
