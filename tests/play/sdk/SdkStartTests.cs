/*
 * Tests how the SDK starts beside the game: with the consent question open, in a desktop process,
 * with services that fail and with damaged files. Most tests run the game inside Isolated.Run,
 * prepare faults between Launch and UntilBoard, and then play a move to show that the game works
 * whatever the SDK did. Core.IsInitialized tells whether the SDK itself came up. The nested
 * services at the end are found by their type names, which the test data spells out.
 */
using Feature.Location;
using Pelagon.StandIns;
using ConfigTools = Pelagon.ConfigTools;
using Core = Pelagon.Core;

namespace Gemtide.Play.Tests;

public class SdkStartTests
{
    [Fact]
    public void The_consent_question_comes_once_and_the_game_loads_below_it()
    {
        using var home = new ScratchFolder();
        var path = home.Path;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Launch(home: path, consent: null);
            game.Shows("ConsentDialog");
            game.UntilLoaded();
            game.Pass(3);
            game.Picture("consent");
            // The swipe goes to the board although the dialog covers it, and the coins on the
            // server must not change.
            Assert.False(game.BoardTakesASwipe());

            game.Tap("ConsentDialog/panel/no");
            Assert.Contains(Audio.Sounding, sound => sound.Name == "VexoButtonClickEffect");
            game.UntilGone("ConsentDialog");
            Assert.True(game.BoardTakesASwipe());
        });
        // The second run uses the same folder, so the "no" has to come from what the first one
        // stored. The SDK must start even with that answer.
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            Assert.Equal((true, false, false), (Core.IsInitialized, LocalConsent.Answer, ConsentDialog.IsShown));
        });
    }

    [Fact]
    public void The_tutorial_waits_until_the_consent_question_is_gone() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch(server: options => options with { NewPlayersGetTutorial = true }, consent: null);
        game.UntilLoaded();
        game.Pass(10);
        Assert.Null(game.Shown("step1"));

        game.Tap("ConsentDialog/panel/yes");
        // Checks the slots anew in each frame until the first step is shown and the build panel is
        // filled, so a slot that is locked only briefly is noticed too.
        for (game.Pass(0.2f); game.Shown("step1") == null || !LocationController.Instance.IsBuildPanelFilled; game.Step())
            Assert.All(game.Field.slots.all.Values, slot => Assert.True(slot.interactable));
        Assert.False(ConsentDialog.IsShown);
        new Pupil(game).PlayUntil(() => Pupil.Step > 1);
    });

    [Fact]
    public void In_the_real_window_the_services_start_without_a_warning()
    {
        using var home = new ScratchFolder();
        // The settings have to be in the folder before the process starts with it.
        File.WriteAllText(Path.Combine(home.Path, "settings.txt"), "StandIn_Consent =1\nTesterGUIVisibilityKey =1\n");
        using var program = new DesktopProcess("--data", home.Path, "--debug");
        program.SecondsUntil("Playable");
        program.Until("Social network stand-in: app opened");
        program.Until("Analytics stand-in: event no_tablet");
        program.AskToEnd();

        // Warnings that mention "sound" are let through, but an error fails the test whatever it
        // says.
        Assert.DoesNotContain(program.Log, line => (line.StartsWith("warning") && !line.Contains("sound")) || line.StartsWith("error"));
    }

    [Theory]
    [InlineData("audioServiceType", "Gemtide.Play.Tests.SdkStartTests+Circular", "Cyclic dependency")]
    [InlineData("audioServiceType", "Gemtide.Play.Tests.SdkStartTests+Throwing", "Throwing")]
    [InlineData("sceneComponentHostServiceType", "Gone", "Services Facade Config|Missing required services")]
    public void When_the_start_of_the_SDK_fails_the_game_is_played(string slot, string service, string errors) => Isolated.Run(() =>
    {
        // The services are named as text, with "+" before a nested type, so this assembly must be
        // registered before the patch names them.
        Types.Register(typeof(SdkStartTests).Assembly);
        using var game = PlayedGame.Launch();
        ConfigTools.ApplyPatch($$"""{"servicesFacade":{"servicesConfig":{"{{slot}}":"{{service}}"} } }""", permanent: false);
        Array.ForEach(errors.Split('|'), error => game.Expect(error));

        game.UntilBoard();
        game.PlayBestMove();

        Assert.False(Core.IsInitialized);
        // The bar separates several expected errors: the "Gone" row needs both "Services Facade
        // Config" and "Missing required services", each in some line.
        Assert.All(errors.Split('|'), error => Assert.Contains(game.Errors, line => line.Contains(error)));
    });

    [Fact]
    public void A_damaged_patch_and_cache_stop_neither_the_SDK_nor_the_game() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Launch();
        ConfigTools.ApplyPatch("""{"CoreAssets":{"timeout":5}}""", permanent: true);
        ConfigTools.ResetConfigCache();
        // Both files break off inside a string, so neither is valid JSON. They are written after
        // the permanent patch, so that the damaged text is what the start finds.
        File.WriteAllText(Path.Combine(Folders.Data, "lastPatch.json"), """{"CoreAssets":{"ti""");
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folders.Data, "Temp")).FullName, "page.meta"), "{\"file");
        game.Expect("lastPatch.json can't be read");

        game.UntilBoard();
        game.PlayBestMove();

        Assert.True(Core.IsInitialized);
    });

    /// <summary>A service that doesn't say which services it requires. It therefore waits for all services, itself included.</summary>
    public class Circular : Pelagon.CoreService, Pelagon.IAudioService
    {
        protected override void Initialize() => throw new InvalidOperationException("Throwing");

        protected override void Deinitialize() { }
    }

    /// <summary>
    /// The empty attribute says that no service is required. Nothing has to be waited for, so the
    /// inherited Initialize runs and throws the message that the test expects.
    /// </summary>
    [Pelagon.RequiredServices]
    public sealed class Throwing : Circular;
}
