using System.Collections.Concurrent;
using KXFrameWork.DTO;

namespace KXFrameWork.Rpc.Sample;

/// <summary>
/// One method for each thing that remote calls can do. Tests and samples register it for themselves; a game has none, so
/// nobody can call it there.
/// </summary>
[KXService("_Demo", CodeGenMode.All, "_Demo/AsyncDemoServiceAPI")]
public sealed class AsyncDemoService : AbsDemoService, INeedTolvarName, IHasExtraReturns, IBeforeMethodInvoke
{
    private const int ShortWait = 10;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("DemoService");

    private static int currentConcurrentLongCall, longCallSeq, serverUpdateSeq;

    [KXInject] public RpcCallAdvInfo? RpcCallAdvInfo { get; set; }
    [KXInject] public RpcServiceAdvInfo? RpcServiceAdvInfo { get; set; }
    [KXInject] public ActionExtraDemoTypeB? ExtraB { get; set; }
    [KXInject] public Boxed<int, string>? Info { get; set; }

    public string? TolvarName { get; set; }

    public Dictionary<string, object?> ExtraReturns { get; } = new()
    {
        ["a"] = 1, ["b"] = "233", ["C"] = new ComplexSampleDTO { Age = 111, Name = "bbb" },
    };

    /// <summary>The sample call is answered from the session if that has an answer.</summary>
    public (bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras) BeforeMethodInvoke() =>
        RpcServiceAdvInfo?.CurrentMethod.Method.Name == nameof(TestBeforeMethodInvoke)
        && AppSession is { } state && state.Dict.TryGetValue(nameof(TestBeforeMethodInvoke), out var answer)
            ? (true, new(answer), null)
            : default;

    [KXSMethodLong] public static MWServerMsgBase GetServerMsg_UseMedecine(string msg, int x, int y, int z) =>
        new MWSMsgUseMedecine { Msg = msg, DeltaHp = x, DeltaMp = y, DeltaNuqi = z };

    [KXRPCLong] public void NoArgVoid() => LogInjected();
    [KXRPCLong] public void VoidOneArg(string input) => LogInjected();
    [KXRPCLong, KXAuth] public void NoArgVoidAuth() => LogInjected();
    [KXRPCLong] public Task NoArgVoidAsync() => LogAndWait();
    [KXRPCLong, KXAuth] public Task NoArgVoidAsyncAuth() => LogAndWait();

    [KXRPCLong]
    public async Task NoArgVoidAsyncExp()
    {
        await LogAndWait().ConfigureAwait(false);
        throw new Exception("请勿紧张，内测：静夜思");
    }

    [KXRPCLong]
    public async Task ArgVoidAsyncExp(int dummy)
    {
        await LogAndWait().ConfigureAwait(false);
        throw new Exception("请勿紧张，内测：妈的全系宇宙");
    }

    [KXRPCLong]
    public async Task<string> Echo(string msg)
    {
        await LogAndWait().ConfigureAwait(false);
        return msg + TolvarName;
    }

    [KXRPCLong, KXAuth] public Task<string> EchoAuth(string msg) => Echo(msg);

    [KXRPCLong, KXSQueued(1)]
    public async Task<string> EchoQueued(string msg, int delayMS)
    {
        LogInjected();
        await Task.Delay(delayMS).ConfigureAwait(false);
        return $"Q[{RpcCallAdvInfo?.QueueId}]#{RpcCallAdvInfo?.QueueSeq} \"{msg}\" @{TolvarName}";
    }

    [KXRPCLong]
    public async Task<string> Echo1(string msg, ComplexSampleDTO? dto, int age)
    {
        await LogAndWait().ConfigureAwait(false);
        return $"Echo1(msg[{msg}] dto:[{dto?.ToStringG()}] age:{age}  Info[{Info?.ToStringG()}] Extra{Extra} ExtraB{ExtraB} Tolvar#{TolvarName}";
    }

    [KXSMethodLong]
    public static async Task<string> Echo2(string msg, ComplexSampleDTO? dto, int age)
    {
        await Task.Delay(ShortWait).ConfigureAwait(false);
        return $"Echo2(msg[{msg}] dto:[{dto?.ToStringG()}] age:{age}";
    }

    [KXRPCLong]
    public string TestErrorCode(string input) =>
        throw new RpcException(9999, input, new() { ["k1"] = 1, ["k2"] = "2", ["k3"] = new ComplexSampleDTO() });

