/*
 * Plays by polling: PlayUntil tests its condition, lets Act do at most one thing, and moves the
 * game on a little. Act looks at the scene afresh each time, first for a button that leads on,
 * then for a visible hand in the slide of the current step, which Follow imitates with a tap, a
 * hold, a drag or a swap. Apart from the hints already reported, nothing is remembered between
 * rounds, so play continues after a new login.
 */
using Feature.FTUE;
using Gemtide.Server;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Gemtide.Testing;

/// <summary>
/// Plays the tutorial like a new player: follows the pointing hand with the real pointer, and taps the buttons that lead on.
/// </summary>
public sealed class Pupil(PlayedGame game)
{
    static readonly string[] WaysOn = ["FtueResumePopup/panel/button", "continue", "collect"];

    readonly HashSet<string> _seen = [];

    public static int Step => FTUEService.GetCurrentStepIndex();

    /// <summary>Called with a hint's name when the hint is seen for the first time.</summary>
    public Action<string>? OnNewHint { get; set; }

    public int StageOnServer => game.State<TutorialState>().Stage;

    public static PlayedGame Start(string? home = null) =>
        PlayedGame.Start(home: home, raids: true, server: options => options with { NewPlayersGetTutorial = true });

    public void Finish()
    {
        // The server's stage must be back at 0 too, because the game alone could stop showing the
        // tutorial before the server has closed it.
        PlayUntil(() => GameManager.IsConnected() && !TutorialService.IsFtueRunning && StageOnServer == 0);
        game.Pass(0.5f);
        if (game.Shown("bottom/stop") != null)
            game.Tap("bottom/stop");
    }

    public void PlayUntil(Func<bool> isThere)
    {
        // The clock restarts whenever the step changes, so the 150 seconds limit a single step and
        // not the whole tutorial.
        for (var (step, since) = (Step, Time.Now); !isThere(); game.Step(3))
        {
            if (step != Step)
                (step, since) = (Step, Time.Now);
            if (Time.Now - since > 150)
                throw new TimeoutException($"Stuck in step {Step}, stage {StageOnServer}: {game.Picture("tutorial-stuck")}");
            Act();
        }
    }

    /// <summary>
    /// Searches depth first. A hidden or still fading part rules out everything below it; a part
    /// without a CanvasGroup compares null with 0.99, which is false, and so counts as visible.
    /// </summary>
    static SceneObject? HandIn(SceneObject part) =>
        !part.ActiveSelf || part.Get<CanvasGroup>()?.Alpha < 0.99f ? null
        : part.Name is "swipe" or "note" || part.Name.StartsWith("hand") ? part
        : part.Transform.Children.Select(child => HandIn(child.Object)).FirstOrDefault(hand => hand != null);

    static Vector2 PixelOf(SceneObject hand) => Camera.Main!.WorldToScreen(hand.Transform.Position);

    public void Act()
    {
        if (game.Shown("start/loader") != null)
            return;

        // The first usable button in the order of WaysOn wins. In step 7 these buttons are ignored
        // and the hand alone is followed.
        if (Step != 7 && WaysOn.Select(game.Shown).FirstOrDefault(button => button?.Get<VexoButton>()?.IsInteractable == true) is { } wayOn)
        {
            game.Tap(game.PixelOf(wayOn));
            game.Pass(0.3f);
            return;
        }

        var slide = game.Shown($"step{Step}");
        if (slide == null || HandIn(slide) is not { } hand)
            return;

        // A hand directly in the slide of step 4 gives "04"; one inside a part named "moves" in
        // step 11 gives "11-moves", the name Follow looks for.
        var hint = $"{Step:00}{(hand.Transform.Parent!.Object == slide ? "" : $"-{hand.Transform.Parent.Name}")}";
        // The callback takes game time, so the hand found above may be outdated; the next round
        // looks for it again.
        if (_seen.Add(hint) && OnNewHint != null)
        {
            game.Pass(0.6f);
            OnNewHint(hint);
            return;
        }

        Follow(hand, hint);
    }

    void Follow(SceneObject hand, string hint)
    {
        if (hint == "11-moves")
        {
            // Without a move to make, the next round tries again. Exactly two slots are swapped
            // with each other; otherwise the first goes to column |X - 1|, so 3 gives 2 and the
            // edge column 0 gives 1.
            if (!game.IsBoardPlayable || MatchManager.FindMovesByServer() is not [var first, .. var rest])
                return;

            // At this step a double click doesn't set off a special chip, so the chip is swapped with a neighbour.
            var other = rest is [var second] ? second.coordinate : new(Math.Abs(first.coordinate.X - 1), first.coordinate.Y);
            game.Swap(first.coordinate, other);
        }
        else if (hand.Name == "swipe")
        {
            var arrow = hand.Transform.Find("arrow")!;
            // The drag runs half a slot to each side of the arrow, one slot in all. With slots 100
            // pixels apart and an arrow at x = 300 pointing right, it goes from 250 to 350.
            var half = (game.PixelOf(new Zentro.int2(1, 0)) - game.PixelOf(new Zentro.int2(0, 0))).Length() / 2;
            var way = Vector2.Normalize(Camera.Main!.WorldToScreen(arrow.ToWorld(-Vector3.UnitY)) - PixelOf(arrow.Object)) * half;
            game.Drag(PixelOf(arrow.Object) - way, PixelOf(arrow.Object) + way);
        }
        else
        {
            game.Press(PixelOf(hand));
            // Step 20 needs the pointer held down for 1.1 seconds; elsewhere this is a plain tap.
            game.Pass(Step == 20 ? 1.1f : 0);
            game.Release();
        }
    }
}
