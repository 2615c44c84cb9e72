using System.Collections.Concurrent;

namespace GameHost.Players;

/// <summary>Who is logged in, and over which connection. A player has one session; the newer ends the older.</summary>
public sealed class Sessions
{
    private readonly HostDatabase database;
    private volatile ConcurrentDictionary<string, Session> byToken = [];
    private readonly ConcurrentDictionary<int, RpcServerSession> online = [];

    public Sessions(HostDatabase database)
    {
        this.database = database;
        Load();
    }

    /// <summary>As they are in the file.</summary>
    public void Load()
    {
        // Others ask meanwhile.
        byToken = new(database.Rows("SELECT token, uid, base FROM session", row => new Session(row.GetString(0), row.GetInt32(1), row.GetInt32(2)))
            .Select(session => KeyValuePair.Create(session.Token, session)));
    }

    /// <summary>Nobody is logged in any more.</summary>
    public void EndAll()
    {
        database.Execute("DELETE FROM session");
        Load();
    }

    /// <summary>Uids.</summary>
    public ICollection<int> Online => online.Keys;

    public Session? Find(string? token) => token is null ? null : byToken.GetValueOrDefault(token);

    /// <returns>The new session, and the connection of the one that it ended.</returns>
    public (Session Session, RpcServerSession? Ended) Start(int uid)
    {
        database.Execute("DELETE FROM session WHERE uid = $uid", uid);
        foreach (var old in byToken.Values.Where(session => session.Uid == uid))
            byToken.TryRemove(old.Token, out _);
        online.TryRemove(uid, out var ended);
        var session = new Session(Accounts.RandomToken(), uid, 0);
        database.Execute("INSERT INTO session (token, uid, base) VALUES ($token, $uid, $base)", session.Token, uid, 0);
        byToken[session.Token] = session;
        return (session, ended);
    }

    /// <summary>The client has loaded this version and counts from there.</summary>
    public Session CountFrom(Session session, int version)
    {
        database.Execute("UPDATE session SET base = $base WHERE token = $token", version, session.Token);
        return byToken[session.Token] = session with { Base = version };
    }

    /// <summary>Pushes to this player take the connection over which the last call came.</summary>
    public void Seen(int uid, RpcServerSession connection)
    {
        if (online.TryGetValue(uid, out var known) && known == connection)
            return;
        online[uid] = connection;
        connection.EvtDisconnect += (gone, _) => online.TryRemove(new(uid, gone));
    }

    public RpcServerSession? ConnectionOf(int uid) => online.GetValueOrDefault(uid);

    public IReadOnlyCollection<RpcServerSession> Connections => [.. online.Values];
}

/// <summary>One login. A client counts its versions from the data that it loaded.</summary>
/// <param name="Base">The version of that data.</param>
public sealed record Session(string Token, int Uid, int Base);
