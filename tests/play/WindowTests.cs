/*
 * Plays the game in wide windows and checks that controls stay in the middle while scenery fills
 * the sides, and that a tap beside the middle closes the panel, popup or page on top. Each test
 * runs within Isolated.Run on a game it disposes of. The layout check sees only what is on screen
 * at that moment, so it is repeated after each change of screen.
 */
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class WindowTests
{
    [Fact]
    public void In_a_wide_window_the_controls_keep_to_the_middle_and_the_scenery_goes_on_to_the_edges() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(player => player.Level = 6);
        game.Resize(3440, 1440);
        game.UntilLoaded();
        game.UntilBoard();
        AssertWide();
        game.InMenu();
        AssertWide();
        game.Tap("Menu/panel/close");
        game.UntilGone("Menu/panel");
        game.OpenVillage();
        AssertWide();

        static void AssertWide()
        {
            // The middle is centred: with a screen 3440 wide and a middle of 1000, its edges lie
            // at 1220 and 2220.
            var (left, right) = ((Screen.Width - Screen.Middle.X) / 2, (Screen.Width + Screen.Middle.X) / 2);
            Assert.All(Target.All(new Random(1)), target =>
            {
                var area = target.Object.Rect.WorldArea;
                var (from, to) = (Camera.Main!.WorldToScreen(area.Min.XYZ).X, Camera.Main.WorldToScreen(area.Max.XYZ).X);
                // Targets as wide as the middle or wider are skipped, and one pixel is allowed for
                // rounding.
                if (to - from < Screen.Middle.X)
                    Assert.True(from >= left - 1 && to <= right + 1, $"{target.Path} lies at {from} to {to}");
            });

            var picture = Camera.Main!.TakePicture(Screen.Width, Screen.Height);
            var empty = Camera.Main.Background;
            // Samples the outermost pixels of every hundredth row. A pixel takes four bytes, of
            // which the first three are compared; the bare background colour would mean that
            // nothing was drawn there.
            for (var y = 0; y < picture.Height; y += 100)
                foreach (var x in new[] { 0, picture.Width - 1 })
                    Assert.NotEqual([Byte(empty.R), Byte(empty.G), Byte(empty.B)], picture.Bytes.Skip((y * picture.Width + x) * 4).Take(3));
        }

        static byte Byte(float part) => (byte)MathF.Round(part * 255);
    });

    [Fact]
    public void A_click_on_the_dimmed_scenery_beside_the_middle_closes_what_lies_on_top() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.Resize(1920, 1080);
        var beside = new Vector2(100, 300);
        game.InMenu();
        game.Tap(beside);
        game.UntilGone("Menu/panel");

        game.InMenu("edit-profile");
        game.Until(() => PopupManager.Instance.CurrentPopup != null);
        game.Pass(1);
        game.Tap(beside);
        game.UntilNoPopup();

        game.OpenLevelMap();
        game.TapLevelButton(1);
        game.UntilPage("LevelSelected");
        game.Tap(beside);
        game.UntilPage("Map");
    });
}
