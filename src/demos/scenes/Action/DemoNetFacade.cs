/*
 * Runs a single echo call through the shared client of DemoNet, logs the answer or the error, and
 * then destroys that client.
 */
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Component.DemoOnly;

public static class DemoNetFacade
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SkyDemo");

    /// <summary>Asks a server for an echo, and says goodbye.</summary>
    public static void TestEcho(string url)
    {
        // Replaces whatever client was shared before, and makes sure that Instance isn't null
        // below.
        DemoNet.ResetDevOnly(url);
        DemoNet.Instance!.CallExInQueue<ComplexSampleDTO, ComplexSampleDTO>(
            new() { KVs = new() { ["addr"] = "成都" }, Age = 22, Name = "阿青" },
            static answer =>
            {
                logger.Success("{0}", KXJsonFacade.ToJson(answer));
                // Done here and in the error callback, so no outcome leaves the client open.
                DemoNet.DestroyInstance("测试完成");
            },
            static (code, text) =>
            {
                logger.Error("Echo调用错误[{0}] {1}", code, text);
                DemoNet.DestroyInstance("测试完成");
            },
            "MirrorAsync", -1, true, null);
    }
}
