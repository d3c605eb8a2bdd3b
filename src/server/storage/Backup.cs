using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>A copy of the database beside it, made while the game goes on. It stands in when the database is damaged or gone.</summary>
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

    // On a connection of its own, so that no command waits for it.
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

    /// <summary>Also saves a game whose files somebody has deleted meanwhile.</summary>
    public void WriteNow(Database database) => WriteNext(() => database.CopyTo(_next)).Wait();

    /// <summary>Deleted rows stay readable in the file's free pages, its log and the copy. This writes all three without them.</summary>
    public void EraseDeleted(Database database) => WriteNext(() =>
    {
        database.Execute("VACUUM");
        database.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
        Database.Copy(_file, _next);
    });

    // Commands come here while they hold the database, so nobody may wait for that inside the gate.
    Task WriteNext(Action copy)
    {
        lock (_gate)
            return _writing = _writing.ContinueWith(_ => Write(copy), TaskScheduler.Default);
    }

    static bool IsSound(Database database) => database.Scalar("PRAGMA integrity_check(1)") is "ok"
        && database.Scalar("SELECT count(*) FROM players WHERE NOT json_valid(state)") is 0L;

    // A copy of a damaged database must not replace a sound one, and one of another game must not replace the only trace of this one.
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

    // A player who was made anew is another one, though the device and so the id are the same.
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
