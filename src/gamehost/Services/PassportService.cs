namespace GameHost.Services;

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
