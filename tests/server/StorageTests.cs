using System.Text;
using Microsoft.Data.Sqlite;

namespace Gemtide.Server.Tests;

public sealed class StorageTests : ServerFixture
{
    const int PageSize = 4096;

    string Database => Path.Combine(DataFolder, "server.db");
    string Backup => Path.Combine(DataFolder, "server.backup.db");

    [Theory]
    [InlineData("header", true)]
    [InlineData("cut", true)]
    [InlineData("emptied", true)]
    [InlineData("players' page", true)]
    [InlineData("player's text", true)]
    [InlineData("answers' page, and no backup", true)]
    [InlineData("backup", false)]
    public async Task A_player_outlives_damage(string damage, bool isPutAside)
    {
        var played = await PlayMatch();
        await Server.DisposeAsync();
        var bytes = File.ReadAllBytes(Database);
        Action harm = damage switch
        {
            "header" => () => Array.Fill<byte>(bytes, 7, 0, 100),
            "cut" => () => bytes = bytes[..(PageSize + 100)],
            "emptied" => () => bytes = [],
            "players' page" => () => Array.Fill<byte>(bytes, 7, PageSize, PageSize),
            "player's text" => () => Scribble(bytes, "\"coins\":{"),
            "backup" => () => File.WriteAllText(Backup, "[[10"),
            _ => () => Array.Fill<byte>(bytes, 7, 3 * PageSize, PageSize),
        };
        harm();
        if (damage.EndsWith("no backup"))
            File.Delete(Backup);
        File.WriteAllBytes(Database, bytes);

        await Restart();
        var user = await LogIn();

        Assert.Equal(Pick(played, "winnings"), Pick(user, "winnings"));
        Assert.Equal(Pick(played, "boardUI"), Pick(await Post("match_three_game/get_board"), "boardUI"));
        Assert.Equal(isPutAside, File.Exists($"{Database}.damaged1"));
        Assert.Equal(isPutAside ? 1 : 0, Failures.Count);
        Failures.Clear();
    }

    [Fact]
    public async Task The_backup_keeps_up_during_play_but_never_replaces_a_newer_player()
    {
        await PlayMatch();
        Clock.Now += TimeSpan.FromMinutes(1);
        await Post("match_three_game/get_board");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Backup), TimeSpan.FromSeconds(30)));
        var backup = File.ReadAllBytes(Backup);

        var later = await PlayMatch();
        await Server.DisposeAsync();
        File.WriteAllBytes(Backup, backup);
        using (var file = File.OpenWrite(Database))
            RandomAccess.Write(file.SafeFileHandle, Enumerable.Repeat<byte>(7, PageSize).ToArray(), 3 * PageSize);
        await Restart();

        Assert.Equal(Pick(later, "winnings"), Pick(await LogIn(), "winnings"));
        Assert.Single(Failures);
        Failures.Clear();
    }

    [Fact]
    public async Task A_deleted_player_stays_deleted()
    {
        await Server.DisposeAsync();
        Execute("DELETE FROM players");
        await Restart();

        Assert.Equal("true", Pick(await LogIn(), "isNewUser"));
    }

    [Fact]
    public async Task A_player_of_the_first_version_goes_on_with_coins_moves_and_board()
    {
        await Server.DisposeAsync();
        Array.ForEach(Directory.GetFiles(DataFolder), File.Delete);
        Execute(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "first-version.sql")));
        await Restart();

        var user = await LogIn();

        Assert.Equal("1001 false 28750 73 1", Pick(user, "guid", "isNewUser", "winnings.vexoCoins", "winnings.moves", "winnings.claw"));
        Assert.Equal("[2,4,5,4,3,1,2]", Pick(await Post("match_three_game/get_board"), "boardUI.0"));
        Assert.Null((await PlayMatch())["error"]);
    }

    void Execute(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Database};Pooling=false");
        database.Open();
        new SqliteCommand(sql, database).ExecuteNonQuery();
    }

    static void Scribble(Span<byte> bytes, string text)
    {
        for (int at; (at = bytes.IndexOf(Encoding.UTF8.GetBytes(text))) >= 0;)
            bytes[at] = (byte)'#';
    }
}
