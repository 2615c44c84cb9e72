/*
 * Offers three calls to a debug server: one echoes its arguments as JSON, one returns a fixed
 * name, and one calls the server back. Each logs its arrival first.
 */
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Demo;

/// <summary>What a developer's server calls to see whether it reaches the game.</summary>
[KXService]
public static class AppDemoRpc
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Demo");

    [KXSMethod]
    public static string _KXDEMO_ComplexFunc(int id, string name, DemoTypeTestOnly val)
    {
        logger.Info("收到来自调试服务器的调用 [_KXDEMO_ComplexFunc]");
        try
        {
            // A failure while making the JSON comes back as the exception's text, so the server's
            // side can read it.
            return KXJsonFacade.ToJson(new { Demo = "来自客户端的反馈", Id = id, Name = name, Value = val }).IndentJsonG();
        }
        catch (Exception e)
        {
            return e.ToString();
        }
    }

    [KXSMethod]
    public static string _KXDEMO_GetGameUserName()
    {
        logger.Info("收到来自调试服务器的调用 [_KXDEMO_GetGameUserName]");
        return "阿青@青岚谷";
    }

    /// <summary>Calls back.</summary>
    [KXSMethod]
    public static string _KXDEMO_EnvokeServerCall()
    {
        logger.Info("收到来自调试服务器的调用 [_KXDEMO_EnvokeServerCall]，开始调用服务器接口。");
        // Not waited for: "success" means that the call was started, and its reply shows up in the
        // log later.
        Pellix.CallAsyncEx<string>("HelloBrightvaleDebugServer", static reply => logger.Info("{0}", reply), "青岚谷你好");
        return "success";
    }
}