    [KXRPCLong]
    public int NoArg()
    {
        LogInjected();
        return Info?.Value1 ?? 1111;
    }

    [KXSMethodLong] public int UploadLargeBuffer(byte[] buf) => buf.Length;

    [KXSMethodLong]
    public byte[] DownloadLargeBuffer(int size)
    {
        var bytes = new byte[size];
        new Random().NextBytes(bytes);
        return bytes;
    }

    [KXSMethodLong]
    public ComplexSampleDTO GetRandom()
    {
        LogInjected();
        var sample = ComplexSampleDTO.CreateMW();
        sample.Tolvar = TolvarName;
        return sample;
    }

    private async Task LogAndWait()
    {
        LogInjected();
        await Task.Delay(ShortWait).ConfigureAwait(false);
    }

    private void LogInjected() => logger.Trace(
        "[{0}] %Carrier[{1}] @{2} Injected: Info[{3}] Extra[{4}] ExtraB[{5}]", RpcServiceAdvInfo?.CurrentMethod.Method.Name,
        Session?.Carrier, (Session as IRpcServerContext)?.RemoteIpDbgOnly, Info?.ToStringG(), Extra, ExtraB);

    /// <summary>How many long calls run now, of all callers.</summary>
    [KXSMethodLong] public static int CurrentLongCall() => Volatile.Read(ref currentConcurrentLongCall);

    /// <returns>The number that it was given, and how many ran when it began, itself among them.</returns>
    [KXSMethodLong]
    public static async Task<Boxed<int, int>> LongCall(string memo, int seq, int ms)
    {
        var current = Interlocked.Increment(ref currentConcurrentLongCall);
        try
        {
            logger.Trace("LongCall(memo:{0}, seq:{1}, ms:{2}) 当前共有{3}) 总{4}", memo, seq, ms, current, Interlocked.Increment(ref longCallSeq));
            await Task.Delay(ms).ConfigureAwait(false);
            return new(seq, current);
        }
        finally
        {
            Interlocked.Decrement(ref currentConcurrentLongCall);
        }
    }

    // They send back what they got, with marks.

    [KXSMethodLong]
    public ComplexSampleDTO Mirror0(ComplexSampleDTO arg)
    {
        LogInjected();
        arg.Tolvar = TolvarName;
        return arg;
    }

    [KXSMethodLong]
    public ComplexSampleDTO Mirror(ComplexSampleDTO arg)
    {
        LogInjected();
        Mark(arg, ".同步");
        return Older(arg, ".同步");
    }

    [KXRPCLong, KXAuth] public ComplexSampleDTO MirrorAuth(ComplexSampleDTO arg) => Mirror(arg);

    [KXRPCLong]
    public async Task<ComplexSampleDTO> MirrorAsync(ComplexSampleDTO arg)
    {
        LogInjected();
        Mark(arg, ".异步");
        if (Extra is not null)
            (arg.KVs ??= [])[nameof(Extra)] = KXJsonFacade.ToJson(Extra)!;
        await Task.Delay(2 * ShortWait).ConfigureAwait(false);
        return Older(arg, ".异步");
    }

    private static void Mark(ComplexSampleDTO arg, string mark)
    {
        foreach (var key in arg.KVs?.Keys.ToArray() ?? [])
            arg.KVs![key] += mark;
    }

    private static ComplexSampleDTO Older(ComplexSampleDTO arg, string mark)
    {
        arg.Age++;
        arg.Name += mark;
        return arg;
    }

    // What the server sends by itself. TolvarDemoService gets it on the client's side.

    [KXRPCLong] public string PushObjectAfter(int ms) => PushAfter(ms, "推送对象", static (session) => session.PushDownAsync(DefaultPush()));
    [KXRPCLong, KXAuth] public string PushObjectAfterAuth(int ms) => PushObjectAfter(ms);

    [KXRPCLong]
    public string ServerNotifyAfter(int seq, int ms, ComplexSampleDTO? dto) => PushAfter(ms, "发送通知",
        session => session.NotifyAsync2("TolvarDemoService.ServerNotify", seq, dto ?? DefaultPush()));

