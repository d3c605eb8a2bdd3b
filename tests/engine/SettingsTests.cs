/*
 * Checks what settings and the device's id survive by running pieces of the test through
 * Isolated.Run, each with a new host on the same home folder. What such a piece writes to the
 * console comes back as its result, which is how the id gets from one run to the next.
 */
namespace Gemtide.Engine.Tests;

public class SettingsTests
{
    [Fact]
    public void Values_outlive_the_process_and_secrets_are_not_readable_on_the_disk()
    {
        using var folder = new ScratchFolder();
        var home = folder.Path;
        var file = Path.Combine(home, "settings.txt");

        var device = Isolated.Run(() =>
        {
            using var host = new TestHost(home: home);
            Settings.KeepSecret("token");
            Settings.SetString("token", "open-sesame");
            Settings.SetString("odd key", "two\nlines = secret:");
            Settings.SetString("empty", "");
            Settings.SetFloat("float", 0.1f);
            Settings.SetInt("gone", 1);
            Settings.Delete("gone");
            Console.Write(Device.Id);
        });

        Assert.DoesNotContain("sesame", File.ReadAllText(file));
        foreach (var path in Directory.GetFiles(home))
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));
        // Adds a secret that wasn't stored through Settings and a line broken off in the middle.
        // The next start must pass over both and still read the good entries before them.
        File.AppendAllText(file, "forged secret:AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA\ncut secr");

        Isolated.Run(() =>
        {
            using var host = new TestHost(home: home);
            Assert.Equal(("open-sesame", "two\nlines = secret:"), (Settings.GetString("token"), Settings.GetString("odd key")));
            Assert.Equal(("", 0.1f), (Settings.GetString("empty", "missing"), Settings.GetFloat("float")));
            Assert.DoesNotContain(["gone", "forged", "cut"], Settings.Has);

            // The id must stay the same even when all settings are deleted.
            Settings.DeleteAll();
            Assert.Equal(device, Device.Id);
        });
    }

    [Fact]
    public void The_device_keeps_its_id_while_its_files_are_lost_or_damaged_one_after_the_other()
    {
        using var folder = new ScratchFolder();
        var home = folder.Path;
        var device = IdAtNextStart();
        // The last mishap reads the file's length, which throws if the file is missing, so the
        // start before it must have written the file again.
        Action<string>[] mishaps =
        [
            File.Delete,
            path => File.WriteAllBytes(path, []),
            path => File.WriteAllBytes(path, new byte[new FileInfo(path).Length]),
        ];

        foreach (var mishap in mishaps)
            foreach (var file in new[] { "device.key", "server/device.key", "settings.txt" })
            {
                // Only one file is hit before each start, so the others can still supply the id.
                mishap(Path.Combine(home, file));
                Assert.Equal(device, IdAtNextStart());
            }

        string IdAtNextStart() => Isolated.Run(() =>
        {
            using var host = new TestHost(home: home);
            Settings.SetString("id", Device.Id);
            Console.Write(Device.Id);
        })[^32..];
    }
}
