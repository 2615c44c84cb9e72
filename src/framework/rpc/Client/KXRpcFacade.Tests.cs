using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Rpc;

// For developers: call the sample services of a server and show what comes of it.
public static partial class KXRpcFacade
{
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