    /// <summary>Sends numbered updates, one each interval.</summary>
    /// <returns>False while others are on their way to this client.</returns>
    [KXRPCLong]
    public bool StartServerUpdate(string key, int total, int intervalMS)
    {
        var session = Session as RpcServerSession ?? throw new Exception("StartServerNotify只能在服务端执行");
        var state = AppSession ?? throw new MWCodeBugException("AppSession==null");
        if (!state.ServerUpdating.TryEnter())
            return false;
        Task.Run(async () =>
        {
            try { await Update(session, key, total, intervalMS).ConfigureAwait(false); }
            finally { state.ServerUpdating.Exit(); }
        }).CatchAndLog(logger);
        return true;
    }

    private static ComplexSampleDTO DefaultPush() => new() { Age = 100, Name = "庄子", KVs = new() { ["xx"] = "yy" } };

    private string PushAfter(int ms, string what, Func<RpcServerSession, Task> push)
    {
        LogInjected();
        var session = Session as RpcServerSession ?? throw new Exception("PushObjectAfter只能在服务端执行");
        session.ExtraMembersFunc ??= static () =>
            [new ActionExtraDemoType { Age = 20, Name = "阿青" }, new ActionExtraDemoTypeB { AgeB = 18, NameB = "小岚" }];
        Task.Run(async () =>
        {
            await Task.Delay(ms).ConfigureAwait(false);
            await push(session).ConfigureAwait(false);
        }).CatchAndLogFatal("MW程序编写错误");
        return $"success 将在{ms}毫后{what}到客户端";
    }

    private static async Task Update(RpcServerSession session, string key, int total, int interval)
    {
        var name = "StartServerUpdate#{0}({1}, {2}, {3}MS) ".f(Interlocked.Increment(ref serverUpdateSeq), key, total, interval);
        using var watch = ExeTimerS.Get();
        var dto = new ComplexSampleDTO { Name = "墨子", KVs = new() { ["111"] = "222" } };
        var extra = new ActionExtraDemoType { Name = "李白" };
        logger.Success("{0}开始", name);
        try
        {
            for (var i = 0; i < total; i++)
            {
                await Task.Delay(interval).ConfigureAwait(false);
                if (session.Disconnected)
                {
                    logger.Warn("{0}结束，客户端断开. {1}", name, watch.ElapsedStr);
                    return;
                }
                dto.Age = extra.Age = i;
                await session.NotifyAsync4("TolvarDemoService.ServerUpdate", key, i, total, dto, null, extra).ConfigureAwait(false);
            }
            logger.Success("{0}结束. {1}", name, watch.ElapsedStr);
        }
        catch (Exception e)
        {
            logger.Error(e, "{0}出现异常. {1}", name, watch.ElapsedStr);
        }
    }

    [KXRPCLong] public string? GetUserName() => Session!.UserNameDbgOnly;

    /// <returns>What is wrong, or the token. A login that fails also ends the one before.</returns>
    [KXRPCLong]
    public Boxed<string?, string?> LogIn(string userName, string password)
    {
        var right = userName.Visible() && password == DemoLogin.DemoLoginPassword;
        Authenticate(right ? userName : null);
        return right ? new(null, DemoLogin.DemoLoginToken) : new("用户名或者密码错误", null);
    }

    [KXSMethodLong] public void AddToSessionDict(string key, string value) => AppSession!.Dict[key] = value;
    [KXSMethodLong] public string? GetFromSessionDict(string key) => AppSession!.Dict.GetValueOrDefault(key) as string;
    [KXSMethodLong] public void ClearSessionDict(string key) => AppSession!.Dict.TryRemove(key, out _);
    [KXSMethodLong] public string TestBeforeMethodInvoke(string message) => message;
}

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

/// <summary>What the demo service takes for a login. Without a setting nobody outside this process knows it.</summary>
public static class DemoLogin
{
    public static string DemoLoginPassword { get; set; } = Setting(nameof(DemoLoginPassword));

    /// <summary>What a login brings, and stands for it in later connections.</summary>
    public static string DemoLoginToken { get; set; } = Setting(nameof(DemoLoginToken));

    private static string Setting(string name) => AppConfigLoader.SafeLoadAppConfig("Demo." + name, null) ?? Guid.NewGuid().ToString("N");
}

/// <summary>What the demo service keeps of a connection.</summary>
public sealed class DemoServerSession
{
    public bool Authed { get; set; }

    /// <summary>A stream of updates is on its way.</summary>
    public KXInterlockedBool ServerUpdating { get; } = new();

    public ConcurrentDictionary<string, object> Dict { get; } = [];
}
