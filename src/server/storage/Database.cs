using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>An SQLite database, used by one thread at a time. Statements take their values as ?1, ?2 and so on.</summary>
sealed class Database : IDisposable
{
    // The table "answers" is left from version 1.0.0, and is replaced by "replies".
    const string Schema = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        BEGIN;
        CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY, secret_hash TEXT NOT NULL UNIQUE, state TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS further_secrets (hash TEXT PRIMARY KEY, player INTEGER NOT NULL);
        DROP TABLE IF EXISTS answers;
        CREATE TABLE IF NOT EXISTS replies (
            id INTEGER PRIMARY KEY, player INTEGER NOT NULL, sent INTEGER NOT NULL, request TEXT NOT NULL,
            time INTEGER NOT NULL, answer TEXT NOT NULL);
        CREATE INDEX IF NOT EXISTS replies_by_request ON replies (player, sent);
        COMMIT;
        """;

    readonly Lock _gate = new();
    readonly SqliteConnection _connection;
    readonly Dictionary<string, SqliteCommand> _prepared = [];
    readonly List<Action> _afterCommit = [];
    int _depth;
    bool _waitsForDisk = true;

    public Database(string file)
    {
        _connection = Connect(file);
        try
        {
            _connection.Open();
            Execute(Schema);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Whether the failure comes from a damaged file, and not from a full disk, a lock or a missing permission.</summary>
    public static bool MeansDamage(SqliteException failure) =>
        failure.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB;

    /// <summary>Copies what is committed, while other connections can go on writing. Fails if <paramref name="from"/> is missing.</summary>
    public static void Copy(string from, string to)
    {
        using var source = Connect(from, SqliteOpenMode.ReadWrite);
        using var target = Connect(to);
        source.Open();
        source.BackupDatabase(target);
    }

    public void CopyTo(string file)
    {
        using var target = Connect(file);
        lock (_gate)
            _connection.BackupDatabase(target);
    }

    /// <summary>Lets this database's statements read the tables of another file, as other.NAME.</summary>
    public void Attach(string file) => Execute("ATTACH ?1 AS other", file);

    /// <summary>Stores all that the work changes, or nothing if it throws. An outer transaction can go on in both cases.</summary>
    /// <param name="waitsForDisk">
    /// If false, the commit is faster, but a power cut can undo it until a later commit waits for the disk.
    /// </param>
    public T InTransaction<T>(Func<T> work, bool waitsForDisk = true)
    {
        lock (_gate)
        {
            var (isOuter, earlierActions) = (_depth == 0, _afterCommit.Count);
            if (isOuter && waitsForDisk != _waitsForDisk)
            {
                Execute(waitsForDisk ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL");
                _waitsForDisk = waitsForDisk;
            }

            Execute(isOuter ? "BEGIN IMMEDIATE" : "SAVEPOINT part");
            _depth++;
            T result;
            try
            {
                result = work();
                Execute(isOuter ? "COMMIT" : "RELEASE part");
            }
            catch
            {
                _afterCommit.RemoveRange(earlierActions, _afterCommit.Count - earlierActions);

                // After some failures, such as a full disk, SQLite has already rolled back, and another ROLLBACK would fail.
                if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
                    Execute(isOuter ? "ROLLBACK" : "ROLLBACK TO part; RELEASE part");
                throw;
            }
            finally
            {
                _depth--;
            }

            while (isOuter && _afterCommit is [var action, ..])
            {
                _afterCommit.RemoveAt(0);
                action();
            }
            return result;
        }
    }

    /// <summary>
    /// Runs the action right after the commit of the outermost transaction. If a transaction fails, the actions added in it aren't run.
    /// </summary>
    public void AfterCommit(Action action) => _afterCommit.Add(action);

    public void Execute(string sql, params object?[] values) => Use(sql, values, command => command.ExecuteNonQuery());

    public object? Scalar(string sql, params object?[] values) => Use(sql, values, command => command.ExecuteScalar());

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read) => Use(sql, [], command =>
    {
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    });

    public void Dispose()
    {
        lock (_gate)
        {
            foreach (var command in _prepared.Values)
                command.Dispose();
            _connection.Dispose();
        }
    }

    static SqliteConnection Connect(string file, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new(new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false }.ToString());

    T Use<T>(string sql, object?[] values, Func<SqliteCommand, T> run)
    {
        lock (_gate)
        {
            if (!_prepared.TryGetValue(sql, out var command))
                _prepared[sql] = command = new SqliteCommand(sql, _connection);
            command.Parameters.Clear();
            for (var index = 0; index < values.Length; index++)
                command.Parameters.AddWithValue($"?{index + 1}", values[index] ?? DBNull.Value);
            return run(command);
        }
    }
}
