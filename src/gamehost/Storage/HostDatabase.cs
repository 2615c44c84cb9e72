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

    /// <summary>Something that was to be written found no room on the disk.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Rows written since the file was opened.</summary>
    public long Changes => Value<long>("SELECT total_changes()");

    public static HostDatabase Open(string folder)
    {
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, "host.db");
        // An empty file is a new host, unless there were players before.
        var isGone = Copies(folder).Any() && new FileInfo(file) is not { Exists: true, Length: > 0 };
        if (!isGone && TryOpen(file) is { } database)
            return database;
        if (File.Exists(file))
            File.Move(file, $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged");
        foreach (var rest in (string[])["-wal", "-shm"])
            File.Delete(file + rest);
        foreach (var copy in Copies(folder))
        {
            var draft = file + ".part";
            File.Copy(copy, draft, overwrite: true);
            File.Move(draft, file);
            if (TryOpen(file) is { } older)
                return new(older.connection) { RestoredFrom = Day(copy) };
            File.Delete(file);
        }
        return new(TryOpen(file)!.connection) { RestoredFrom = "" };
    }

    /// <summary>Keeps everything as it is now as the copy of this day, beside those of the days before.</summary>
    public void Copy(DateTime today)
    {
        var copies = Path.Combine(Folder, "copies");
        Directory.CreateDirectory(copies);
        var copy = Path.Combine(copies, $"{today:yyyy-MM-dd}.db");
        var draft = copy + ".part";
        File.Delete(draft);
        try
        {
            Execute("VACUUM INTO $file", draft);
            using (var written = File.OpenWrite(draft))
                written.Flush(flushToDisk: true);
            File.Move(draft, copy, overwrite: true);
        }
        finally
        {
            // On a full disk the players need the room.
            File.Delete(draft);
        }
        // What a clock that was ahead has left would be the newest for good.
        var others = Copies(Folder).ToLookup(other => string.CompareOrdinal(other, copy) > 0);
        foreach (var old in others[true].Concat(others[false].Skip(CopiesKept)))
            File.Delete(old);
    }

    /// <summary>The copies that can be opened, the newest first.</summary>
    public IEnumerable<(string Day, HostDatabase Copy)> OpenCopies()
    {
        foreach (var file in Copies(Folder))
            if (TryOpen(file, readOnly: true) is { } copy)
                using (copy)
                    yield return (Day(file), copy);
    }

    public void Begin() => Execute("BEGIN IMMEDIATE");
    public void Commit() => Execute("COMMIT");

    /// <summary>Where writing fails, all that was written before may be undone already.</summary>
    public void Rollback()
    {
        if (SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0)
            Execute("ROLLBACK");
    }

    /// <summary>Tries whether a disk that was full has room again.</summary>
    public bool HasRoom()
    {
        if (!IsFull)
            return true;
        try
        {
            Execute("INSERT OR REPLACE INTO record (kind, owner, id, value) VALUES ('Room', 0, '', zeroblob(1000000))");
            Execute("DELETE FROM record WHERE kind = 'Room'");
            IsFull = false;
        }
        catch (SqliteException)
        {
            // Not yet.
        }
        return !IsFull;
    }

    /// <param name="values">For the parameters in the order in which the statement names them.</param>
    public int Execute(string sql, params ReadOnlySpan<object?> values)
    {
        try
        {
            return Command(sql, values).ExecuteNonQuery();
        }
        catch (SqliteException e) when (e.SqliteErrorCode == SQLitePCL.raw.SQLITE_FULL)
        {
            IsFull = true;
            throw;
        }
    }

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

    private string Folder => Path.GetDirectoryName(connection.DataSource)!;

    private static string Day(string copy) => Path.GetFileNameWithoutExtension(copy);

    /// <summary>The newest first.</summary>
    private static IEnumerable<string> Copies(string folder) => Path.Combine(folder, "copies") is var copies && Directory.Exists(copies)
        ? Directory.GetFiles(copies, "*.db").OrderDescending(StringComparer.Ordinal)
        : [];

    private static HostDatabase? TryOpen(string file, bool readOnly = false)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = file, Pooling = false, Mode = readOnly ? SqliteOpenMode.ReadOnly : SqliteOpenMode.ReadWriteCreate,
        }.ToString());
        try
        {
            connection.Open();
            var database = new HostDatabase(connection);
            if (database.Value<string>("PRAGMA quick_check") == "ok")
            {
                if (!readOnly)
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
