using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>The one SQLite file, used by one thread at a time. Statements take their values as ?1, ?2 and so on.</summary>
internal sealed class Database : IDisposable
{
    private const string Schema = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        BEGIN;
        CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY, secret_hash TEXT NOT NULL UNIQUE, state TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS answers (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, request TEXT NOT NULL, answer TEXT NOT NULL);
        CREATE INDEX IF NOT EXISTS answers_by_player ON answers (player, id, request);
        CREATE TABLE IF NOT EXISTS events (
            id INTEGER PRIMARY KEY, time TEXT NOT NULL, player INTEGER, name TEXT, st1 TEXT, st2 TEXT, st3 TEXT, value INTEGER);
        CREATE TABLE IF NOT EXISTS log (
            id INTEGER PRIMARY KEY, time TEXT NOT NULL, player INTEGER, level INTEGER NOT NULL, message TEXT NOT NULL, trace TEXT NOT NULL);
        COMMIT;
        """;

    private readonly Lock gate = new();
    private readonly SqliteConnection connection;
    private SqliteTransaction? transaction;

    public Database(string file)
    {
        var source = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false };
        connection = new SqliteConnection(source.ToString());
        try
        {
            connection.Open();
            Execute(Schema);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>As opposed to a full disk, a lock or a missing right, which leave the file sound.</summary>
    public static bool MeansDamage(SqliteException failure) =>
        failure.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB;

    /// <summary>All of the work is stored or none of it. Inside another transaction it becomes part of that one.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        lock (gate)
        {
            if (transaction is not null)
                return work();

            using var own = connection.BeginTransaction();
            transaction = own;
            try
            {
                var result = work();
                own.Commit();
                return result;
            }
            finally
            {
                transaction = null;
            }
        }
    }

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
        lock (gate)
            connection.Dispose();
    }

    private T Use<T>(string sql, object?[] values, Func<SqliteCommand, T> run)
    {
        lock (gate)
        {
            using var command = new SqliteCommand(sql, connection, transaction);
            for (var index = 0; index < values.Length; index++)
                command.Parameters.AddWithValue($"?{index + 1}", values[index] ?? DBNull.Value);
            return run(command);
        }
    }
}
