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
