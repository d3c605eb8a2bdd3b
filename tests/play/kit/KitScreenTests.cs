/*
 * Walks through the store and the settings as a player would, and compares what the screens show
 * with the inventory, the log, the server and the saved settings. The store test uses two isolated
 * runs over one home folder, so the second sees only what the first has saved. The settings test
 * goes from the menu to the map and then into a level, where the same sidebar also offers ways
 * out.
 */
using Zentro;
using ZMatchThree.Meta;

namespace Gemtide.Play.Tests;

public sealed class KitScreenTests
{
    [Fact]
    public void The_store_sells_once_for_shells_and_for_a_price_and_the_goods_survive_a_restart()
    {
        using var folder = new ScratchFolder();
        var home = folder.Path;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.StartAsDeveloper(home);
            var coins = game.Server.ReadPlayer().Coins.Total;
            game.OpenLevelMap();
            game.Tap("map/top/shells");
            game.UntilPage("Store");
            // Empties the stock, because the exact totals checked later must not depend on what a
            // new player owns.
            PlayerData.inventory.SpendItems("Shells", int.MaxValue);
            PlayerData.inventory.SpendItems("Mallet", int.MaxValue);
            // The inventory was changed behind the screen's back, so the store is told to redraw
            // before its buttons are checked.
            UIRefresh.Invoke();
            Assert.Null(game.Shown("MalletPack/buy"));

            // The first round closes the purchase and the second one buys. The price is checked at
            // the start of both, so the chest must be on sale again after the closed purchase.
            foreach (var answer in new[] { "close", "buy" })
            {
                Assert.Contains("1.99 USD", game.Find("ShellChest/buy").GetInChildren<Label>()!.Text);
                game.Tap("ShellChest/buy");
                game.AnswerPurchase(answer);
                game.Pass(0.6f);
            }

            game.Tap("MalletPack/buy");
            game.Pass(0.5f);
            game.Picture("kit-store");
            Assert.Equal("1,940", game.Find("store/panel/shells").GetInChildren<Label>()!.Text);
            // Single fails on no match as well as on two, so the closed purchase must have logged
            // nothing and the completed one exactly one event.
            Assert.Single(game.Log, "event: IAP_Purchased\nSKU: shell_chest");
            Assert.Single(game.Log, "event: StorePack_Redeem\nstoreItemID: MalletPack");
            Assert.Equal(coins, game.Server.ReadPlayer().Coins.Total);
        });
        Isolated.Run(() =>
        {
            using var game = PlayedGame.StartAsDeveloper(home);
            Assert.Equal((1940, 3), (PlayerData.inventory.GetItemCount("Shells"), PlayerData.inventory.GetItemCount("Mallet")));
        });
    }

    [Fact]
    public void The_settings_set_a_volume_and_in_a_level_they_lead_out_of_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartAsDeveloper();
        game.InMenu("open-settings", "music/toggle", "Menu/panel/close");
        game.OpenLevelMap();
        game.Tap("map/top/settings");
        game.Pass(1);
        // On the map the sidebar has no buttons; RESTART and LEAVE LEVEL are looked for only
        // inside a level.
        Assert.Empty(Buttons());
        game.Tap("ComposedSlider/slider");
        // Rounding to two places allows for the exact pixel that the tap hits. The music is at 0
        // since it was toggled in the menu.
        Assert.Equal((0.5f, 0), (MathF.Round(SoundController.SoundVolume, 2), SoundController.MusicVolume));
        Assert.Equal(SoundController.SoundVolume, Settings.GetFloat("SOUND_EFFECTS_VOLUME"));
        var saved = GameSettings.Instance!.GetModule<AudioSettings>().Clone()!;
        Assert.Equal((SoundController.SoundVolume, 0), (saved.SoundVolume, saved.MusicVolume));
        game.Tap("ComposedTitle/close");
        game.UntilGone("Sidebar");

        var field = game.EnterLevel(2);
        Choose("RESTART");
        // A restart creates a new field, so the wait compares references; the page alone could
        // still belong to the old level.
        game.Until(() => game.LevelField is { } next && next != field && Page.GetCurrent()!.ID is "Field" or "Boosters");
        game.EnterLevel(2);
        Choose("LEAVE LEVEL");
        game.UntilPage("Map");
        Assert.Null(game.LevelField);

        IEnumerable<Label> Buttons() =>
            game.Find("Sidebar").GetAllInChildren<Zentro.ComposedPages.ComposedButton>().Select(button => button.GetInChildren<Label>()!);

        // Needs a running level: it goes through the pause page to the settings, taps the one
        // button with this text, and returns once the sidebar has gone.
        void Choose(string text)
        {
            game.Tap(game.PixelOf(Behaviour.GetByID<Button>("Bind.Pause")!.Object));
            game.UntilPage("Pause");
            game.Tap("paused/panel/settings");
            game.Pass(1);
            game.Picture("kit-settings");
            game.Tap(game.PixelOf(Buttons().Single(label => label.Text == text).Object));
            game.UntilGone("Sidebar");
        }
    });
}
