using System.Globalization;
using Microsoft.Data.Sqlite;

namespace GameHost;

/// <summary>
/// The file that holds everything. One operation works on it at a time, and all that it writes is kept together or not at all.
/// </summary>
public sealed class HostDatabase : IDisposable
{
    private const int CopiesKept = 3;
    private const string DayFormat = "yyyy-MM-dd";
    private const string Schema = """
        PRAGMA journal_mode = TRUNCATE;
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

    /// <summary>The day of the copy that took the place of a damaged file.</summary>
    public string? RestoredFrom { get; private set; }

    /// <summary>Something that was to be written found no room on the disk.</summary>
    public bool IsFull { get; private set; }

    /// <summary>Rows written since the file was opened.</summary>
    public long Changes => Value<long>("SELECT total_changes()");

    /// <summary>There are players, and their saves are whole. A page may be damaged without the file noticing.</summary>
    private bool HasSoundPlayers => Value<long>("SELECT MIN(json_valid(save)) FROM (SELECT save FROM player UNION ALL SELECT diff FROM operation)") > 0;

    /// <summary>The newest copy takes the place of a file that is damaged or gone.</summary>
    public static HostDatabase Open(string folder)
    {
        Directory.CreateDirectory(folder);
        // An older host's.
        File.Delete(Path.Combine(folder, "host.count"));
        var file = Path.Combine(folder, "host.db");
        var database = TryOpen(file);
        if (database is { HasSoundPlayers: true })
            return database;
        var (day, copy) = SoundCopies(folder).FirstOrDefault();
        if (database is not null && copy is null)
            return database;
        database?.Dispose();
        PutAside(file);
        if (copy is not null)
        {
            var draft = file + ".part";
            File.Copy(copy, draft, overwrite: true);
            File.Move(draft, file);
        }
        database = TryOpen(file)!;
        database.RestoredFrom = day;
        return database;
    }

    /// <summary>Keeps everything as it is now as the copy of this day, beside those of the days before.</summary>
    /// <returns>False while there is nobody to keep, or not everybody can be: then the copy that there is may be better.</returns>
    public bool Copy(DateTime today)
    {
        if (!HasSoundPlayers)
            return false;
        var copies = Path.Combine(Folder, "copies");
        Directory.CreateDirectory(copies);
        var copy = Path.Combine(copies, today.ToString(DayFormat, CultureInfo.InvariantCulture) + ".db");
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
        return true;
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
    public int Execute(string sql, params ReadOnlySpan<object?> values) => Run(Command(sql, values));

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

    private static IEnumerable<(string Day, string File)> SoundCopies(string folder)
    {
        foreach (var file in Copies(folder))
            using (var copy = TryOpen(file, readOnly: true))
                if (copy is { HasSoundPlayers: true })
                    yield return (Path.GetFileNameWithoutExtension(file), file);
    }

    /// <summary>The newest first. Others that lie beside them belong to the player.</summary>
    private static IEnumerable<string> Copies(string folder) => Path.Combine(folder, "copies") is var copies && Directory.Exists(copies)
        ? Directory.GetFiles(copies, "*.db")
            .Where(static file => DateTime.TryParseExact(
                Path.GetFileNameWithoutExtension(file), DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _))
            .OrderDescending(StringComparer.Ordinal)
        : [];

    /// <summary>For who may still find something in it.</summary>
    private static void PutAside(string file)
    {
        if (File.Exists(file))
            File.Move(file, $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged");
        // The last two are an older host's.
        foreach (var rest in (string[])["-journal", "-wal", "-shm"])
            File.Delete(file + rest);
    }

    /// <returns>Null for a damaged file.</returns>
    /// <exception cref="UnauthorizedAccessException">It belongs to somebody else.</exception>
    private static HostDatabase? TryOpen(string file, bool readOnly = false)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = file, Pooling = false, Mode = readOnly ? SqliteOpenMode.ReadOnly : SqliteOpenMode.ReadWriteCreate,
        }.ToString());
        try
        {
            connection.Open();
            if (!readOnly && SQLitePCL.raw.sqlite3_db_readonly(connection.Handle, "main") == 1)
                throw new UnauthorizedAccessException($"{file} can't be written");
            var database = new HostDatabase(connection);
            if (database.Value<string>("PRAGMA quick_check") == "ok")
            {
                if (!readOnly)
                    database.Execute(Schema);
                return database;
            }
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB)
        {
            // Not a database any more.
        }
        catch (SqliteException e) when (e.SqliteErrorCode == SQLitePCL.raw.SQLITE_CANTOPEN)
        {
            throw new UnauthorizedAccessException($"{file} can't be read", e);
        }
        connection.Dispose();
        return null;
    }

    private int Run(SqliteCommand command)
    {
        try
        {
            return command.ExecuteNonQuery();
        }
        catch (SqliteException e) when (e.SqliteErrorCode == SQLitePCL.raw.SQLITE_FULL)
        {
            IsFull = true;
            throw;
        }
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
