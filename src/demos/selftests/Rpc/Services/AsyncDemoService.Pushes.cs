namespace KXFrameWork.Rpc.Sample;

// What the server sends by itself. TolvarDemoService gets it on the client's side.
public sealed partial class AsyncDemoService
{
    private static int serverUpdateSeq;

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
}
