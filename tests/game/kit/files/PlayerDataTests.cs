/*
 * Tests what the player keeps between runs and how the shipped texts are read: saved progress and
 * lives, a copy brought in from outside, and the choice of language. The tests run in Isolated.Run
 * around a KitHost. State passes from one run to the next through a shared home folder.
 * ShipLanguages swaps the shipped folder, which has to happen before the host is made.
 */
using Zentro;
using ZMatchThree.Meta;

namespace Gemtide.Game.Tests.Kit;

public sealed class PlayerDataTests
{
    [Fact]
    public void The_state_at_quitting_is_saved_and_lives_refill_while_the_app_is_closed()
    {
        using var scratch = new ScratchFolder();
        var home = scratch.Path;

        Isolated.Run(() =>
        {
            using var kit = new KitHost(home: home);
            var lives = Integration.Get<LifeSystem>()!;
            for (var i = 0; i < 3; i++)
            {
                lives.LockLife();
                lives.BurnLife();
            }
            // This life is locked but not burned. Nothing here saves by hand, so the disposal of
            // the host has to write the state.
            lives.LockLife();
            PlayerData.levelProgress.GetWorldPropgress("")!.SetBestScore("1", 700);
            GameSettings.Instance!.Set("price", "0.99 €");
        });

        Isolated.Run(() =>
        {
            var later = new ManualClock();
            later.Advance(TimeSpan.FromMinutes(45));
            using var kit = new KitHost(home: home, clock: later);

            Assert.Equal(700, PlayerData.levelProgress.GetWorldPropgress(null, createNew: false)?.GetBestScore("1"));
            Assert.Equal("0.99 €", GameSettings.Instance!.Get("price"));
            // Of five lives three were burned and the locked one is lost with the restart, while
            // 45 minutes bring back two at 20 minutes each: 5 - 3 - 1 + 2 = 3. The 15 minutes
            // below complete 60 and bring the third.
            Assert.Equal((5 - 3 - 1 + 2, false), (PlayerData.life.count, PlayerData.life.lifeLock));

            later.Advance(TimeSpan.FromMinutes(15));
            kit.Pass(2);
            Assert.Equal(4, PlayerData.life.count);

            // With the clock set back two days, the next life must still come after 20 minutes and
            // not after two days.
            later.Shift(TimeSpan.FromDays(-2));
            kit.Pass(2);
            later.Advance(TimeSpan.FromMinutes(20));
            kit.Pass(2);
            Assert.Equal(5, PlayerData.life.count);
            Assert.Empty(kit.Errors);
        });
    }

    [Fact]
    public void A_copy_from_outside_replaces_the_progress_only_if_it_is_newer() => Isolated.Run(() =>
    {
        using var kit = new KitHost();
        // The day-2 state is saved last and so is the current one: day 1 is refused, day 3 is
        // accepted, and force brings day 1 back whatever its date.
        var old = Saved(score: 1, day: 1);
        var newest = Saved(score: 3, day: 3);
        Saved(score: 2, day: 2);

        PlayerData.SetRawData(old);
        Assert.Equal(2, World().GetBestScore("a"));
        PlayerData.SetRawData(newest);
        Assert.Equal(3, World().GetBestScore("a"));
        PlayerData.SetRawData(old, force: true);
        Assert.Equal(1, World().GetBestScore("a"));

        new PlayerDataConflictPopup(PlayerData.RawDataToModules(old), PlayerData.RawDataToModules(newest)).Show();
        kit.Pass(1);
        kit.Picture("save-conflict");
        kit.Tap("ComposedButton");
        kit.Pass(1);
        Assert.Equal((3, null), (World().GetBestScore("a"), kit.Shown("FullScreen")));

        static LevelProgressModule.World World() => PlayerData.levelProgress.GetWorldPropgress("world")!;

        static Dictionary<string, string> Saved(int score, int day)
        {
            World().SetBestScore("a", score);
            PlayerData.info.lastSaveTime = new DateTime(2020, 1, day);
            return PlayerData.GetRawData();
        }
    });

    [Fact]
    public void The_shipped_files_decrypt_and_hold_every_text_and_sound_that_is_named() => Isolated.Run(() =>
    {
        using var kit = new KitHost();
        var sounds = SoundBase.storage.Items<SoundShuffle>().SelectMany(effect => effect.paths)
            .Concat(SoundBase.storage.Items<Music>().Select(music => music.path!));

        Assert.DoesNotContain("{", TextData.LoadText("Data/Integrations.zs") + TextData.LoadText("Data/ProjectSettings.zs"));
        Assert.NotEmpty(PropertyStorage.Load<ProjectSettings>().Version);
        Assert.All(LocalizationKeysProvider.GetKeys(), key => Assert.NotEqual(key, key.localized()));
        Assert.All(sounds, path => Assert.True(File.Exists(Path.Combine(Folders.Shipped, AudioClip.Folder, path)), path));
        Assert.Empty(kit.Errors);
    });

    /// <summary>
    /// Spaces around a name are ignored, and "7" and "Klingon" are passed over without an error,
    /// which leaves French first. An empty list falls back to English and logs one error.
    /// </summary>
    [Theory]
    [InlineData(" French , 7, Klingon,German", Language.French, 0)]
    [InlineData("", Language.English, 1)]
    public void Without_the_devices_language_the_game_takes_one_it_has(string list, Language chosen, int errors) => Isolated.Run(() =>
    {
        using var shipped = ShipLanguages(list);
        using var kit = new KitHost();

        Assert.Equal((chosen, "Some/key", errors), (Localization.language, "Some/key".localized(), kit.Errors.Length));
    });

    [Fact]
    public void The_settings_page_changes_the_language_at_once() => Isolated.Run(() =>
    {
        using var shipped = ShipLanguages("English, German");
        var german = """{"content":{"Pages/Settings/title":"Einstellungen"}}""";
        File.WriteAllText(Path.Combine(shipped.Path, LanguageContent.Folder, "German.zs"), german);
        using var kit = new KitHost();
        Zentro.ComposedPages.ComposedPage.ByID("Sidebar")!.Show(new ZMatchThree.SettingsPage());

        // English is chosen at the start, so the first tap moves to German and the second wraps
        // round. No English texts are shipped here, so the title is then the bare key.
        foreach (var (language, title) in new[] { (Language.German, "Einstellungen"), (Language.English, "Pages/Settings/title") })
        {
            kit.Pass(1);
            kit.Tap("ComposedValueSelector/right");
            Assert.Equal((language, title), (Localization.language, kit.Find("ComposedTitle").GetInChildren<Label>()!.Text));
        }

        Assert.Empty(kit.Errors);
    });

    /// <summary>
    /// Links every shipped entry but the language folder, which is made new with the list alone.
    /// The old Folders.Shipped must be read before it is replaced; the caller disposes of the
    /// folder.
    /// </summary>
    static ScratchFolder ShipLanguages(string list)
    {
        var shipped = new ScratchFolder();
        foreach (var entry in new DirectoryInfo(Folders.Shipped).GetFileSystemInfos().Where(entry => entry.Name != LanguageContent.Folder))
            File.CreateSymbolicLink(Path.Combine(shipped.Path, entry.Name), entry.FullName);
        Folders.Shipped = shipped.Path;
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(shipped.Path, "Languages")).FullName, "list.zs"), list);
        return shipped;
    }
}
