/*
 * Checks that the answer to the consent dialog decides what the attribution, analytics and social
 * services may do. A test starts the host with or without an answer, taps a button, lets time pass
 * and compares service states with the recorded events and log lines. It also covers a consent
 * type that has no view, and login tokens in text output.
 */
using Pelagon.Attribution;
using Pelagon.Facebook;
using Pelagon.Firebase;
using Pelagon.Privacy;
using Pelagon.StandIns;

namespace Pelagon.Tests;

public class ConsentTests
{
    [Theory]
    [InlineData("yes")]
    [InlineData("no")]
    public void The_services_wait_for_the_answer_and_report_only_after_a_yes(string answer) => Isolated.Run(() =>
    {
        using var sdk = new SdkHost(consent: null);
        // A restart with the question still open must leave one dialog, not two.
        sdk.Restart();
        var (attribution, social) = (Core.GetService<IAttributionService>()!, Core.GetService<IFacebookService>()!);
        // Logged before there is an answer: the event has to wait, then be sent after a yes and
        // dropped after a no.
        social.LogLevelEvent(5);
        sdk.Pass(1);
        Assert.Equal((true, false, false), (Core.IsInitialized, attribution.IsAttributionProviderStarted, social.IsSdkInitialized));
        Assert.Single(Scene.FindAll<ConsentDialog>());

        sdk.Tap(answer);
        // The other button is tapped as well, to show that the first answer stands.
        sdk.Tap(answer == "yes" ? "no" : "yes");
        sdk.Pass(1);

        var agreed = answer == "yes";
        var id = Core.GetService<IAdvertisingIdService>()!.GetAdvertisingIdInfoAsync();
        sdk.Step();
        Assert.False(ConsentDialog.IsShown);
        // Both services start after either answer. A no shows in the blank advertising identifier,
        // the tracking flag and the missing events.
        Assert.Equal((ConversionStatus.Received, true), (attribution.ConversionDataStatus, social.IsSdkInitialized));
        Assert.Equal((agreed, agreed), (id.Result.Id != Guid.Empty.ToString(), LocalSocialNetwork.IsAdvertiserTrackingEnabled));
        Assert.Equal(agreed ? ["no_tablet", "ad_fill"] : [], sdk.Events("Analytics"));
        Assert.Equal(agreed ? ["fb_mobile_level_achieved"] : [], sdk.Events("Social network"));
        Assert.Equal(agreed, sdk.Log.Any(line => line.Contains("stand-in")));
        Assert.DoesNotContain(sdk.Log, line => line.Contains(Device.Id));
        Assert.Empty(sdk.Errors);
    });

    [Fact]
    public void Consent_that_is_taken_back_stops_the_events() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var consent = Core.GetService<IConsentService>()!;
        var changes = new List<ConsentType>();
        consent.ConsentChanged += changes.Add;

        consent.OpenConsentManagementAsync();
        sdk.Pass(0.5f);
        sdk.Tap("no");
        sdk.Step(4);
        // Clears what was logged so far, so that the empty log below speaks for the two late
        // events.
        sdk.ForgetRecords();
        Core.GetService<IFirebaseService>()!.LogEvent("late");
        Core.GetService<IAttributionService>()!.SendEvent("late");

        // One no changes two consents, the legal one first.
        Assert.Equal([ConsentType.Legal, ConsentType.AdvertisingIdentifier], changes);
        Assert.Equal((ConsentStatus.Denied, false), (consent.GetConsentStatus("local-ads"), LocalSocialNetwork.IsAutoLogAppEventsEnabled));
        Assert.Empty(sdk.Log);
    });

    [Fact]
    public void A_consent_without_a_view_is_unavailable_and_cannot_be_asked_for() => Isolated.Run(() =>
    {
        // Leaves consent type 1 without the name of a view.
        using var sdk = new SdkHost(patch: """{"consent":{"consentTypeViewConfigurations":{"1":{"consentViewTypeName":""}}}}""");
        var consent = Core.GetService<IConsentService>()!;

        Assert.Equal(ConsentStatus.Unavailable, consent.AdvertisingIdentifierStatus);
        // Result is read without a step, so the refusal has to be there at once.
        Assert.Equal("Unable to ask for consent. Unsupported consent type.", consent.AskForConsentAsync(ConsentType.All).Result.Error);
        Assert.False(Core.GetService<IAttributionService>()!.IsAttributionProviderStarted);
    });

    /// <summary>
    /// RawResult repeats both tokens, so leaving out just the two token properties wouldn't be
    /// enough.
    /// </summary>
    [Fact]
    public void A_login_result_never_shows_its_tokens() => Assert.DoesNotContain("secret", new LoginResult
    {
        AccessTokenString = "secret-1",
        AuthenticationTokenString = "secret-2",
        RawResult = """{"a":"secret-1","b":"secret-2"}""",
    }.ToString());
}
