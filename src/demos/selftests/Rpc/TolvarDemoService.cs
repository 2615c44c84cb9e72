using System.Collections.Concurrent;
using KXFrameWork.DTO.Tolvar;

namespace KXFrameWork.Tolvar;

/// <summary>Services without a server: what dispatch contexts can find and run. Clients get here what the demo server pushes.</summary>
[KXService("_Demo")]
public sealed class TolvarDemoService
{
    private const string Sample = "天王盖地虎";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("TolvarTest");

    /// <summary>What came from a server by itself, until somebody takes it.</summary>
    private static readonly ConcurrentDictionary<int, ComplexSampleDTO> notified = [];
    private static readonly ConcurrentDictionary<string, Update> updates = [];
    private static int nextNotifySeq = -1;

    [KXInject] public TolvarDemoInfo? Info { get; set; }
    [KXInject] public string? Name { get; set; }
    [KXInject] public int Age { get; set; }
    [KXInject] public IRpcContext? ClientContext { get; set; }
    [KXInject] public ActionExtraDemoType? ExtraDemo { get; set; }
    [KXInject] public ActionExtraDemoTypeB? ExtraDemoB { get; set; }

    public static void RegisterSelf() => TolvarContext.Default.ScanType(typeof(TolvarDemoService));

    [KXSMethodLong] public static List<TolvarDemoInfo> DoList(List<TolvarDemoInfo> dtos) => dtos;
    [KXSMethodLong] public void VoidTest(ComplexSampleDTO dto) => Tell("₪VoidTest执行", dto);
    [KXSMethodLong] public void Exception(string msg) => throw new Exception("这里只是测试一下异常[" + msg + "]");
    [KXSMethodLong] public void OSD(string msg) => logger.Info("{0}", "₪OSD:[" + msg + "]");
    [KXSMethod] public static string TolvarDemoService_Dump() => TolvarCenterDefault.Context.DumpRunners(showHidden: true);
    [KXSMethod] public string TolvarDemoService_ShowInject(string arg0, int arg1) => $"TolvarDemoService_ShowInject({arg0},{arg1}) {this}";
    [KXSMethodLong] public string Hello(string arg) => $"TolvarDemoService.Hello({arg}) {this}";
    [KXSMethod] public string TolvarDemoService_Hello(string arg) => $"TolvarDemoService_Hello({arg}) {this}";
    [KXSMethod] public static string TolvarDemoService_Echo(string arg) => arg;

    [KXSMethod]
    public static async Task<string> TolvarDemoService_HelloStatic(string arg)
    {
        await Task.Delay(1).ConfigureAwait(false);
        return $"HelloStatic({arg})";
    }

    [KXSMethod] public static string TolvarDemoService_HelloStatic1() => "HelloStatic1()";

    /// <summary>Names its neighbour, as it always has.</summary>
    [KXSMethod] public static string TolvarDemoService_HelloStatic2(string arg, int aaa) => $"HelloStatic1({arg},{aaa})";

    public override string ToString() => $"Info[{(Info is null ? "" : The<INJson>.One.ToJsonN(Info))}] Name[{Name}] Age[{Age}]";

    private void Tell(string what, ComplexSampleDTO dto) =>
        logger.Debug("{0} <<<  {1} >>> Extra[{2}] ExtraDemoB[{3}]", what, dto.ToStringG(), ExtraDemo, ExtraDemoB);

    // What comes from a server by itself, and who waits for it.

    /// <summary>A number for the next notification, from 0.</summary>
    public static int NextServerNotifySeq => Interlocked.Increment(ref nextNotifySeq);

    [KXSMethod] public void OnObjPushedFromServer(ComplexSampleDTO dto) => Tell("₪收到服务端推送的对象", dto);

    [KXSMethodLong]
    public void ServerNotify(int seq, ComplexSampleDTO dto)
    {
        Tell("₪ServerNotify#" + seq, dto);
        if (notified.TryAdd(seq, dto))
            return;
        var problem = "程序编写错误：有两个相同的ServerNotify #" + seq;
        logger.Error("{0}", problem);
        throw new MWCodeBugException(problem);
    }

    /// <summary>Takes a piece of a stream that somebody waits for.</summary>
    [KXSMethodLong]
    public void ServerUpdate(string key, int seq, int total, ComplexSampleDTO dto)
    {
        Tell($"ServerUpdate#{seq}/{total}", dto);
        if (updates.TryGetValue(key, out var before))
            updates.TryUpdate(key, new(DateTime.UtcNow, seq, total), before);
    }

    /// <summary>Takes the notification with this number.</summary>
    public static async Task<ComplexSampleDTO> Wait4ServerNotifyAsync(int seq, int timeoutMS)
    {
        using var watch = ExeTimerS.Get();
        while (watch.Seconds * 1000 < timeoutMS)
        {
            await Task.Delay(100).ConfigureAwait(false);
            if (notified.TryRemove(seq, out var dto))
                return dto;
        }
        throw new Exception("等待ServerNotify超时 #" + seq);
    }

    /// <returns>False when somebody waits for that stream already.</returns>
    public static bool PrepareForServerUpdate(string key) => updates.TryAdd(key, new(DateTime.UtcNow, 0, 0));

