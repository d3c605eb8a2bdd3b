/*
 * Checks what Return and Escape do with and without an open window. One test goes through popups
 * after the last move is spent, the other through a sign-in window on top of the tester overlay.
 * Both use Strike, which lets time pass after each key so that windows can open or close before
 * the next check.
 */
using Vexo.UI;
using Zentro;

namespace Gemtide.Play.Tests;

public sealed class KeyTests
{
    [Fact]
    public void Return_presses_the_green_button_and_escape_closes_what_lies_on_top() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(1));
        game.SetBoard("..r", "rr.");
        Strike(game, Key.Return, Key.Escape);
        Assert.Empty(game.Network.To("/move"));

        game.Swap(new int2(2, 1), new int2(2, 0));
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        Strike(game, Key.Return);
        game.ShowsPopup(PopupsNames.COIN_STORE_POPUP);
        // The first Return led from the popup to the store, but here the same key must not start a
        // purchase.
        Strike(game, Key.Return);
        Assert.Null(game.Shown("PurchaseWindow"));
        Strike(game, Key.Escape);
        game.UntilNoPopup();
    });

    [Fact]
    public void Escape_leaves_the_name_then_the_sign_in_window_and_then_the_overlay_behind_it() => Isolated.Run(() =>
    {
        Device.IsDebugBuild = true;
        using var game = PlayedGame.Start();
        game.UntilBoard();
        DevOptions.Current.ShowTarvokDebugger();
        TesterOverlayTests.Use(game, "Facebook/header", "Login/header", "Login/content/Login");
        game.Expect("Facebook login cancelled");
        game.Pass(1);

        var name = game.Find("account-name").Get<TextField>()!;
        // At 3 the name has the focus and both windows are shown; the focus is gone at 2, the
        // sign-in window at 1 and the overlay at 0.
        for (var left = 3; left >= 0; left--)
        {
            Assert.Equal(
                (left > 2, left > 1, left > 0),
                (name.IsFocused, game.Shown("TestAccountWindow") != null, game.Shown("TesterGUI") != null));
            Strike(game, Key.Escape);
        }
    });

    static void Strike(PlayedGame game, params Key[] keys)
    {
        foreach (var key in keys)
        {
            game.Strike(key);
            game.Pass(1);
        }
    }
}
