/*
 * Breaks the server's files on disk and checks that the player, or an older backup, comes through.
 * A typical test plays or logs in, shuts the server down, changes files in the data folder, calls
 * Restart and compares the answer of LogIn with what it saw before. Execute, Overwrite and
 * Scribble change the database file directly and are called only while the server is down. The
 * fixture fails a test that leaves entries in Failures, so a test that provokes a report checks it
 * and then clears the list.
 */
using System.Text;
using Microsoft.Data.Sqlite;

namespace Gemtide.Server.Tests;

public sealed class StorageTests : ServerFixture
{
    /// <summary>
    /// Offsets are counted in SQLite pages. Page 1 starts at 0, so 3 * PageSize = 12288 is the
    /// start of page 4.
    /// </summary>
    const int PageSize = 4096;

    string Database => Path.Combine(DataFolder, "server.db");
    string Copy => Path.Combine(DataFolder, "server.backup.db");

    /// <summary>
    /// The second value is the word expected in the report, or null if there must be none. An
    /// emptied file counts as missing, not as damaged. A misspelt first value would fall to the
    /// last arm of the switch and only spoil the backup.
    /// </summary>
    [Theory]
    [InlineData("header", "damaged")]
    [InlineData("cut", "damaged")]
    [InlineData("players' page", "damaged")]
    [InlineData("player's text", "damaged")]
    [InlineData("answers' page, and no backup", "damaged")]
    [InlineData("answers' page and the backup", "damaged")]
    [InlineData("emptied", "missing")]
    [InlineData("deleted", "missing")]
    [InlineData("deleted during play", "missing")]
    [InlineData("deleted with its folder during play", "missing")]
    [InlineData("backup", null)]
    public async Task A_player_outlives_damage(string damage, string? report)
    {
        var played = await PlayMatch();
        if (damage == "deleted during play")
            File.Delete(Database);
        if (damage == "deleted with its folder during play")
            Directory.Delete(DataFolder, recursive: true);
        await Server.DisposeAsync();

        // Both cases with this prefix also lose their backup in the switch, so the player can come
        // only from the damaged database itself.
        if (damage.StartsWith("answers' page"))
            Overwrite(3 * PageSize, PageSize);
        // "cut" keeps 4196 bytes: the first page and 100 bytes of the second. File.Delete ignores
        // a missing file but throws if its folder is missing, so the shutdown must have created a
        // folder deleted during play again.
        Action harm = damage switch
        {
            "header" => () => Overwrite(0, 100),
            "cut" => () => File.WriteAllBytes(Database, File.ReadAllBytes(Database)[..(PageSize + 100)]),
            "players' page" => () => Overwrite(PageSize, PageSize),
            "player's text" => () => Scribble("\"coins\":{"),
            "answers' page, and no backup" => () => File.Delete(Copy),
            "emptied" => () => File.WriteAllBytes(Database, []),
            "deleted" or "deleted during play" or "deleted with its folder during play" => () => File.Delete(Database),
            _ => () => File.WriteAllText(Copy, "[[10"),
        };
        harm();

        await Restart();
        var user = await LogIn();

        Assert.Equal(Pick(played, "winnings"), Pick(user, "winnings"));
        Assert.Equal(Pick(played, "boardUI"), Pick(await Post("match_three_game/get_board"), "boardUI"));
        Assert.Equal(report == "damaged", File.Exists($"{Database}.damaged1"));
        Assert.Equal(report is null ? 0 : 1, Failures.Count);
        Assert.All(Failures, failure => Assert.Matches($"^{Database} was {report}.* Players restored: 1.$", failure.Message));
        Failures.Clear();
    }

    [Fact]
    public async Task A_younger_game_does_not_replace_the_backup_of_an_older_one()
    {
        await Server.DisposeAsync();
        var backup = File.ReadAllBytes(Copy);
        Array.ForEach(Directory.GetFiles(DataFolder), File.Delete);
        // The clock stands still unless a test moves it. Without this day the new game would be no
        // younger than the old one.
        Clock.Now += TimeSpan.FromDays(1);
        await Restart();
        await LogIn();
        await Server.DisposeAsync();
        File.WriteAllBytes(Copy, backup);

        await Restart();
        await Server.DisposeAsync();

        Assert.Equal(backup, File.ReadAllBytes($"{Copy}.older1"));
    }