    public static void ResetServerUpdate(string key) => updates.TryRemove(key, out _);

    /// <param name="timeout">From one update to the next.</param>
    public static async Task WaitForServerUpdateCompletedAsync(string key, TimeSpan timeout)
    {
        logger.Success("ServerUpdate开始运行");
        using var watch = ExeTimerS.Get();
        try
        {
            while (true)
            {
                await Task.Delay(1000).ConfigureAwait(false);
                if (!updates.TryGetValue(key, out var last))
                    throw new MWCodeBugException("ServerUpdateStatus[" + key + "]不存在");
                if (last.Seq == last.Total - 1)
                {
                    logger.Success("ServerUpdate #{0}结束, 耗时[{1} / {2}个]", key, watch.ElapsedStr, last.Total);
                    return;
                }
                if (DateTime.UtcNow - last.Time is var gap && gap > timeout)
                    throw new Exception("ServerUpdate #{0} 没有按时完成：[{1} > {2}] 最后[{3}/{4}]".f(
                        key, gap.FormatTimeSpanShort(), timeout.FormatTimeSpanShort(), last.Seq, last.Total));
            }
        }
        finally
        {
            ResetServerUpdate(key);
        }
    }

    /// <summary>Finds and runs methods of each kind, twice: the second time everything is known.</summary>
    /// <returns>All went well.</returns>
    public static bool SelfTest() => !SelfTestInner(0) && !SelfTestInner(1);

    /// <returns>Something failed.</returns>
    public static bool SelfTestInner(int seq)
    {
        using var watch = ExeTimerS.Get();
        Mini.Info("TolVar自测开始 #{0}", seq);
        // A context of its own: nobody else can call the service.
        var context = new TolvarContext("TolvarTest" + seq, link: false, cleanPluginMode: true, readyToServe: true);
        context.ScanType(typeof(TolvarDemoService));
        TolvarDemoInfo info = new() { Id = 18, Name = "MW" };
        var failed = false;

        Try("TolvarDemoService.DoList", address =>
        {
            Check.Equal(1, context.FindRunner<List<TolvarDemoInfo>, List<TolvarDemoInfo>>(address)!.Value.ExecStatic(new List<TolvarDemoInfo> { info })!.Count);
            return null;
        });
        Try("TolvarDemoService_ShowInject", address =>
        {
            var text = context.FindRunner<string, int, string>(address)!.Value
                .CreateAndExec([info, 44, "Merrow"], out TolvarDemoService service, Sample, 2021);
            Check.Equal(("Merrow", 44, 18, "MW"), (service.Name, service.Age, service.Info?.Id, service.Info?.Name));
            return text;
        });
        Try("TolvarDemoService_Hello", address =>
            context.FindRunner<string, string>(address)!.Value.CreateAndExecSingleInput(Sample, info, "Vancouver", 99));
        Try("TolvarDemoService_HelloStatic", address => context.FindRunnerSyncOrAsync<string, string>(address)!.Value.ExecuteSync0(Sample));
        Try("TolvarDemoService_HelloStatic1", address => context.FindRunner<string>(address)!.Value.ExecStatic());
        Try("TolvarDemoService_HelloStatic2", address => context.FindRunner<string, int, string>(address)!.Value.ExecStatic("赞歌", 222));

        context.RemoveIf("自测结束");
        if (failed)
            logger.Fatal("TolVar自测失败#{0}，耗时 {1} ✗✗✗", seq, watch.ElapsedStr);
        else
            logger.Info("TolVar自测成功#{0}，耗时 {1} ✓✓✓", seq, watch.ElapsedStr);
        return failed;

        void Try(string address, Func<string, string?> step)
        {
            try
            {
                if (step(address) is { } text)
                    Mini.Info("{0}", text);
            }
            catch (Exception e)
            {
                logger.Fatal(e, "{0} 自测异常", address);
                failed = true;
            }
        }
    }

    private sealed record Update(DateTime Time, int Seq, int Total);
}

/// <summary>Objects in objects, for calls that say the way: this.I.II.DoStr.</summary>
public sealed class TolvarLocalDemo
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TolvarTest");

    public TolvarDemoServiceInner I { get; } = new();

    public sealed class TolvarDemoServiceInner
    {
        public TolvarDemoServiceInnerInner II { get; } = new();
    }

    public sealed class TolvarDemoServiceInnerInner
    {
        public string? Memo { get; set; }
        [KXInject] public int InjectedInt { get; set; }

        [KXSMethod] public void DoVoid(int age, string name) => logger.Debug("{0}", DoStr(age, name));

        // Their answers all begin with the name of the first.

        [KXSMethod] public string DoStr(int age, string name) => Describe($"{age}, {name}");
        [KXSMethod] public string DoStrMany(int age, string name, ComplexSampleDTO s, bool b) => Describe($"{age}, {name}, [{s.ToStringG()}], {b}");

        private string Describe(string args) => $"TolvarDemoServiceInnerInner.DoVoid({args}) Memo={Memo} InjectedInt={InjectedInt}";
    }
}
