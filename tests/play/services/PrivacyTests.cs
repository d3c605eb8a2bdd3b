/*
 * Tests that the game records nothing about the player without consent: before the question is
 * answered, after a "no", and until the next "yes". Events and advert hits are read from the test
 * server, the rest from the log, the push tags and the stored settings. AssertNothingIsNoted
 * checks all these places together. The tests first cause records where they can, since an empty
 * list proves little if nothing would have been recorded anyway.
 */
using Pelagon.StandIns;
using Vexo.Analytics;

namespace Gemtide.Play.Tests;

public sealed class PrivacyTests
{
    /// <summary>
    /// The revenue key must stay first. The test that answers "yes" in the tutorial shows no
    /// adverts and skips it with [1..], while the test with adverts asks for all keys.
    /// </summary>
    static readonly string[] SettingsOfNotes =
    [
        "NV_LIFETIME_REVENUE", "NVSDK_ad_source", "event_no_tablet_tracked",
        "StandIn_AdvertisingId", "StandIn_AnalyticsId", "StandIn_AttributionId",
    ];

    [Theory]
    [InlineData("yes")]
    [InlineData("no")]
    public void Nothing_is_recorded_before_the_question_is_answered_or_after_a_no(string answer) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(server: options => options with { NewPlayersGetTutorial = true }, consent: null);
        game.UntilLoaded();
        game.Pass(5);
        AssertNothingIsNoted(game);

        // Neither Escape nor a tap near the corner may count as an answer. The dialog must still
        // be there for the tap that follows.
        game.Strike(Key.Escape);
        game.Tap(Vector2.One);
        game.Pass(1);
        game.Tap($"ConsentDialog/panel/{answer}");
        new Pupil(game).PlayUntil(() => Pupil.Step > 3);

        if (answer == "no")
        {
            AssertNothingIsNoted(game);
            return;
        }

        // Groups the events by St1, so that "popup" leads to texts like "first_open impression". A
        // missing group is empty and fails the comparison instead of throwing.
        var events = game.Server.ClientEvents.ToLookup(sent => sent.St1, sent => $"{sent.St2} {sent.Name}");
        Assert.Equal(["first_open impression"], events["popup"]);
        Assert.Equal(["registration click", "build impression", "build click"], events["ftue"].Take(3));
        Assert.Contains(game.Log, line => line.StartsWith("Install attribution stand-in: start "));
        Assert.All(SettingsOfNotes[1..], key => Assert.True(Settings.Has(key)));
    });

    [Fact]
    public void A_no_in_the_settings_deletes_all_records_and_nothing_is_recorded_until_the_next_yes() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        WatchThreeAdverts();
        Assert.NotEmpty(game.Server.ClientEvents);
        Assert.NotEmpty(game.Server.PromoHits);
        Assert.NotEmpty(LocalPush.Tags);
        Assert.All(SettingsOfNotes, key => Assert.True(Settings.Has(key), key));
        var earlierId = SentId();

        // The game repeats this request until the server receives it, but must stop when the player answers "no".
        game.Network.Always("promo/seen", Faults.Refused);
        WatchThreeAdverts();
        Answer("no");
        // With the network healed, a request that is still repeated would now arrive and be found
        // by the checks below.
        game.Network.Heal();
        game.Until(() => game.Server.ClientEvents.Count == 0);
        // Drops the lines from the time before the "no", which would otherwise fail the check of
        // the log.
        game.ForgetRecords();
        AssertNothingIsNoted(game);
        game.Relogin();
        game.OpenedAddresses.Clear();
        WatchThreeAdverts();
        // The install button must still open its address without consent; only the recording
        // stops.
        Assert.Single(game.OpenedAddresses);
        AssertNothingIsNoted(game);

        Answer("yes");
        WatchThreeAdverts();
        // The "yes" must lead to a new ID, so that later records can't be joined to the deleted
        // ones.
        Assert.DoesNotContain(SentId(), new[] { earlierId, $"{Guid.Empty}" });
        Assert.True(Settings.Has("NV_LIFETIME_REVENUE"));

        void WatchThreeAdverts()
        {
            for (var i = 0; i < 3; i++)
            {
                game.AskForAdvert();
                game.WatchAdvert(() =>
                {
                    if (game.Shown("stage/install") != null)
                        game.Tap("stage/install");
                });
            }
            game.Pass(1);
        }

        // Cuts the ID out of the query: "a=1&advertising=X&b=2" gives "X". Single requires exactly
        // one click among the hits, so the earlier ones must be gone before the second call.
        string SentId() => game.Server.PromoHits.Single(hit => hit.Kind == "click").Query.Split("&advertising=")[1].Split('&')[0];

        // Opens the question twice. Escape must first leave the old answer in place, and only then
        // is the new one given. The menu is closed again, so that adverts can follow.
        void Answer(string answer)
        {
            game.InMenu("open-settings");
            game.Picture($"menu-privacy-before-{answer}");
            var before = game.TextOf("consent/answer");
            game.Tap("consent");
            game.Pass(1);
            game.Picture("consent-again");
            game.Strike(Key.Escape);
            game.UntilGone("ConsentDialog");
            Assert.Equal(before, game.TextOf("consent/answer"));

            game.Tap("consent");
            game.Pass(1);
            game.Tap($"ConsentDialog/panel/{answer}");
            game.UntilGone("ConsentDialog");
            Assert.Equal(answer == "yes" ? "Notes on" : "Notes off", game.TextOf("consent/answer"));
            game.Tap("Menu/panel/close");
            game.UntilGone("Menu/panel");
        }
    });

    [Fact]
    public void A_no_that_did_not_reach_the_server_is_sent_again_at_the_next_login() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Code-", "HTTP ERROR");
        game.Until(() => game.Server.ClientEvents.Count > 0);
        // Only the next request to forget the events fails. The second of waiting lets that happen
        // before the login, which must send it again.
        game.Network.Next("forget_client_events", Faults.Status(500));
        LocalConsent.Answer = false;
        game.Pass(1);
        game.Relogin();
        game.Until(() => game.Server.ClientEvents.Count == 0);
    });

    static void AssertNothingIsNoted(PlayedGame game)
    {
        Assert.Empty(game.Server.ClientEvents);
        Assert.Empty(game.Server.PromoHits);
        // Warnings and worse may reach the remote log without consent. Levels from 0 up to just
        // below a warning may not, and negative ones are ignored.
        Assert.DoesNotContain(game.Server.RemoteLog, line => line.Level is >= 0 and < (int)KibanaLogData.LogLevel.Warning);
        Assert.DoesNotContain(game.Log, line => line.Contains(" stand-in: "));
        Assert.Empty(LocalPush.Tags);
        Assert.All(SettingsOfNotes, key => Assert.False(Settings.Has(key), key));
    }
}
