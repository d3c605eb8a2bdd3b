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
        var (left, right) = ((Screen.Width - Screen.Middle.X) / 2, (Screen.Width + Screen.Middle.X) / 2);
        AssertWide();

        game.Tap("counters/menu");
        game.Pass(1);
        AssertWide();

        // The dimmed ground closes what lies on it, also where the middle has ended.
        game.Tap(new Vector2(left - 200, 300));
        game.UntilGone("Menu/panel");
        game.OpenVillage();
        AssertWide();

        void AssertWide()
        {
            Assert.All(Target.All(new Random(1)), target =>
            {
                var area = target.Object.Rect.WorldArea;
                var (from, to) = (Camera.Main!.WorldToScreen(area.Min.XYZ).X, Camera.Main.WorldToScreen(area.Max.XYZ).X);
                if (to - from < Screen.Middle.X)
                    Assert.True(from >= left - 1 && to <= right + 1, $"{target.Path} lies at {from} to {to}");
            });
            var picture = Camera.Main!.TakePicture(Screen.Width, Screen.Height);
            var empty = Camera.Main.Background;
            for (var y = 0; y < picture.Height; y += 100)
                foreach (var x in new[] { 0, picture.Width - 1 })
                    Assert.NotEqual([Byte(empty.R), Byte(empty.G), Byte(empty.B)], picture.Bytes.Skip((y * picture.Width + x) * 4).Take(3));
        }

        static byte Byte(float part) => (byte)MathF.Round(part * 255);
    });
}
