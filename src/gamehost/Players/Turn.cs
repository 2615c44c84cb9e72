namespace GameHost.Players;

/// <summary>
/// One operation: what it changes in the player's data and in the records is written together, with the answer, before the client
/// gets it. Unless it is committed, nothing has happened.
/// </summary>
public sealed class Turn : IDisposable
{
    private readonly Host host;
    private readonly long changesBefore;
    private readonly List<Action> afterwards = [];
    private bool handedOver;
    private bool ended;

    private Turn(Host host, Session? session)
    {
        this.host = host;
        Session = session;
        host.Database.Begin();
        changesBefore = host.Database.Changes;
        Player = session is null ? null : host.Players.Find(session.Uid);
    }

    public Session? Session { get; internal set; }

    /// <summary>Null before the player has a name.</summary>
    public Player? Player { get; internal set; }

    public bool IsCommitted { get; private set; }

    /// <summary>Waits until the operation before it is done.</summary>
    /// <param name="token">Of the session whose call it is.</param>
    public static async Task<Turn> Begin(Host host, string? token)
    {
        await host.Gate.WaitAsync().ConfigureAwait(false);
        try
        {
            return new(host, host.Sessions.Find(token));
        }
        catch
        {
            host.Database.Rollback();
            host.Gate.Release();
            throw;
        }
    }

    /// <summary>All of the player's data, for a client that begins to count its versions here.</summary>
    public string HandOver()
    {
        Player!.TakeDifference();
        Player.Version++;
        var save = host.Players.Save(Player);
        Session = host.Sessions.CountFrom(Session!, Player.Version);
        handedOver = true;
        return save;
    }

    /// <summary>Tells others what happened, once it has.</summary>
    public void Afterwards(Action action) => afterwards.Add(action);

    /// <summary>Keeps all that was done.</summary>
    public void Commit(int seq, string method, object? result)
    {
        var difference = Player?.TakeDifference();
        if (!handedOver && Session is not null && Player is not null && (difference is not null || host.Database.Changes != changesBefore))
            host.Players.Add(Player, Session.Token, seq, method, difference ?? "{}",
                result is null ? null : DirectProtoBufTools.Serialize(result));
        host.Database.Commit();
        IsCommitted = true;
    }

    /// <summary>Lets the next operation begin.</summary>
    public void Dispose()
    {
        if (ended)
            return;
        ended = true;
        try
        {
            if (!IsCommitted)
                Undo();
        }
        finally
        {
            host.Gate.Release();
        }
        if (IsCommitted)
            afterwards.ForEach(action => action());
    }

    private void Undo()
    {
        host.Players.Forget();
        host.Database.Rollback();
        host.Sessions.Load();
    }
}
