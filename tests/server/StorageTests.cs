using System.Text;

namespace Gemtide.Server.Tests;

public sealed class StorageTests : ServerFixture
{
    const int PageSize = 4096;

    string Database => Path.Combine(DataFolder, "server.db");
    string Backup => Path.Combine(DataFolder, "players.backup.json");

    [Theory]
    [InlineData("header", true)]
    [InlineData("cut", true)]
    [InlineData("emptied", false)]
    [InlineData("players' page", true)]
    [InlineData("player's text", true)]
    [InlineData("last page, and no backup", true)]
    [InlineData("backup", false)]
    public async Task A_player_outlives_damage(string damage, bool isPutAside)
    {
        var played = await PlayMatch();
        await Server.DisposeAsync();
        var bytes = File.ReadAllBytes(Database);
        switch (damage)
        {
            case "header": Array.Fill<byte>(bytes, 7, 0, 100); break;
            case "cut": bytes = bytes[..(PageSize + 100)]; break;
            case "emptied": bytes = []; break;
            case "players' page": Array.Fill<byte>(bytes, 7, PageSize, PageSize); break;
            case "player's text": Scribble(bytes, "\"coins\":{"); break;
            case "backup": File.WriteAllText(Backup, "[[10"); break;
            default: Array.Fill<byte>(bytes, 7, bytes.Length - PageSize, PageSize); File.Delete(Backup); break;
        }
        File.WriteAllBytes(Database, bytes);

        await Restart();
        var user = await LogIn();

        Assert.Equal(Pick(played, "winnings"), Pick(user, "winnings"));
        Assert.Equal(Pick(played, "boardUI"), Pick(await Post("match_three_game/get_board"), "boardUI"));
        Assert.Equal(isPutAside, File.Exists($"{Database}.damaged1"));
        Assert.Equal(damage == "emptied" ? 0 : 1, Failures.Count);
        Failures.Clear();
    }

    [Fact]
    public async Task The_backup_keeps_up_during_play_but_never_replaces_a_newer_player()
    {
        Clock.Now += TimeSpan.FromMinutes(1);
        var earlier = await PlayMatch();
        var backup = File.ReadAllText(Backup);
        Assert.Contains($"\"total\":{earlier["winnings"]!["vexoCoins"]}", backup);

        var later = await PlayMatch();
        await Server.DisposeAsync();
        File.WriteAllText(Backup, backup);
        await Restart();

        Assert.Equal(Pick(later, "winnings"), Pick(await LogIn(), "winnings"));
    }

    static void Scribble(Span<byte> bytes, string text)
    {
        for (int at; (at = bytes.IndexOf(Encoding.UTF8.GetBytes(text))) >= 0;)
            bytes[at] = (byte)'#';
    }
}
