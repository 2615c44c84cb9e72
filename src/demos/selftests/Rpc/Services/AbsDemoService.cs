namespace KXFrameWork.Rpc.Sample;

/// <summary>A service whose callers log in, or bring a token.</summary>
public abstract class AbsDemoService : IKnowAuthStatusAsync, INeedInitBindAsync, INeedCleanUp
{
    [KXInject] public IRpcContext? Session { get; set; }
    [KXInject] public DemoToken? Token { get; set; }
    [KXInject] public ActionExtraDemoType? Extra { get; set; }

    /// <summary>Null for a caller without a connection.</summary>
    protected DemoServerSession? AppSession { get; private set; }

    public Task<(ErrorCode Code, string? Text)> InitBindAsync()
    {
        if (Session is { } session)
        {
            lock (session)
                AppSession = (DemoServerSession)(session.AppState ??= new DemoServerSession());
            if (!AppSession.Authed && Token is { } token && token.UserName.Visible() && token.Token == DemoLogin.DemoLoginToken)
                Authenticate(token.UserName);
        }
        return Task.FromResult((ErrorCode.Success, (string?)null));
    }

    public Task<(bool Valid, string? Msg)> HasValidAuthAsync() => Task.FromResult(AppSession switch
    {
        null => (false, "无状态的RPC实现，不支持认证"),
        { Authed: false } => (false, "需要先登录"),
        _ => (true, (string?)null),
    });

    public KXNullable<object> CleanUp(KXNullable<object> result) => result;

    /// <param name="userName">Null for nobody.</param>
    protected void Authenticate(string? userName)
    {
        AppSession!.Authed = userName is not null;
        Session!.UserNameDbgOnly = userName;
    }
}
