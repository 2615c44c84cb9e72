using KXFrameWork.Component;
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.Inner;
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Rpc;

/// <summary>Makes clients over any kind of link, and holds what is the same for all clients.</summary>
public static class KXRpcFacade
{
    /// <summary>A lock that nobody has to wait for.</summary>
    public static readonly Task<IDisposable> AlwaysReady = Task.FromResult<IDisposable>(DisposeHelper.Create(null));

    // Where callbacks can run.

    public static readonly Action<Action> ThreadPoolActionRunner = static action => KXThreadPool.QueueAction(nameof(KXRpcFacade), action);
    public static readonly Action<Action> CurrentThreadActionRunner = static action => action();
    public static readonly Action<Action> MainThreadActionRunner = MT.RunOrPostNoWait;

    /// <summary>For contexts that have none of their own. Null is the thread pool.</summary>
    public static Action<Action>? DefaultActionRunner { get; set; } = CurrentThreadActionRunner;

    /// <summary>Makes all queues like queue 0, which takes any number of calls at once.</summary>
    public static bool DisableQueueFeature { get; set; }

    /// <summary>The client isn't connected yet.</summary>
    public static IRpcClient Create(
        IRpcClientContext clientContext, ClientAdapter.IRpcClientSimpleFactory simpleFactory, object? simpleCreateArg) =>
        new RpcClientImpl(clientContext, simpleFactory, simpleCreateArg);

    // For developers: call the sample services of a server and show what comes of it.

    public static async Task Echo1Test(IRpcClient client)
    {
        try
        {
            await DisplayResult(client.Expect<string>().CallAsync3(
                "AsyncDemoService.Echo1", "你好", ComplexSampleDTO.CreateMW(), 100, CallDetail.Flying, note: "第三测试",
                members: [new Boxed<int, string>(999, "Sta")])).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            DefaultLogger.Test.Error(e, "执行异常");
        }
    }

    public static async Task HelloTest(IRpcClient client)
    {
        try
        {
            await DisplayResult(client.Expect<string>().CallAsync1("TolvarDemoService.Hello", "你好")).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            DefaultLogger.Test.Error(e, "执行异常");
        }
    }

    /// <summary>Logs what comes of a call; never throws.</summary>
    public static async Task DisplayResult<T>(Task<T> vt)
    {
        try
        {
            DefaultLogger.Test.Info("{0}", await vt.ConfigureAwait(false));
        }
        catch (RpcExceptionClient e)
        {
            DefaultLogger.Test.Error("调用失败[{0}]", e.CallInfo);
        }
        catch (Exception e)
        {
            DefaultLogger.Test.Error(e, "调用失败");
        }
    }
}
