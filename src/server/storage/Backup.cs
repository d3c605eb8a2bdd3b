using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>A copy of the database beside it, made while the game goes on. It is read only to mend a damaged database.</summary>
sealed class Backup(ServerOptions options)
{
    const string Rescue =
        "SELECT json_group_array(json_array(id, secret_hash, json(state))) FROM players NOT INDEXED WHERE json_valid(state)";
    const string Restore = "INSERT OR REPLACE INTO players SELECT value ->> 0, value ->> 1, value ->> 2 FROM json_each(?1)";

    static readonly TimeSpan Interval = TimeSpan.FromMinutes(1);

    readonly string _file = Path.Combine(options.DataFolder, "server.db");
    readonly string _copy = Path.Combine(options.DataFolder, "server.backup.db");
    readonly Lock _gate = new();
    DateTimeOffset _begun = options.Time.GetUtcNow();
    Task _writing = Task.CompletedTask;

    /// <summary>A damaged database is put aside and the copy takes its place. Players that can still be read from it move over.</summary>
    public Database OpenDatabase()
    {
        Directory.CreateDirectory(options.DataFolder);

        // To SQLite a file that was cut to nothing looks like a new one.
        var wasEmptied = new FileInfo(_file) is { Exists: true, Length: 0 } && File.Exists(_copy);
        string? rescued = null;
        if (!wasEmptied && OpenSound(out rescued) is { } sound)
            return sound;

        options.OnFailure(new InvalidDataException($"{_file} was damaged. It is kept as {PutAside()}, and its players are restored."));
        if (File.Exists(_copy))
            File.Copy(_copy, _file);
        if (OpenSound(out _) is not { } database)
        {
            PutAside();
            database = new Database(_file);
        }
        database.Execute(Restore, rescued ?? "[]");
        return database;
    }

    public void WriteWhenDue()
    {
        lock (_gate)
        {
            var now = options.Time.GetUtcNow();
            if (_writing.IsCompleted && (now - _begun).Duration() >= Interval)
                (_begun, _writing) = (now, Task.Run(Write));
        }
    }

    public void WriteNow()
    {
        lock (_gate)
        {
            _writing.Wait();
            Write();
        }
    }

    static bool IsSound(Database database) => database.Scalar("PRAGMA integrity_check(1)") is "ok"
        && database.Scalar("SELECT count(*) FROM players WHERE NOT json_valid(state)") is 0L;

    // On connections of its own, so that no command waits for it. A copy of a damaged database must not replace a sound one.
    void Write()
    {
        var next = $"{_copy}.next";
        try
        {
            File.Delete(next);
            Database.Copy(_file, next);
            using (var written = new Database(next))
            {
                if (!IsSound(written))
                    throw new IOException($"{_file} is damaged, and was not copied.");
            }
            File.Move(next, _copy, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SqliteException)
        {
            options.OnFailure(failure);
        }
    }

    Database? OpenSound(out string? rescued)
    {
        rescued = null;
        Database? database = null;
        try
        {
            database = new Database(_file);
            rescued = (string)database.Scalar(Rescue)!;
            if (IsSound(database))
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
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{_file}.damaged{number}").First(name => !File.Exists(name));
        foreach (var suffix in new[] { "-wal", "-shm", "" }.Where(suffix => File.Exists(_file + suffix)))
            File.Move(_file + suffix, aside + suffix, overwrite: true);
        return aside;
    }
}
