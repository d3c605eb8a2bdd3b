using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>Copies the database during the game. If the database is damaged or missing at a start, the copy replaces it.</summary>
sealed partial class Backup(ServerOptions options)
{
    const string CountLostPlayers = """
        SELECT count(*) FROM other.players AS copied LEFT JOIN main.players AS written USING (id)
        WHERE written.state ->> 'created' IS NOT copied.state ->> 'created'
        """;

    static readonly TimeSpan Interval = TimeSpan.FromMinutes(1);

    readonly string _file = Path.Combine(options.DataFolder, "server.db");
    readonly string _copy = Path.Combine(options.DataFolder, "server.backup.db");
    readonly string _next = Path.Combine(options.DataFolder, "server.backup.db.next");
    readonly Lock _gate = new();
    DateTimeOffset _begun = options.Time.GetUtcNow();
    Task _writing = Task.CompletedTask;
    bool _replacesItself;

    // Writes the backup through a connection of its own, so that no command waits for it.
    public void WriteWhenDue()
    {
        lock (_gate)
        {
            var now = options.Time.GetUtcNow();
            if (!_writing.IsCompleted || (now - _begun).Duration() < Interval)
                return;
            _begun = now;
            WriteNext(() => Database.Copy(_file, _next));
        }
    }

    /// <summary>Writes the backup through the open connection, which works even if somebody has deleted the database's files.</summary>
    public void WriteNow(Database database) => WriteNext(() => database.CopyTo(_next)).Wait();

    /// <summary>Rewrites the database file, its log and the backup. Otherwise, deleted rows would stay readable in all three.</summary>
    public void EraseDeleted(Database database) => WriteNext(() =>
    {
        database.Execute("VACUUM");
        database.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
        Database.Copy(_file, _next);
    });

    // Only queues the copy. The caller may have locked the database: if it waited here for the copy, and the copy for the lock, neither
    // could go on.
    Task WriteNext(Action copy)
    {
        lock (_gate)
            return _writing = _writing.ContinueWith(_ => Write(copy), TaskScheduler.Default);
    }

    static bool IsSound(Database database) => database.Scalar("PRAGMA integrity_check(1)") is "ok"
        && database.Scalar("SELECT count(*) FROM players WHERE NOT json_valid(state)") is 0L;

    // A damaged database is never copied over the backup. If a backup from an earlier session holds players who are missing now, it is kept
    // under another name.
    void Write(Action copy)
    {
        try
        {
            Directory.CreateDirectory(options.DataFolder);
            Delete(_next);
            copy();
            using (var written = new Database(_next))
            {
                if (!IsSound(written))
                    throw new IOException($"{_file} is damaged, and was not copied.");
                _replacesItself = _replacesItself || !File.Exists(_copy) || HoldsAllOf(written, _copy);
            }
            if (!_replacesItself)
                PutAside(_copy, "older");
            File.Move(_next, _copy, overwrite: true);
            _replacesItself = true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SqliteException)
        {
            options.OnFailure(failure);
        }
    }

    // Compares the players' creation dates too, because two databases can give the same id to different players.
    static bool HoldsAllOf(Database written, string copy)
    {
        try
        {
            written.Attach(copy);
            return written.Scalar(CountLostPlayers) is 0L;
        }
        catch (SqliteException)
        {
            return false;
        }
    }
}
