/*
 * Writes the players as JSON to a file beside the database, and fills gaps from it at a start.
 * OpenDatabase keeps a sound database; otherwise it moves the file aside, creates a new one and
 * inserts the players that could still be read. In both cases, the copy then adds players who are
 * missing.
 */
using System.Text;
using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>A copy of the players beside the database, from which a damaged one is mended.</summary>
sealed class PlayerBackup(ServerOptions options)
{
    /// <summary>
    /// Gives one text such as [[7,"hash",{}]], or [] without players. The json function fails on a
    /// malformed state; in Write, the old copy then stays.
    /// </summary>
    const string Dump = "SELECT json_group_array(json_array(id, secret_hash, json(state))) FROM players NOT INDEXED";
    /// <summary>
    /// Rows already in the table win, so rescued players must go in before those of the older copy.
    /// </summary>
    const string Restore = "INSERT OR IGNORE INTO players SELECT value ->> 0, value ->> 1, value ->> 2 FROM json_each(?1)";

    static readonly TimeSpan Interval = TimeSpan.FromMinutes(1);

    readonly string file = Path.Combine(options.DataFolder, "server.db");
    readonly string copy = Path.Combine(options.DataFolder, "players.backup.json");
    DateTimeOffset written = options.Time.GetUtcNow();

    /// <summary>A damaged database is put aside. Players that can still be read from it move over, the others come from the copy.</summary>
    public Database OpenDatabase()
    {
        Directory.CreateDirectory(options.DataFolder);
        var database = OpenSound(out var rescued);
        if (database is null)
        {
            var aside = PutAside();
            options.OnFailure(new InvalidDataException($"{file} was damaged. It is kept as {aside}, and its players are restored."));
            database = new Database(file);
            database.Execute(Restore, rescued);
        }

        // A file that was cut to nothing looks like a new one.
        if (File.Exists(copy))
            Attempt(() => database.Execute(Restore, File.ReadAllText(copy)));
        return database;
    }

    public void WriteWhenDue(Database database)
    {
        // Duration drops the sign, so a clock set back by a minute or more also makes the copy
        // due.
        if ((options.Time.GetUtcNow() - written).Duration() >= Interval)
            Write(database);
    }

    public void Write(Database database) => Attempt(() => database.InTransaction(() =>
    {
        // Set first, so that a failing dump is tried again after a minute, not at each call.
        written = options.Time.GetUtcNow();
        var players = (string)database.Scalar(Dump)!;
        using (var next = File.Create($"{copy}.next"))
        {
            next.Write(Encoding.UTF8.GetBytes(players));
            next.Flush(flushToDisk: true);
        }
        // The old copy is replaced only when the new one is on disk, so an interruption leaves a
        // whole one.
        File.Move($"{copy}.next", copy, overwrite: true);
        return players;
    }));

    Database? OpenSound(out string rescued)
    {
        rescued = "[]";
        Database? database = null;
        try
        {
            database = new Database(file);
            // Read before the checks, so that the rows are kept if a check fails. If this reading
            // fails, rescued stays [].
            rescued = (string)database.Scalar($"{Dump} WHERE json_valid(state)")!;
            if (database.Scalar("PRAGMA integrity_check(1)") is "ok"
                && database.Scalar("SELECT count(*) FROM players WHERE NOT json_valid(state)") is 0L)
                return database;
        }
        catch (SqliteException failure) when (Database.MeansDamage(failure))
        {
            // Whatever was rescued before it stays.
        }
        database?.Dispose();
        return null;
    }

    string PutAside()
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.damaged{number}").First(name => !File.Exists(name));
        foreach (var suffix in new[] { "-wal", "-shm", "" }.Where(suffix => File.Exists(file + suffix)))
            File.Move(file + suffix, aside + suffix, overwrite: true);
        return aside;
    }

    // The game goes on without a copy.
    void Attempt(Action work)
    {
        try
        {
            work();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SqliteException)
        {
            options.OnFailure(failure);
        }
    }
}