    [Fact]
    public async Task A_sound_database_is_checked_without_being_read_into_memory()
    {
        await Server.DisposeAsync();
        // Adds 500 players with a filler of 100,000 characters each, about 50 MB. The join yields
        // 500 rows because the fixture's guest is the only player so far.
        Execute("""
            WITH RECURSIVE more(number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM more WHERE number < 500)
            INSERT INTO players SELECT 5000 + number, number, json_set(state, '$.filler', printf('%.100000c', 'x'))
            FROM more, (SELECT state FROM players)
            """);

        var backup = new Backup(new ServerOptions { DataFolder = DataFolder, ContentFolder = ContentFolder });
        // Counts only what this thread allocates in managed memory, not SQLite's native memory.
        // Five fillers held as .NET strings would already reach the limit of 1,000,000 bytes.
        var before = GC.GetAllocatedBytesForCurrentThread();
        backup.OpenDatabase([]).Dispose();

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public async Task What_keeps_the_folder_closed_is_named_and_the_player_comes_back_when_it_is_gone()
    {
        var played = await PlayMatch();
        await Server.DisposeAsync();
        // A plain file with the folder's name keeps the folder from being created. The server must
        // start all the same and name the cause when somebody logs in.
        Directory.Move(DataFolder, $"{DataFolder}.away");
        File.WriteAllText(DataFolder, "");
        await Restart();

        // SendRaw is used because Send shuts the server down on an error status. Both attempts get
        // the cause as their answer, but only one failure is reported.
        for (var times = 0; times < 2; times++)
        {
            var answer = await SendRaw("login/login_as_guest", Request(new { mobileGuest = new { uid = Device } }));
            Assert.Matches($"keep your game in {DataFolder}: .*already exists", await answer.Content.ReadAsStringAsync());
        }

        File.Delete(DataFolder);
        Directory.Move($"{DataFolder}.away", DataFolder);
        Assert.Equal(Pick(played, "winnings"), Pick(await LogIn(), "winnings"));
        Assert.Single(Failures);
        Failures.Clear();
    }

    [Fact]
    public async Task The_backup_keeps_up_during_play_but_never_replaces_a_newer_player()
    {
        await PlayMatch();
        Clock.Now += TimeSpan.FromMinutes(1);
        await Post("match_three_game/get_board");
        // The backup may be written after the answer has gone out, so the test waits for the file.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Copy), TimeSpan.FromSeconds(30)));
        var backup = File.ReadAllBytes(Copy);

        var later = await PlayMatch();
        await Server.DisposeAsync();
        // This backup is one match behind, and the damaged page forces a restoration. The later
        // player is still in the database and must win over the backup.
        File.WriteAllBytes(Copy, backup);
        Overwrite(3 * PageSize, PageSize);
        await Restart();

        Assert.Equal(Pick(later, "winnings"), Pick(await LogIn(), "winnings"));
        Assert.Single(Failures);
        Failures.Clear();
    }

    [Fact]
    public async Task Notes_that_the_player_takes_back_are_readable_in_no_file_though_the_server_runs_on()
    {
        await Note("first");
        await Server.DisposeAsync();
        // SQLite by default only marks the space of deleted rows as free, so the text can stay in
        // the file. The erasure must reach such remains too, not just rows that still exist.
        Execute("DELETE FROM events");
        await Restart();
        var played = await LogIn();
        await Note("second");
        Assert.All(["first", "second"], note => Assert.True(IsReadable(note)));

        await Post("player/forget_client_events");

        Assert.True(SpinWait.SpinUntil(() => !IsReadable("first") && !IsReadable("second"), TimeSpan.FromSeconds(30)));
        Assert.Equal(Pick(played, "winnings"), Pick(await LogIn(), "winnings"));

        Task Note(string word) => Post(
            "player/client_events", new { events = Enumerable.Range(0, 100).Select(value => new { name = $"the {word} note", value }) });

        // The backup's temporary files are left out, because they may be gone before the test can open them.
        bool IsReadable(string word) => new[] { Database, $"{Database}-wal", Copy }.Any(path =>
        {
            // The running server may write or replace these files meanwhile, hence the generous
            // sharing. Latin-1 turns each byte into one character, so binary pages can be searched
            // as text.
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            return new StreamReader(file, Encoding.Latin1).ReadToEnd().Contains($"the {word} note");
        });
    }

    [Fact]
    public async Task A_no_to_notes_in_the_middle_of_the_closing_does_not_keep_the_server_from_its_end()
    {
        await Server.DisposeAsync();
        var backup = new Backup(new ServerOptions { DataFolder = DataFolder, ContentFolder = ContentFolder });
        var database = backup.OpenDatabase([]);
        // WriteNow runs on another thread while this one holds the transaction. If the second
        // EraseDeleted waited for WriteNow, and WriteNow for the transaction, neither would end.
        // The task is returned instead of awaited here, so that the transaction ends first.
        var closing = database.InTransaction(() =>
        {
            backup.EraseDeleted(database);
            var end = Task.Run(() => backup.WriteNow(database));
            Thread.Sleep(200);
            Assert.True(Task.Run(() => backup.EraseDeleted(database)).Wait(TimeSpan.FromSeconds(10)));
            return end;
        });

        // The second EraseDeleted may still be waiting in the backup's queue. WriteNow returns only after it, so the database isn't closed
        // too early.
        await closing;
        backup.WriteNow(database);
        database.Dispose();
    }

    [Fact]
    public async Task A_deleted_player_stays_deleted()
    {
        await Server.DisposeAsync();
        // The shutdown has left a backup that still holds the player. As the database is sound,
        // its empty table counts and the backup must not bring the player back.
        Execute("DELETE FROM players");
        await Restart();

        Assert.Equal("true", Pick(await LogIn(), "isNewUser"));
    }

    [Fact]
    public async Task A_player_of_the_first_version_goes_on_with_coins_moves_and_board()
    {
        await Server.DisposeAsync();
        // The backup goes too, so the player can come only from the script, which runs in a newly
        // created database.
        Array.ForEach(Directory.GetFiles(DataFolder), File.Delete);
        Execute(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "first-version.sql")));
        await Restart();

