/*
 * Covers what surrounds the play on a board: going from one level to the next or out of the
 * puzzle, and moving the field on the screen. The first test ends a level by setting its task
 * directly and then presses buttons bound by key, the second queues two movements and samples the
 * scale while time passes.
 */
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public class SessionTests
{
    [Fact]
    public void Bound_buttons_lead_from_a_completed_level_to_the_next_and_out_of_the_last() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var (first, levels) = (game.Field, LevelWorld.all[0].levels);
        var second = levels[0].Clone();
        // The copy needs a higher order to count as the level after the first.
        second.order++;
        levels.Add(second);
        var (next, close) = (BoundButton("Next", PuzzleSpace.NextLevel), BoundButton("Close", PuzzleSpace.Close));

        var ends = 0;
        first.events.onLevelComplete += () => ends++;
        first.gameplay.NextTask<LevelCompleteTask>();
        // Work that asks for the board at the end of a level must still get its turn. Leaving the
        // block gives the board back.
        using (var bonus = first.gameplay.NewExternalTask())
            game.Until(() => bonus.state == ExternalTask.State.Started);
        game.Pass(1);
        Assert.Equal((1, false), (ends, game.IsBoardPlayable));

        next.onClick.Invoke();
        game.Until(() => game.Field != first);
        game.PlayBestMove();
        Assert.Same(second, game.Field.fieldContext.GetArgument<LevelScriptBase>());
        Assert.False(PuzzleSpace.HasNextLevel());

        close.onClick.Invoke();
        game.Until(() => !Space.all.OfType<PuzzleSpace>().Any());
        Assert.False(Page.IsAnimating);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Movements_of_the_field_run_one_after_the_other_and_delay_the_pages() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var (field, home) = (game.Field, FieldTransform.Of(game.Field.root));
        var away = new FieldTransform(home.position + Vector2.One, home.scale / 2);

        field.Move(away, 1, EasingFunctions.Easing.InOutQuad).Run(field.coroutine);
        field.RefreshPositionSmooth().Run(field.coroutine);

        // The first movement halves the scale within a second, so the share is 0.75 midway and 0.5
        // at its end. Only then does the second one start, passing 0.75 again on its way back to
        // 1. Run together, they would not give these values.
        foreach (var (seconds, share, isMoving) in new[] { (0.5f, 0.75f, true), (0.5f, 0.5f, true), (0.5f, 0.75f, true), (0.7f, 1, false) })
        {
            game.Pass(seconds);
            Assert.Equal(share, field.root.LocalScale.X / home.scale, 0.05f);
            Assert.Equal(isMoving, Page.IsAnimating);
        }
        Assert.True(home.IsNear(FieldTransform.Of(field.root)));
    });

    /// <summary>
    /// The tag must be "Bind." followed by the key, and the button is registered before the key is
    /// bound to the action.
    /// </summary>
    static Button BoundButton(string key, Action action)
    {
        var button = new SceneObject(key).Add<Button>();
        button.contextTag.ID = $"Bind.{key}";
        Behaviour.Register(button);
        GameBinder.BindButtons(key, action);
        return button;
    }
}
