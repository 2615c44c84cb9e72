using Microsoft.Data.Sqlite;

namespace GameHost.Storage;

/// <summary>
/// The file that holds everything. One operation works on it at a time, and all that it writes is kept together or not at all.
/// </summary>
public sealed class HostDatabase : IDisposable
{
    private const int CopiesKept = 3;
    private const string Schema = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        CREATE TABLE IF NOT EXISTS account (uid INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT UNIQUE NOT NULL, password TEXT NOT NULL, token TEXT);
        CREATE TABLE IF NOT EXISTS session (token TEXT PRIMARY KEY, uid INTEGER NOT NULL, base INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS player (uid INTEGER PRIMARY KEY, version INTEGER NOT NULL, save TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS operation (uid INTEGER, version INTEGER, session TEXT, seq INTEGER, method TEXT, diff TEXT, result BLOB,
            PRIMARY KEY (uid, version)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS operation_call ON operation (session, seq);
        CREATE TABLE IF NOT EXISTS record (kind TEXT, owner INTEGER, id TEXT, value TEXT, PRIMARY KEY (kind, owner, id)) WITHOUT ROWID;
        """;

    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> commands = [];

    private HostDatabase(SqliteConnection connection) => this.connection = connection;

    /// <summary>When the file was damaged and an older copy took its place: the day of that copy, or "" when there was none.</summary>
    public string? RestoredFrom { get; private init; }

    /// <summary>Rows written since the file was opened.</summary>
    public long Changes => Value<long>("SELECT total_changes()");

    public static HostDatabase Open(string folder)
    {
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, "host.db");
        if (TryOpen(file) is { } database)
            return database;
        var broken = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";
        File.Move(file, broken);
        foreach (var rest in (string[])["-wal", "-shm"])
            File.Delete(file + rest);
        foreach (var copy in Copies(folder))
        {
            File.Copy(copy, file, overwrite: true);
            if (TryOpen(file) is { } older)
                return new(older.connection) { RestoredFrom = Path.GetFileNameWithoutExtension(copy) };
            File.Delete(file);
        }
        return new(TryOpen(file)!.connection) { RestoredFrom = "" };
    }

    /// <summary>Keeps a copy of this day beside the file, and the newest few.</summary>
    public void CopyOnceADay(string folder, DateTime today)
    {
        var copies = Path.Combine(folder, "copies");
        Directory.CreateDirectory(copies);
        var copy = Path.Combine(copies, $"{today:yyyy-MM-dd}.db");
        if (File.Exists(copy))
            return;
        var draft = copy + ".part";
        File.Delete(draft);
        Execute("VACUUM INTO $file", draft);
        File.Move(draft, copy, overwrite: true);
        foreach (var old in Copies(folder).Skip(CopiesKept))
            File.Delete(old);
    }

    public void Begin() => Execute("BEGIN IMMEDIATE");
    public void Commit() => Execute("COMMIT");
    public void Rollback() => Execute("ROLLBACK");

    /// <param name="values">For the parameters in the order in which the statement names them.</param>
    public int Execute(string sql, params ReadOnlySpan<object?> values) => Command(sql, values).ExecuteNonQuery();

    public T? Value<T>(string sql, params ReadOnlySpan<object?> values) => Command(sql, values).ExecuteScalar() switch
    {
        null or DBNull => default,
        var value => (T)value,
    };

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Command(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    public void Dispose()
    {
        foreach (var command in commands.Values)
            command.Dispose();
        connection.Dispose();
    }

    private static IEnumerable<string> Copies(string folder) => Path.Combine(folder, "copies") is var copies && Directory.Exists(copies)
        ? Directory.GetFiles(copies, "*.db").OrderDescending(StringComparer.Ordinal)
        : [];

    private static HostDatabase? TryOpen(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            var database = new HostDatabase(connection);
            if (database.Value<string>("PRAGMA quick_check") == "ok")
            {
                database.Execute(Schema);
                return database;
            }
        }
        catch (SqliteException e) when (e.SqliteErrorCode is 11 or 26)
        {
            // Not a database any more.
        }
        connection.Dispose();
        return null;
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            commands[sql] = command = connection.CreateCommand();
            command.CommandText = sql;
            foreach (var name in ParameterNames(sql))
                command.Parameters.Add(new SqliteParameter { ParameterName = name });
        }
        if (command.Parameters.Count != values.Length)
            throw new ArgumentException($"{sql} takes {command.Parameters.Count} values");
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }

    private static IEnumerable<string> ParameterNames(string sql)
    {
        var names = new List<string>();
        for (var at = sql.IndexOf('$'); at >= 0; at = sql.IndexOf('$', at + 1))
        {
            var end = at + 1;
            while (end < sql.Length && char.IsAsciiLetter(sql[end]))
                end++;
            if (!names.Contains(sql[at..end]))
                names.Add(sql[at..end]);
        }
        return names;
    }
}
