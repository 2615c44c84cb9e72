using System.ComponentModel.DataAnnotations;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace GameHost;

/// <summary>Things that aren't part of a player's own data: letters, purchases, places in the arena. Kept by their class, owner and id.</summary>
public sealed class Records(HostDatabase database, TimeProvider clock)
{
    /// <summary>The owner of what belongs to all.</summary>
    public const int Everybody = 0;

    private static readonly JsonSerializerOptions format = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public T? Get<T>(int owner, string id) where T : class =>
        Read<T>(database.Value<string>("SELECT value FROM record WHERE kind = $kind AND owner = $owner AND id = $id", typeof(T).Name, owner, id));

    public T? Get<T>(int owner, int id) where T : class => Get<T>(owner, Id(id));

    /// <summary>In the order of their ids.</summary>
    public List<T> All<T>(int owner) where T : class => database.Rows(
        "SELECT value FROM record WHERE kind = $kind AND owner = $owner ORDER BY id", row => Read<T>(row.GetString(0))!, typeof(T).Name, owner);

    public List<(int Owner, T Value)> OfAllOwners<T>() where T : class => database.Rows(
        "SELECT owner, value FROM record WHERE kind = $kind ORDER BY owner, id", row => (row.GetInt32(0), Read<T>(row.GetString(1))!), typeof(T).Name);

    /// <summary>Refuses what is longer than its record allows.</summary>
    public void Put<T>(int owner, string id, T value) where T : class
    {
        if (value is IStoredRecord stored)
        {
            Validator.ValidateObject(value, new(value), validateAllProperties: true);
            stored.UpdateAt = clock.GetUtcNow().UtcDateTime;
            if (stored.CreateAt == default)
                stored.CreateAt = stored.UpdateAt;
        }
        database.Execute(
            "INSERT OR REPLACE INTO record (kind, owner, id, value) VALUES ($kind, $owner, $id, $value)",
            typeof(T).Name, owner, id, JsonSerializer.Serialize(value, format));
    }

    public void Put<T>(int owner, int id, T value) where T : class => Put(owner, Id(id), value);

    public void Remove<T>(int owner, string id) =>
        database.Execute("DELETE FROM record WHERE kind = $kind AND owner = $owner AND id = $id", typeof(T).Name, owner, id);

    public void Remove<T>(int owner, int id) => Remove<T>(owner, Id(id));

    public void RemoveAll<T>(int owner) => database.Execute("DELETE FROM record WHERE kind = $kind AND owner = $owner", typeof(T).Name, owner);

    /// <summary>Puts other records in the place of all that the owner has.</summary>
    public void Replace(int owner, List<RecordRow> rows)
    {
        database.Execute("DELETE FROM record WHERE owner = $owner", owner);
        foreach (var (kind, id, value) in rows)
            database.Execute("INSERT INTO record (kind, owner, id, value) VALUES ($kind, $owner, $id, $value)", kind, owner, id, value);
    }

    public List<RecordRow> OfOwner(int owner) => database.Rows(
        "SELECT kind, id, value FROM record WHERE owner = $owner", row => new RecordRow(row.GetString(0), row.GetString(1), row.GetString(2)), owner);

    /// <summary>A number that no record of this class had before.</summary>
    public int NextId<T>()
    {
        database.Execute("""
            INSERT INTO record (kind, owner, id, value) VALUES ('NextId', 0, $kind, '1')
            ON CONFLICT DO UPDATE SET value = CAST(value AS INTEGER) + 1
            """, typeof(T).Name);
        return int.Parse(database.Value<string>("SELECT CAST(value AS TEXT) FROM record WHERE kind = 'NextId' AND id = $kind", typeof(T).Name)!, CultureInfo.InvariantCulture);
    }

    /// <summary>Texts in the order of their numbers.</summary>
    private static string Id(int id) => id.ToString("D9", CultureInfo.InvariantCulture);

    private static T? Read<T>(string? text) where T : class => text is null ? null : JsonSerializer.Deserialize<T>(text, format);
}

/// <summary>A record as it is written.</summary>
public sealed record RecordRow(string Kind, string Id, string Value);