        var user = await LogIn();

        Assert.Equal("1001 false 28750 73 1", Pick(user, "guid", "isNewUser", "winnings.vexoCoins", "winnings.moves", "winnings.claw"));
        Assert.Equal("[2,4,5,4,3,1,2]", Pick(await Post("match_three_game/get_board"), "boardUI.0"));
        Assert.Null((await PlayMatch())["error"]);
    }

    /// <summary>
    /// Without pooling, disposing the connection really closes the file, so that the next step can
    /// open, replace or delete it.
    /// </summary>
    void Execute(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Database};Pooling=false");
        database.Open();
        new SqliteCommand(sql, database).ExecuteNonQuery();
    }

    /// <summary>
    /// Fills a range with the byte 7 in place. OpenWrite doesn't truncate, so the bytes outside the
    /// range stay as they are.
    /// </summary>
    void Overwrite(int at, int length)
    {
        using var file = File.OpenWrite(Database);
        RandomAccess.Write(file.SafeFileHandle, Enumerable.Repeat<byte>(7, length).ToArray(), at);
    }

    /// <summary>
    /// Turns the first character of each hit into '#', so "coins":{ becomes #coins":{. The length
    /// stays the same, so SQLite's pages remain well formed and only the JSON breaks. A changed hit
    /// is no longer found, which ends the loop.
    /// </summary>
    void Scribble(string text)
    {
        var bytes = File.ReadAllBytes(Database);
        for (int at; (at = bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(text))) >= 0;)
            bytes[at] = (byte)'#';
        File.WriteAllBytes(Database, bytes);
    }
}
