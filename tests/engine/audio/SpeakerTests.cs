namespace Gemtide.Engine.Tests;

public sealed class SpeakerTests
{
    // The sound device of this test writes into a file. The device is missing while the file's folder doesn't exist, and is lost when the
    // disk is full.
    [Fact]
    public void A_sound_device_that_appears_late_or_comes_back_is_found_and_the_music_goes_on()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a file that is always full.");
        using var scratch = new ScratchFolder();
        var (settings, device) = (Path.Combine(scratch.Path, "alsoft.conf"), Path.Combine(scratch.Path, "device", "out.wav"));
        File.WriteAllText(settings, $"[general]\ndrivers = wave\n[wave]\nfile = {device}\n");
        Environment.SetEnvironmentVariable("ALSOFT_CONF", settings);
        Isolated.Run(() =>
        {
            using var host = new TestHost();
            Speaker.RetryAfter = TimeSpan.FromMilliseconds(50);
            Speaker.SwitchOn();
            var (music, effect) = (new SceneObject("music").Add<AudioSource>(), new SceneObject("effect").Add<AudioSource>());
            (music.Clip, music.Loop, effect.Clip) = (AudioClip.At("Music/VillageMusic.ogg"), true, AudioClip.At("BombEffect.ogg"));
            music.Play();
            effect.Play();
            host.Until(() => host.Warnings.Any(warning => warning.StartsWith("No sound device")));
            Assert.False(Speaker.HasDevice);

            // The speaker tries to open the device again and again, and in an empty folder it would create the file itself. So the folder
            // must appear in one step, with its file already in it.
            var folder = Path.GetDirectoryName(device)!;
            var full = Directory.CreateDirectory(folder + "-full").FullName;
            File.CreateSymbolicLink(Path.Combine(full, Path.GetFileName(device)), "/dev/full");
            Directory.Move(full, folder);
            host.Until(() => Speaker.IsLost);
            Directory.Move(folder, full);
            host.Until(() => Speaker.IsLost);
            effect.Play();
            host.Until(() => !effect.IsPlaying, effect.Clip.Length + 0.1f);

            Directory.CreateDirectory(folder);
            host.Until(() => File.Exists(device) && File.ReadAllBytes(device).Skip(1000).Any(value => value != 0));
            Assert.True(music.IsPlaying);
            Assert.Single(host.Warnings, warning => warning.StartsWith("No sound device"));
            host.Dispose();
            Speaker.SwitchOff();
        });
    }
}
