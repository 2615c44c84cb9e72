using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.Sample.Server;

namespace KXFrameWork.Rpc.Sample.Client;

/// <summary>A link to the services of this process. Calls run on the thread pool, in any order.</summary>
public sealed class ClientSimple : ClientAdapter.IRpcClientSimple
{
    internal const string ProtocolName = "domain";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("SampleCli");

    private ICanOnCall? server;

    public ClientSimple(IRpcService service)
    {
        ClientEndPoint = (ICanOnCall)service;
        server = RpcServer.Connect(this);
    }

    /// <summary>Runs what the server calls.</summary>
    public ICanOnCall ClientEndPoint { get; }

    public string Protocol => ProtocolName;
    public string UrlDbgOnly => "Domain";
    public int Seq { get; } = SeqHelper<ClientSimple>.NextSeq;
    public bool IsDestroyed => server is null;

    /// <summary>Does nothing: there is nothing below.</summary>
    public void AbortFromLowest(string reason) { }

    public async Task<(bool Ok, string? Error)> ConnectAsync(Action<ClientAdapter.IRpcClientSimple, string?> onConnectionBroken)
    {
        if (!KXRpcFakeFacade.EnumError)
            return (true, null);
        await Task.Delay(Mini.Rnd.Next(500, 2000)).ConfigureAwait(false);
        return Mini.Rnd.Next(3) == 0 ? (false, "当前资源忙（虚拟错误）") : (true, null);
    }

    public void Call(
        CallInfo ciDebugOnly, KXPooledMemStream input, bool disposeMSAfterUse, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        if (KXRpcFakeFacade.EnumError && Mini.Rnd.Next(3) == 0)
        {
            logger.Warn("{0} 模拟错误", ciDebugOnly);
            if (disposeMSAfterUse)
                input.Dispose();
            errorCallback(ErrorCode.NotConnected, "当前调用忙（虚拟错误）", default);
            return;
        }
        Task.Run(() => Run(input, disposeMSAfterUse, callBack, errorCallback)).CatchAndLog(logger);
    }

    public void Destroy(string reason)
    {
        if (Interlocked.Exchange(ref server, null) is { } old)
            RpcServer.Disconnect(old);
    }

    private async Task Run(
        KXPooledMemStream input, bool disposeInput, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        try
        {
            if (server is not { } running)
                throw new ObjectDisposedException(nameof(ClientSimple));
            PackedAnswer answer;
            using (var scope = new RpcCallScope())
                answer = await running.OnCallAsync(input.ToMemory(), extraMembers: new object?[] { scope }).ConfigureAwait(false);
            try
            {
                if (answer.Code == ErrorCode.Success)
                    callBack(ToMemory(answer.Result), ToMemory(answer.Extras));
                else
                    errorCallback(answer.Code, answer.Text, ToMemory(answer.Extras), isAnswer: true);
            }
            finally
            {
                answer.Result.Return();
                answer.Extras.Return();
            }
        }
        catch (Exception e)
        {
            errorCallback(ErrorCode.KXGeneralError_Bug, e.ToString(), default);
        }
        finally
        {
            if (disposeInput)
                input.Dispose();
        }
    }

    private static ReadOnlyMemory<byte> ToMemory(in BufferFromPool bytes) => new(bytes.Data, bytes.Index, bytes.Size);
}

public sealed class ClientSimpleFactory
    : SingletonI<ClientSimpleFactory, ClientAdapter.IRpcClientSimpleFactory>, ClientAdapter.IRpcClientSimpleFactory
{
    public string Protocol => ClientSimple.ProtocolName;
    public ClientAdapter.IRpcClientSimple Create(string key, IRpcService service, object? arg) => new ClientSimple(service);
    public string ParseUrl(object? arg) => "Fake";
}

/// <summary>Makes clients of the services in this process.</summary>
public static class KXRpcFakeFacade
{
    /// <summary>Lets a third of all calls and connects fail, to see what the program makes of that.</summary>
    public static bool EnumError { get; set; }

    public static IRpcClient Create() => Create(new DummyRpcClientContext(smart: true));

    /// <summary>The client isn't connected yet.</summary>
    public static IRpcClient Create(IRpcClientContext context) => KXRpcFacade.Create(context, ClientSimpleFactory.Instance, null);
}
