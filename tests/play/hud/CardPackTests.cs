/*
 * Checks the packs that a match on the board wins, from the card popup to the moment the gains
 * reach the counters, and the praise that follows a strong move. WinPack makes the move that earns
 * a pack, and AssertCountersAgree then compares the screen with the server. Packs drawn as C are
 * claws: their prize comes from a separate collect_claw request, so the tests delay it, fail it or
 * fix its content, and read what was granted from the Paid list in ClawState.
 */
using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.UI;
using Zentro;

namespace Gemtide.Play.Tests;

public sealed class CardPackTests
{
    const string Popup = "pack/card";

    /// <summary>
    /// The stored file's folder and the case of its name don't matter to the search.
    /// </summary>
    static readonly EnumerationOptions AnyCaseAnywhere = new() { MatchCasing = MatchCasing.CaseInsensitive, RecurseSubdirectories = true };

    [Theory]
    [InlineData('M', 8, 0, false)]
    [InlineData('M', 8, 0, true)]
    [InlineData('S', 1, 0, false)]
    [InlineData('S', 5, 1, false)]
    [InlineData('S', 5, 1, true)]
    [InlineData('C', 1, 0, false)]
    [InlineData('C', 1, 0, true)]
    public void The_gains_of_a_pack_count_when_they_land_even_if_it_is_tapped_away(char pack, int amount, int shields, bool tap) =>
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(player => player.Shields.Set(shields));
            game.WinPack(pack, amount);
            game.Shows(Popup);
            game.Pass(1.2f);
            Assert.Equal($"x{amount}", game.TextOf("pack/amount"));
            // The player starts with 50 moves and has spent one. Even an M pack of 8 must not be
            // counted yet, as its gains haven't landed.
            Assert.Equal((49, shields), (game.Counters.Moves, game.Counters.Shields));
            if (pack == 'C')
            {
                // The claw's prize is known only after the server has answered, and it is shown in
                // one of two labels, depending on its kind.
                game.Until(() => game.State<ClawState>().Paid != null);
                var prize = game.State<ClawState>().Paid![0]!;
                Assert.Equal($"{(long)prize["amount"]!:N0}", game.TextOf(game.Shown("pack/coins") ? "pack/coins" : "pack/prize"));
            }

            if (tap)
                game.Tap(Screen.Size / 2);
            // A tap must close the popup almost at once; without one it closes by itself within
            // 2.5 seconds.
            game.UntilGone(Popup, tap ? 0.1f : 2.5f);
            game.AssertCountersAgree();
            Assert.Empty(game.Errors);
        });

    [Fact]
    public void A_claw_whose_request_has_failed_is_asked_for_again() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Code-", "HTTP ERROR");
        game.Network.Next("collect_claw", Faults.Status(500));
        game.WinPack('C', 1);
        game.Until(() => game.State<ClawState>().Paid != null);
        game.AssertCountersAgree();
    });

    [Fact]
    public void A_claw_can_bring_up_a_deck() => Isolated.Run(() =>
    {
        // With one entry in the list the draw can only give the green deck.
        using var game = PlayedGame.Start(player => player.Level = 3, server: Edits.Server(Edits.In("game", json =>
            json["clawPrizes"] = JsonNode.Parse("""[{ "gift": "CardDeck", "amount": 1, "deck": "Green", "weight": 1 }]"""))));
        game.WinPack('C', 1);

        game.Shows("pack/prize");
        game.Pass(1.7f);
        game.Picture("claw-deck");
        game.WatchDeck();
        game.CollectDeck();
        Assert.Empty(game.Errors);
    });

    [Theory]
    [InlineData(2.4, true)]
    [InlineData(4.5, true)]
    [InlineData(0, false)]
    public void A_claws_prize_that_is_late_for_its_popup_flies_once_without_an_error(double seconds, bool hasPopup) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Card_Pack_Experience");
        // Late serves here only as a delay: its empty response is thrown away, and then the real
        // request is made.
        game.Network.Next("collect_claw", async (ask, timeOut) =>
        {
            await Faults.Late(seconds)(() => Task.FromResult(new HttpResponseMessage()), timeOut);
            return await ask();
        });
        if (!hasPopup)
        {
            // The popup's stored file is overwritten so that it can't be loaded, and the prize
            // must arrive without it. Single makes the test fail if there isn't exactly one such
            // file.
            var stored = Directory.GetFiles(Folders.Data, "card_pack_experience", AnyCaseAnywhere).Single();
            File.WriteAllText(stored, "damaged");
        }

        int Flights() => game.Log.Count(line => line.Contains("flying delta"));
        game.WinPack('C', 1);
        game.Until(() => Flights() > 0);
        // Time for a second flight of the same prize, which the count below would reveal.
        game.Pass(3);

        Assert.False(PopupManager.IsAnyPopupInQueue());
        Assert.Equal(game.State<ClawState>().Paid!.Count, Flights());
        game.AssertCountersAgree();
        // With a popup no error at all is allowed. Without one the damaged file causes errors of
        // its own, so only those of PrizeMessageService are ruled out.
        Assert.DoesNotContain(game.Errors, error => hasPopup || error.Contains("PrizeMessageService"));
    });

    [Theory]
    [InlineData("..r")]
    [InlineData("M.r")]
    public void Praise_sounds_once_after_the_last_burst_and_the_pack(string row) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard(row, "rr.");
        game.PraiseNextMove();

        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Shows("praise/Sweet");
        game.Shows("praise/Gemtide");
        game.Step(10);
        // Null only if neither is on the screen: the first praise has gone and the pack hasn't
        // opened yet, as it waits for the last praise to end.
        Assert.Null(game.Shown("praise/Sweet") ?? game.Shown(Popup));
        game.UntilGone("praise/Gemtide", 2);
        // This second swap sends no move, and it must not set off the praise again.
        game.Swap(new int2(5, 7), new int2(6, 7));
        game.Pass(2);

        Assert.Single(game.Network.To("/move"));
        var sounds = game.Heard.ConvertAll(sound => sound.Name);
        // The last of the burst and praise sounds must be the praise, so no burst may sound after
        // it.
        Assert.Equal("Praise_4", sounds.Last(name => name.StartsWith("Destroying") || name.StartsWith("Praise")));
        Assert.Single(sounds, name => name.StartsWith("Praise"));
    });
}
