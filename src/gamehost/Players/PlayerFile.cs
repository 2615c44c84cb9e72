namespace GameHost.Players;

/// <summary>
/// Loads and saves players: a whole save now and then, and a row for each operation since. Such a row also holds the operation's
/// result, for a client that didn't get it and asks again.
/// </summary>
public sealed class PlayerFile(HostDatabase database)
{
    private const int RowsUntilSave = 200;
    private const int LettersUntilSave = 4 << 20;

    /// <summary>For clients that missed their answers. Who is farther behind gets the whole save.</summary>
    private const int RowsKept = 20;

    private readonly Dictionary<int, Player> inMemory = [];

    /// <summary>Null for an account that has no player yet.</summary>
    public Player? Find(int uid)
    {
        if (inMemory.TryGetValue(uid, out var known))
            return known;
        if (database.Value<string>("SELECT save FROM player WHERE uid = $uid", uid) is not { } save)
            return null;
        var saved = (int)database.Value<long>("SELECT version FROM player WHERE uid = $uid", uid);
        var later = Since(uid, saved);
        if (later.Count > 0)
            save = Differences.WithoutRemoved(Differences.Merge(save, later));
        return inMemory[uid] = new(uid, saved + later.Count, Load(save));
    }

    private static SPojoDomain<GameData> Load(string save)
    {
        var domain = NewDomain();
        domain.LoadRoot(save);
        domain.ClearSubmit();
        return domain;
    }

    /// <summary>The uids of everybody who has a name.</summary>
    public List<int> All() => database.Rows("SELECT uid FROM player", row => row.GetInt32(0));

    public Player Create(int uid)
    {
        var domain = NewDomain();
        domain.CreateRoot();
        var player = new Player(uid, 0, domain);
        inMemory[uid] = player;
        Save(player);
        return player;
    }

    /// <summary>Gives the player other data, as if all of it had changed at once.</summary>
    public Player Replace(Player player, string save)
    {
        var other = new Player(player.Uid, player.Version + 1, Load(save));
        inMemory[player.Uid] = other;
        Save(other);
        return other;
    }

    /// <summary>The memory holds what was never written.</summary>
    public void Forget() => inMemory.Clear();

    /// <summary>Writes all data in one piece. Rows that it covers go, unless their session may still ask for them.</summary>
    public string Save(Player player)
    {
        var save = player.Data.SaveStr();
        database.Execute("INSERT OR REPLACE INTO player (uid, version, save) VALUES ($uid, $version, $save)", player.Uid, player.Version, save);
        database.Execute("""
            DELETE FROM operation WHERE uid = $uid AND version <= $version
            AND (version <= $version - $kept OR session NOT IN (SELECT token FROM session WHERE uid = $uid))
            """, player.Uid, player.Version, RowsKept);
        player.Unsaved = 0;
        return save;
    }

    public void Add(Player player, string session, int seq, string method, string difference, byte[]? result)
    {
        player.Version++;
        database.Execute("""
            INSERT INTO operation (uid, version, session, seq, method, diff, result)
            VALUES ($uid, $version, $session, $seq, $method, $diff, $result)
            """, player.Uid, player.Version, session, seq, method, difference, result);
        player.Unsaved += difference.Length;
        if (player.Version % RowsUntilSave == 0 || player.Unsaved > LettersUntilSave)
            Save(player);
    }

    /// <summary>The answer that this call got already.</summary>
    public (bool Known, byte[]? Result) Answer(string session, int seq, string method)
    {
        var found = database.Rows("SELECT result FROM operation WHERE session = $session AND seq = $seq AND method = $method ORDER BY version DESC",
            row => row.IsDBNull(0) ? null : row.GetFieldValue<byte[]>(0), session, seq, method);
        return (found.Count > 0, found.FirstOrDefault());
    }

    /// <summary>All differences after a version, the earliest first.</summary>
    public List<string> Since(int uid, int version) => database.Rows(
        "SELECT diff FROM operation WHERE uid = $uid AND version > $version ORDER BY version", row => row.GetString(0), uid, version);

    private static SPojoDomain<GameData> NewDomain() => SPojoDomain<GameData>.CreateSkyServer(SPojoContextCurrent.I, "NA");
}

/// <summary>The data of one player in memory, with the version that is in the file.</summary>
public sealed class Player(int uid, int version, SPojoDomain<GameData> domain)
{
    public int Uid { get; } = uid;
    public int Version { get; internal set; } = version;
    public GameData Data => domain.Root!;

    /// <summary>Letters of all differences since the last whole save.</summary>
    internal int Unsaved { get; set; }

    /// <summary>What changed since it was asked last; null when nothing did.</summary>
    internal string? TakeDifference() => domain.GenerateSubmitStr() is var text and not "{}" ? text : null;
}
