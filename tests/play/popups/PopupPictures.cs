/*
 * Shows popups and toasts at three screen sizes and measures their layout. The test opens the
 * out-of-moves popup, replaces it in turn by the popup of each command in a table, and finally
 * adds all the toasts together. After each stage Look takes a picture and inspects the active
 * graphics on the popup canvas and the message canvas. Prize builds the sample prizes, some with
 * amounts that need wide labels.
 */
using Feature.IdlePopup;
using Vexo.Services;
using Vexo.UI;
using static Vexo.App.NewsFeedService;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.Services.PrizeMessageService;
using static Vexo.UI.InGameMessagesService;

namespace Gemtide.Play.Tests;

/// <summary>Draws a picture of every popup and toast, and checks that nothing is cut off and no text is too small.</summary>
public sealed class PopupPictures
{
    const long TenDigits = 9_876_543_210;

    [Theory]
    [InlineData(1080, 1920)]
    [InlineData(432, 960)]
    [InlineData(720, 960)]
    public void Everything_is_on_the_screen_and_can_be_read(int width, int height) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Moves.Set(0));
        // Some of the prizes that the test shows can't be won by this player, so errors are logged.
        game.Expect("No implantation for giftType", "isn't open yet");
        game.Resize(width, height);
        new OutOfMovesPopupsFlowCommand().Execute();
        game.ShowsPopup(PopupsNames.OUT_OF_MOVES_POPUP);
        Look("out-of-moves");

        Message[] few =
            [Prize(AvailablePrizes.ExtraMoves, 10), Prize(AvailablePrizes.Coins, TenDigits), Prize(AvailablePrizes.CardDeck, 2)];
        // The types are read from the enum, so one that is added later gets drawn too, unless it
        // is excluded here.
        var every = Enum.GetValues<AvailablePrizes>().Except([AvailablePrizes.NONE, AvailablePrizes.Attack, AvailablePrizes.Steal]);
        var chest = new ChestObject.ChestData(CardDeckType.Brown, few);
        (string Name, GetPopupCommand Command)[] popups =
        [
            ("no-possible-moves", new GetPopupCommand(PopupsNames.NO_POSSIBLE_MOVES_POPUP).WithAutoShowPopup()),
            ("update", new GetPopupCommand(PopupsNames.FORCE_UPDATE_VERSION_POPUP).WithAutoShowPopup()),
            ("wait", new ShowIdlePopupCommand()),
            ("one-prize", new ShowGenericCollectPrizesExperiencePopupCommand(Prize(AvailablePrizes.Coins, 250_000, clawId: 7))),
            ("every-prize", new ShowGenericCollectPrizesExperiencePopupCommand(every.Select(type => Prize(type, 30)))),
            ("chest", new ShowChestOpeningExperiencePopupCommand().WithPopupData(chest).WithAutoShowPopup()),
            ("collect-chest", new GetPopupCommand(
                    PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE, AssetBundleType.Generic_Collect_Prizes_Experience)
                .WithPopupData(chest with { chestRarity = CardDeckType.Purple })
                .WithAutoShowPopup()),
            ("out-of-coins", new ShowOutOfCoinsPopupCommand().WithAutoShowPopup()),
        ];
        foreach (var (name, command) in popups)
        {
            // A popup must be open at this point: the first round destroys the out-of-moves popup,
            // each later one the popup of the round before. Otherwise the new popup would wait in
            // the queue and the old one would be measured again.
            PopupManager.Instance.CurrentPopup!.DestroyPopup();
            game.Pass(3);
            command.Execute();
            game.Until(() => PopupManager.Instance.CurrentPopup != null);
            game.Pass(name == "wait" ? 3.5f : 2.1f);
            Look(name);
        }

        // Some samples strain the labels: a long sentence, a negative ten-digit amount, and a name
        // with size markup that would upset the layout if it were applied.
        InGameMessageBase[] toasts =
        [
            new ConnectionLostMessage(),
            new SlowConnectionMessage(),
            new SystemMessage { mainMessageText = "Your purchase could not be completed. Please try again later." },
            new DigMessage(),
            new NewsFeedMessage { guid = 11, avatar = 3, name = "Captain Barnacle", type = NewsFeedItemType.Attacked },
            new NewsFeedMessage { guid = 12, fname = "<size=900>Mo", type = NewsFeedItemType.Shielded },
            new NewsFeedMessage { guid = 13, avatar = 7, name = "Coralie", type = NewsFeedItemType.Stolen, vexoCoinsDelta = -TenDigits },
        ];
        foreach (var toast in toasts)
            InGameMessagesService.Instance.AddInGameMessage(toast);
        game.Pass(1);
        Look("toasts");

        void Look(string name)
        {
            // Only the width tells the screen sizes apart in the picture's name, so a further size
            // needs a width other than 1080, 432 and 720.
            game.Picture($"popup-{name}-{width}");
            foreach (var canvas in new[] { Referencer.Instance._popupCanvas, Referencer.Instance._inGameMessagesCanvas })
            {
                var screen = canvas.Rect.WorldArea;
                var shown = canvas.GetAllInChildren<Graphic>().FindAll(graphic => graphic.IsActiveAndEnabled);
                // A Fit of 0.7 passes and 0.69 fails. Labels under a mask are included here,
                // unlike in the next check.
                Assert.All(shown.OfType<Label>(), label => Assert.True(label.Fit >= 0.7f, $"{name}: \"{label.Text}\" is tiny"));
                // Graphics under a RectMask are left out, because the mask clips them and scrolled
                // content may reach past the screen. The others get a tolerance of 0.01 on each
                // side: with the screen's left edge at 0, a graphic at -0.005 passes and one at
                // -0.02 fails.
                Assert.All(shown.Where(graphic => graphic.GetInParent<RectMask>() == null), graphic => Assert.True(
                    graphic.Rect.WorldArea is var area && area.X > screen.X - 0.01f && area.XMax < screen.XMax + 0.01f
                    && area.Y > screen.Y - 0.01f && area.YMax < screen.YMax + 0.01f, $"{name}: {graphic.Transform.Path} is cut"));
            }
        }
    });

    static Message Prize(AvailablePrizes type, long amount, int clawId = 0) => new()
    {
        giftType = type,
        amount = amount,
        clawId = clawId,
        envelopeId = CardDeckType.Purple,
        couponSource = FREE_PRIZES,
    };
}
