/*
 * Starts the desktop program as separate processes and judges it by its log, exit code and files.
 * Processes that are given the same data folder compete for it or follow each other, which is what
 * the tests are about. To look at a player, a test runs a GameServer on the folder "server" inside
 * the data folder, where the built-in server keeps its players too. Where it takes over such a
 * player, the process that used the folder has to be gone first.
 */
using System.Diagnostics;
using Gemtide.Server;

namespace Gemtide.Play.Tests;

public class DesktopTests
{
    [Fact]
    public async Task Only_one_game_uses_a_folder_and_its_player_is_found_again_after_a_kill_and_on_another_server()
    {
        using var home = new ScratchFolder();
        using (var killed = new DesktopProcess("--data", home.Path))
        {
            killed.SecondsUntil("Playable");
            // Without --debug, the log may hold only warnings and the three timings.
            Assert.All(killed.Log, line => Assert.Matches("^(warning:|First frame after|Loaded after|Playable after) ", line));
            using var twin = new DesktopProcess("--data", home.Path, "--debug");
            var refusal = twin.Exit();
            Assert.Equal((1, true), (refusal.Code, refusal.Complaint.Contains("already running")));
        }

        // Uses the folder that the killed game's built-in server has written to, so its player
        // should turn up here.
        var options = new ServerOptions { DataFolder = Path.Combine(home.Path, "server"), ContentFolder = Folders.Shipped };
        await using var server = await GameServer.StartAsync(options);
        using var second = new DesktopProcess("--server", server.Address.ToString(), "--data", home.Path, "--debug");
        second.SecondsUntil("Loaded");
        second.AskToEnd();

        // One login comes from the killed game and one from the second. A player who wasn't found
        // again would have only one.
        Assert.Equal(2, server.ReadPlayer().Logins);
        Assert.Contains(second.Log, line => line.Contains($"{server.Address}login/finish_login"));
        Assert.DoesNotContain(second.Log, line => line.StartsWith("error"));
        Assert.Equal(0, second.Exit().Code);
    }

    [Fact]
    public async Task A_second_start_hands_its_link_to_the_running_game()
    {
        using var home = new ScratchFolder();
        var options = new ServerOptions { DataFolder = Path.Combine(home.Path, "server"), ContentFolder = Folders.Shipped };
        await using var server = await GameServer.StartAsync(options);
        using var game = new DesktopProcess("--server", server.Address.ToString(), "--data", home.Path);
        game.SecondsUntil("Loaded");

        // The separator at the end spells the same folder differently, and it still has to be
        // recognised as the one in use.
        using var second = new DesktopProcess("--data", home.Path + Path.DirectorySeparatorChar);
        Assert.Equal(0, second.Exit().Code);
        const string Gift = "gemtide://gift?vc_coupon=WELCOME&coupon_type=gift";
        using var refused = new DesktopProcess("--data", home.Path, "--no-tutorial", Gift);
        // A link that comes with another option is refused. The exit code is awaited first, so the
        // coupons are counted after the process has ended.
        Assert.Equal((1, 0), (refused.Exit().Code, server.ReadPlayer().State<CouponState>().Collected.Count));
        using var third = new DesktopProcess("--data", home.Path, Gift);
        Assert.Equal(0, third.Exit().Code);
        // The third process ends once it has handed over the link. The running game collects the
        // gift afterwards, so the test has to wait for it.
        Assert.True(SpinWait.SpinUntil(() => server.ReadPlayer().State<CouponState>().Collected.Count == 1, TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public async Task A_player_whose_folder_is_deleted_during_play_is_there_at_the_next_start()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There the files of a running game can't be deleted.");
        using var home = new ScratchFolder();
        var folder = Path.Combine(home.Path, "player");
        using (var game = new DesktopProcess("--data", folder))
        {
            game.SecondsUntil("Playable");
            // Moving the folder away has the same effect for the game as deleting it: its path no
            // longer exists.
            Directory.Move(folder, Path.Combine(home.Path, "deleted"));
            game.AskToEnd();
        }
        using (var next = new DesktopProcess("--data", folder))
        {
            next.SecondsUntil("Playable");
            next.AskToEnd();
        }

        var options = new ServerOptions { DataFolder = Path.Combine(folder, "server"), ContentFolder = Folders.Shipped };
        await using var server = await GameServer.StartAsync(options);
        // A count of 2 shows that the next start found the same player. A new one would have
        // logged in once.
        Assert.Equal(2, server.ReadPlayer().Logins);
    }

    // The program's sound device is a pipe that nobody reads. Opening it never returns, as with a sound server that hangs.
    [Fact]
    public void A_hanging_thread_prevents_neither_closing_the_game_nor_starting_it_again()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there the sound library can write to a pipe that nobody reads.");
        using var home = new ScratchFolder();
        var folder = home.Path;
        Isolated.Run(() =>
        {
            var (settings, pipe) = (Path.Combine(folder, "alsoft.conf"), Path.Combine(folder, "device"));
            // The pipe has to exist before the game opens the path.
            Process.Start("mkfifo", pipe).WaitForExit();
            File.WriteAllText(settings, $"drivers = wave\n[wave]\nfile = {pipe}\n");
            // Processes started later inherit the variable, so it is set before the first game
            // starts.
            Environment.SetEnvironmentVariable("ALSOFT_CONF", settings);
            using var game = new DesktopProcess("--data", folder);
            game.SecondsUntil("Playable");
            game.BeginToEnd();
            // Waits for the message and not for the end of the process, because its sound thread
            // still hangs. The next game is started while this one hasn't been disposed.
            game.Until("Closed");

            using var next = new DesktopProcess("--data", folder, "gemtide://gift?vc_coupon=WELCOME&coupon_type=gift");
            // Becoming playable shows that this process runs the game itself. If it had handed its
            // link to the old one, it would have ended instead.
            next.SecondsUntil("Playable");
            Assert.Contains("lasting.coupons", File.ReadAllText(Path.Combine(folder, "settings.txt")));
        });
    }

    /// <summary>
    /// In the second case, --server follows --data directly and must not be taken as its value.
    /// </summary>
    [Theory]
    [InlineData("--server ftp://host", "Not an http or https address: ftp://host")]
    [InlineData("--data --server http://host", "--data needs a value.")]
    [InlineData("--server http://host --no-tutorial", "--no-tutorial is for the built-in server only.")]
    [InlineData("--level isles33", "There is no level isles33. There are: isles1,")]
    [InlineData("https://gemtide.example/gift", "Unknown option: https://gemtide.example/gift")]
    [InlineData("--fast", "Unknown option: --fast")]
    public void Wrong_arguments_are_explained(string arguments, string complaint)
    {
        // The arguments are split at spaces, so none of them can contain one.
        using var program = new DesktopProcess(arguments.Split(' '));
        var exit = program.Exit();

        // Wrong arguments give 2, unlike the 1 of a start that is refused because a game is
        // running.
        Assert.Equal(2, exit.Code);
        Assert.StartsWith(complaint, exit.Complaint);
    }
}
