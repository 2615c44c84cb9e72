using KXFrameWork.DTO;

namespace GameHost.Services;

/// <summary>
/// What all services of the game host do the same way: each call is one <see cref="Turn"/>, a call that comes twice gets its first
/// answer again, and with the answer travels what changed in the player's data.
/// </summary>
public abstract class HostService : IKnowAuthStatus, IBeforeMethodInvokeAsync, INeedCleanUp, IHasExtraReturns
{
    [KXInject] public RpcServerSession? Connection { get; set; }
    [KXInject] public RpcCallScope? Call { get; set; }
    [KXInject] public UserSessionToken? Token { get; set; }
    [KXInject] public RpcCallAdvInfo? Place { get; set; }
    [KXInject] public RpcServiceAdvInfo? About { get; set; }

    public Dictionary<string, object?>? ExtraReturns { get; private set; }

    protected static Host Host => Host.Current;

    /// <summary>Only while the method runs.</summary>
    protected Turn Turn { get; private set; } = null!;

    /// <summary>The data of the player who calls.</summary>
    protected GameData Data => Turn.Player?.Data ?? throw new RpcException(ServerCode.NO_USER, "还没有创建角色");

    protected int Uid => Turn.Session!.Uid;

    /// <summary>What time has brought since the last call.</summary>
    protected virtual void Refresh() { }

    public bool HasValidAuth(out string? msg)
    {
        msg = NeedAuthCode.TokenInvalid;
        return Host.Sessions.Find(Token?.Token) is not null;
    }

    public async Task<(bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras)> BeforeMethodInvokeAsync()
    {
        Turn = await Turn.Begin(Host, Token?.Token).ConfigureAwait(false);
        Call!.Ended += EndTurn;
        // A login elsewhere may have ended his own while the call waited.
        if (Turn.Session is not { } session)
            return About!.CurrentMethod.NeedAuth ? throw new RpcException(ErrorCode.NeedAuth, NeedAuthCode.TokenInvalid) : default;
        if (Connection is not null)
            Host.Sessions.Seen(session.Uid, Connection);
        if (Host.Players.Answer(session.Token, Place?.CallSeq ?? -1, About!.CurrentMethod.Method.Name) is (true, var answer))
        {
            var method = About.CurrentMethod;
            return (true, method.IsVoid ? default : new(answer is null ? null : DirectProtoBufTools.Deserialize(answer, method.RealReturnType)), Missing());
        }
        if (Turn.Player is not null)
            Refresh();
        return default;
    }

    public KXNullable<object> CleanUp(KXNullable<object> result)
    {
        Turn.Commit(Place?.CallSeq ?? -1, About!.CurrentMethod.Method.Name, result.HasValue ? result.Value : null);
        ExtraReturns = Missing();
        return result;
    }

    /// <summary>All that the client hasn't got yet: mostly what this call changed, and after a lost answer more.</summary>
    private Dictionary<string, object?>? Missing()
    {
        if (Turn is not { Session: { } session, Player: { } player } || Token is null)
            return null;
        var known = session.Base + Token.GameDataVersion;
        if (known >= player.Version)
            return null;
        var differences = Host.Players.Since(player.Uid, known);
        if (differences.Count < player.Version - known)
        {
            // He has missed more than is kept for him.
            Turn.Afterwards(() => Pushes.Send(Connection, "SyncGameData", player.Data.SaveStr(), player.Version - session.Base));
            return null;
        }
        return new()
        {
            ["diff"] = differences.Count == 1 ? differences[0] : Differences.Merge(differences[0], differences.Skip(1)),
            ["ver"] = player.Version - session.Base,
        };
    }

    private void EndTurn()
    {
        Turn.Dispose();
        // Nothing has happened. Without an answer the client asks again, as soon as he is let in.
        if (!Turn.IsCommitted && Host.Database.IsFull)
            Connection?.Abort?.Invoke();
    }
}

/// <summary>Answers players who have logged in.</summary>
[KXAuth]
public abstract class PlayerService : HostService
{
    /// <summary>What the game's settings name.</summary>
    protected static Grants Grants => new(Host.Random);

    protected override void Refresh()
    {
        var uid = Uid;
        MainRoad.Settle(Data, Calendar.Hour(Host.Now));
        if (Calendar.Refresh(Data, Host.Now) && Letters.Deliver(Data, Host))
            Turn.Afterwards(() => Pushes.SendTo(uid, "NewMailFromServer", ""));
        RankedResult.Deliver(Host, Uid, Data);
    }

    /// <summary>What only developers' hosts do.</summary>
    protected static bool ForDevelopers => Host.Options.ForDevelopers;

    protected void Count(string achievement, int count = 1) => Data.Count(achievement, count);
}
