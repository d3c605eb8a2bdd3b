/*
 * Checks two views of a level by their numbers: the width of the score bar with the place of its
 * notches, and the opacity of an overlay while its sprite changes.
 */
using ZMatchThree.Core;

namespace Gemtide.Game.Tests.Match3;

public sealed class LevelViewTests
{
    [Fact]
    public void The_score_bar_grows_from_its_least_width_and_the_notches_stand_at_their_scores() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var bar = new SceneObject("bar").Add<ScoreBar>();
        bar.Rect.Size = new Vector2(200, 30);
        (bar.fillRect, bar.widthMin) = (new SceneObject("fill", bar.Transform).Rect, 20);
        var notch = new SceneObject("notch", bar.Transform).Add<StarNotch>();

        notch.Place(new LevelStars { First = 100, Second = 200, Third = 400 });

        // The third star stands at the full width, so 100 of 400 points lies at a quarter of 200.
        Assert.Equal(50, notch.Rect.AnchoredPosition.X);
        // The fill grows from 20 to 200, so one half gives 20 + 0.5 * 180 = 110. Values above 1
        // are capped, and zero or NaN shows no fill.
        foreach (var (value, width) in new[] { (0.5f, 110f), (0, 0), (1.5f, 200), (float.NaN, 0) })
        {
            bar.SetFillValue(value);
            Assert.Equal(width, bar.fillRect.Object.ActiveSelf ? bar.fillRect.Size.X : 0);
        }
    });

    [Fact]
    public void An_overlay_fades_out_before_the_next_one_fades_in() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var (first, second) = (Resources.Load<Sprite>("special-bomb"), Resources.Load<Sprite>("special-rainbow"));
        var picture = new SceneObject("overlay").Add<SpriteRenderer>();
        var overlay = picture.Object.Add<ContentOverlay>();

        // Opacity changes by 1 per second and stops at 0.5. The first sprite falls from 0.3 to 0.1
        // and is replaced only after reaching zero.
        foreach (var (wanted, seconds, shown, alpha) in new[]
        {
            (first, 0.3f, first, 0.3f), (second, 0.2f, first, 0.1f), (second, 1, second, 0.5f), (null, 0.6f, null, 0),
        })
        {
            overlay.SetOverlay(wanted);
            host.Pass(seconds);
            Assert.Same(shown, picture.Sprite);
            Assert.Equal(alpha, picture.Color.A, 0.02f);
        }
    });
}
