namespace GameHost.Services;

/// <summary>The way into the game.</summary>
[KXService("GameHost")]
public sealed class LoginService : HostService
{
    [KXSMethod]
    public GameHost_ServerInfo GetGameHostServerInfo() => new() { OnlineCount = Host.Sessions.Online.Count };

    [KXSMethod]
    public string Notice() => Host.Content.Text("Notice");

    [KXSMethod]
    public GameHost_TokenLogin TokenLogin(string token, string analyticsExtra)
    {
        if (Host.Accounts.OfToken(token ?? "") is not var (uid, name))
            return new() { RetCode = TokenLoginRetCode.InvalidToken, Msg = "请重新登录" };
        var (session, ended) = Host.Sessions.Start(uid);
        if (ended is not null && ended != Connection)
            Turn.Afterwards(() => Pushes.Send(ended, "MsgDownFromServer",
                new SMsg_PushDown { Type = PushMsgType.Logout, Msg = "账号在别处登录" }));
        return new()
        {
            RetCode = TokenLoginRetCode.Success,
            UserType = Host.UserType,
            Msg = "",
            Uid = uid,
            Username = name,
            UserSessionToken = session.Token,
            IsNewUser = Host.Players.Find(uid) is null,
        };
    }
}

/// <summary>Accounts, before anybody has logged in.</summary>
[KXService("Passport")]
public sealed class PassportService : HostService
{
    private const int LongestName = 32;

    [KXSMethod]
    public List<ServerNode> GetServerList() => [new() { Name = "青岚谷", Address = Host.Address, Tag = "" }];

    [KXSMethod]
    public string GetServerConfigString(string Key) => Host.Content.Text(Key);

    [KXSMethod]
    public SMsgRegister Register(CMsgRegister req)
    {
        if (string.IsNullOrWhiteSpace(req.Username) || string.IsNullOrEmpty(req.Password) || req.Username.Length > LongestName)
            return new() { Code = ServerCode.NUll_USERNAME };
        return Host.Accounts.Register(req.Username, req.Password) is var (uid, token)
            ? new() { Code = ServerCode.OK, Uid = uid, Token = token }
            : new() { Code = ServerCode.REPETION };
    }

    [KXSMethod]
    public SMsgLogin Login(CMsgLogin req)
    {
        var (uid, token) = Host.Accounts.Login(req.Username ?? "", req.Password ?? "");
        return new()
        {
            Code = uid is null ? ServerCode.NO_USER : token is null ? ServerCode.WRONG_PASSWORD : ServerCode.OK,
            Uid = token is null ? 0 : uid!.Value,
            Token = token ?? "",
            UserType = RealNameUserType.Adult,
        };
    }

    /// <summary>Who plays alone on his own machine needs no proof of his age.</summary>
    [KXSMethod]
    public SMsg_RealNameAuth RealNameAuth(CMsg_RealNameAuth req) =>
        new() { RetCode = RealNameAuthRetCode.Success, UserType = RealNameUserType.Adult };

    [KXSMethod]
    public string MWDevTest_Echo(string msg) => msg;
}
