using KXFrameWork.DTO;

namespace KXFrameWork.Rpc.Sample;

/// <summary>
/// One method for each thing that remote calls can do. Tests and samples register it for themselves; a game has none, so
/// nobody can call it there.
/// </summary>
[KXService("_Demo", CodeGenMode.All, "_Demo/AsyncDemoServiceAPI")]
public sealed partial class AsyncDemoService : AbsDemoService, INeedTolvarName, IHasExtraReturns, IBeforeMethodInvoke
{
    private const int ShortWait = 10;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("DemoService");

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
}
