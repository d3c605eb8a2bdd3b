/*
 * Brings a level quickly to the moment of interest by changing its goals, moves, stars or tasks
 * directly, and then continues with real input or a LevelRobot. From there the tests wait for
 * pages and objects by name and check what the player sees. The fields, scores and goals they hold
 * on to belong to one board, so a test that passes to another board has to read LevelField again.
 */
using Zentro;
using Zentro.Dialogues;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

/// <summary>Tests what is special about single levels of the level map.</summary>
public sealed class IslesTests
{
    [Fact]
    public void The_last_level_is_lost_when_no_move_is_left_before_its_stars_are_reached() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(9);
        game.LevelField!.gameplay.score.stars.Third = 100;
        // The robot picks its moves at random here, so the result rests on seed 1: this run must
        // be out of moves before the third star is reached.
        Assert.False(new LevelRobot(game, seed: 1, tries: false).PlayToEnd());
        game.UntilPage("LevelFailed");
        game.Picture("levels-last-drop");

        Assert.Equal("No more matches!", game.TextOf("reason"));
        Assert.Equal(0, PlayedGame.IsleLevel(9).BestScore);
    });

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_dialogue_about_the_lagoon_comes_only_if_moves_are_left(int left) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(7);
        var shore = game.LevelField!;
        // The robot's move below uses up one, so 1 leaves none and 3 leaves two.
        shore.space.context.Get<LevelMovements>()!.movesLeft = left + 1;
        // A goal of zero lets a single move finish this board and bring on the next one.
        shore.fieldContext.Get<CollectionGoal>()!.count = 0;
        new LevelRobot(game, seed: 0, tries: true).PlayMove();
        game.Until(() => game.LevelField is { } lagoon && lagoon != shore);

        if (left == 0)
        {
            // Waiting for either outcome lets an unwanted bubble fail the next assertion at once
            // instead of running into a timeout.
            game.Until(() => Page.GetCurrent()!.ID == "LevelComplete" || game.Shown("SpeachBubble") != null);
            Assert.Null(game.Shown("SpeachBubble"));
            return;
        }

        game.Shows("tap-to-continue");
        Assert.Contains("Up to three more moves", game.TextOf("SpeachBubble/label"));
        game.Pass(1);
        game.Picture("levels-lagoon");
        Assert.True(new LevelRobot(game, seed: 0, tries: true).PlayToEnd());
    });

    [Fact]
    public void Nothing_of_the_servers_board_is_seen_on_the_level_map_when_it_opens() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.RunDebugAction("Levels", "Open Test Levels Map");
        game.Until(() =>
        {
            // Checked inside the polled condition, so that an afterimage seen only briefly before
            // the map appears fails the test too.
            Assert.Null(game.Shown("FieldAfterimage"));
            return game.Shown("Screens") != null;
        });
        game.Step();
        game.Picture("levels-map-opens");
        for (var frame = 0; frame < 30; frame++, game.Step())
            Assert.Null(game.Shown("FieldAfterimage"));
    });

    [Fact]
    public void A_player_who_leaves_during_the_bonus_has_won_and_keeps_its_points() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(1);
        // With nothing left to collect and one combination to make, the robot's next move wins the
        // level and starts the bonus.
        game.LevelField!.fieldContext.Get<CollectionGoal>()!.count = 0;
        game.LevelField.fieldContext.Get<CombinationsGoal>()!.count = 1;
        new LevelRobot(game, seed: 0, tries: true).PlayMove();
        var score = game.LevelField.space.context.Get<Score>()!;
        game.Shows("fast-forward", 60);
        var won = score.value;
        // Waits until the bonus has added more than 20 points, so the player leaves in the middle
        // of it and not before it.
        game.Until(() => score.value > won + 20);

        game.Tap("tray/pause");
        game.UntilPage("Pause");
        var seen = score.value;
        game.Tap("paused/panel/leave");
        game.UntilPage("Map");
        game.Pass(1);
        game.Picture("levels-left-in-bonus");

        // The score seen during the pause is the lower bound. There is no upper one, because
        // leaving may still add points.
        Assert.InRange(PlayedGame.IsleLevel(1).BestScore, seen, int.MaxValue);
        game.TapLevelButton(2);
        game.UntilPage("LevelSelected");
    });

    [Fact]
    public void A_pause_requested_during_the_cheer_opens_after_it_and_its_settings_outlast_the_level() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(2);
        // Starts the end of the level directly, without its goals having to be met.
        game.LevelField!.gameplay.NextTask<LevelCompleteTask>();
        game.Until(() => Page.GetCurrent()!.ID == "GoalsAreReached");
        // The click comes while the cheer is the current page, so the pause has to be remembered
        // until the cheer is over.
        Behaviour.GetByID<Button>("Bind.Pause")!.Click();
        game.UntilPage("Pause");
        game.Tap("paused/panel/settings");
        game.Pass(1);
        // The settings lie over the page without replacing it, so the level can move on to
        // LevelComplete beneath them and they must still close there.
        Assert.Equal("Pause", Page.GetCurrent()!.ID);

        game.UntilPage("LevelComplete");
        game.Picture("levels-settings-at-the-end");
        game.Tap("ComposedTitle/close");
        game.UntilGone("Sidebar");
    });

    [Fact]
    public void The_cheer_at_the_end_of_a_level_leaves_an_open_store_usable() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(2);
        Page.Get("Store")!.Show();
        game.UntilPage("Store");
        game.LevelField!.gameplay.NextTask<LevelCompleteTask>();
        game.UntilPage("GoalsAreReached");
        // The cheer takes the place of the open store for a while, and the store has to come back
        // by itself.
        game.UntilPage("Store");

        game.Tap("store/panel/close");

        game.UntilPage("Field", 2);
    });

    [Theory]
    [InlineData("Jumper")]
    [InlineData("RingedJumper")]
    public void A_rainbow_turns_a_colour_into_jumpers(string jumper) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(6);
        var field = game.LevelField!;
        // Takes the first plain chip with another plain chip to its right; the null check covers
        // cells that have no neighbour there.
        var left = field.slots.WithPlainChip().First(slot => slot[Side.Right]?.HasPlainChip() == true);
        BombChipBase.Prototypes(["ColorBomb"])[0].PlaceCopy(left);
        BombChipBase.Prototypes([jumper])[0].PlaceCopy(left[Side.Right]!);
        game.Pass(0.5f);
        // Jumpers leave the board again, so the highest number seen is kept. Only one is placed by
        // hand, and more than three therefore means that the colour was turned into them.
        var most = 0;

        game.DrawThrough(left, left[Side.Right]!);
        game.Until(() =>
        {
            var jumpers = field.slots.all.Values.Count(slot => slot.GetCurrentContent() is JumpingBomb);
            if (jumpers > most && jumpers > 3)
                game.Picture($"levels-rainbow-{jumper}");
            most = Math.Max(most, jumpers);
            return most > 3 && game.IsPlayersTurn;
        }, 60);
        game.UntilMoved(1);
    });

    [Fact]
    public void A_bubble_that_has_lost_its_speaker_has_no_arrow() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartInLevel(1);
        var space = game.LevelField!.space;
        var stage = new Dialogue();
        space.AddItem(stage);
        // Starts all given instructions together and returns without waiting, so the caller has to
        // pass the time they need. The dialogue must already have been added to the space.
        void Perform(params Instruction[] together) =>
            together.Select(instruction => instruction.Logic(stage)!).Parallel().Run(space.coroutine);

        Perform(new CharacterShowInstruction { characterName = "Diver" });
        game.Pass(2);
        Perform(new SayInstruction { text = "Here I am." });
        game.Pass(1);
        Assert.NotNull(game.Shown("SpeachBubble/arrow"));
        game.Picture("levels-speaker");

        // The Pelican appears and the line is spoken at the same time, so the new bubble must show
        // its text without an arrow to the Diver.
        Perform(new CharacterShowInstruction { characterName = "Pelican" }, new SayInstruction { text = "Who was that?" });
        game.Pass(2);
        game.Picture("levels-lost-speaker");
        Assert.Equal("Who was that?", game.TextOf("SpeachBubble/label"));
        Assert.Null(game.Shown("SpeachBubble/arrow"));
    });
}
