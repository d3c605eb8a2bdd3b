using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

sealed partial class Backup
{
    // Each statement copies the next row after the given key. Copying row by row saves all rows before a damaged place.
    static readonly (string Next, object First)[] Rows =
    [
        ("""
            INSERT OR REPLACE INTO players SELECT id, secret_hash, state FROM other.players NOT INDEXED
            WHERE id > ?1 AND json_valid(state) ORDER BY id LIMIT 1 RETURNING id
            """, 0L),
        ("""
            INSERT OR REPLACE INTO further_secrets SELECT hash, player FROM other.further_secrets
            WHERE hash > ?1 ORDER BY hash LIMIT 1 RETURNING hash
            """, ""),
    ];

    // The name endings of the database file, its log and the log's index, in the order in which the files are deleted or moved. If the log
    // went first, an interruption could leave a database that looks sound but lacks the latest changes.
    static readonly string[] Parts = ["", "-wal", "-shm"];

    /// <exception cref="ClosedFolder">The database can't be opened now, for example because the disk is full.</exception>
    public Database OpenDatabase(List<string> tables)
    {
        Database? database = null;
        try
        {
            Directory.CreateDirectory(options.DataFolder);

            // SQLite would take an empty file for a new database, so an empty file counts as missing here.
            var isThere = new FileInfo(_file) is { Exists: true, Length: > 0 };
            database = (isThere || !File.Exists(_copy) ? OpenSound(_file) : null) ?? Restore(isDamaged: isThere);
            tables.ForEach(sql => database.Execute(sql));
            return database;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SqliteException)
        {
            database?.Dispose();
            throw new ClosedFolder(options.DataFolder, failure);
        }
    }

    // Replaces the database by its backup, after adding to the backup what can still be read from the database. If this is interrupted, the
    // next start can do it again.
    Database Restore(bool isDamaged)
    {
        CompleteCopy();
        var state = isDamaged ? $"damaged, and is kept as {PutAside(_file, "damaged")}" : "missing or empty";
        Delete(_file);
        File.Copy(_copy, _next, overwrite: true);
        File.Move(_next, _file);

        var database = new Database(_file);
        var players = database.Scalar("SELECT count(*) FROM players");
        options.OnFailure(new InvalidDataException($"{_file} was {state}. Players restored: {players}."));
        return database;
    }

    void CompleteCopy()
    {
        Delete(_next);
        if (File.Exists(_copy))
            File.Copy(_copy, _next);
        if (OpenSound(_next) is { } sound)
        {
            sound.Dispose();
        }
        else
        {
            Delete(_next);
            TakeOver(_copy);
            PutAside(_copy, "damaged");
        }
        TakeOver(_file);
        File.Move(_next, _copy, overwrite: true);
    }

    void TakeOver(string file)
    {
        if (!File.Exists(file))
            return;

        foreach (var (takeNext, first) in Rows)
        {
            using var next = new Database(_next);
            next.Execute("PRAGMA synchronous = OFF");
            try
            {
                next.Attach(file);
                for (object? last = first; last != null;)
                    last = next.Scalar(takeNext, last);
            }
            catch (SqliteException failure) when (Database.MeansDamage(failure) || failure.SqliteErrorCode == SQLitePCL.raw.SQLITE_ERROR)
            {
                // The rows before the damage have been copied. A file of an older version may also lack the whole table.
            }
        }
    }

    static void Delete(string file) => Array.ForEach(Parts, part => File.Delete(file + part));

    static string PutAside(string file, string state)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.{state}{number}").First(name => !File.Exists(name));
        foreach (var part in Parts.Where(part => File.Exists(file + part)))
            File.Move(file + part, aside + part, overwrite: true);
        return aside;
    }

    static Database? OpenSound(string file)
    {
        Database? database = null;
        try
        {
            database = new Database(file);
            if (IsSound(database))
                return database;
        }
        catch (SqliteException failure) when (Database.MeansDamage(failure))
        {
            // The damaged database is closed below, like one that fails the check.
        }
        database?.Dispose();
        return null;
    }
}
