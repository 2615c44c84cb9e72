using KXFrameWork.Scut;

namespace KXFrameWork.Component.DemoOnly;

/// <summary>The one client of the action protocol that demos share.</summary>
public static class DemoNet
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("GSOCK");
    private static int resetSeq;

    public static IActionClient? Instance { get; set; }
    public static string? URL { get; set; }

    /// <summary>A connection that broke waits for its next try.</summary>
    public static bool NetDead { get; set; }

    public static void ResetDevOnly(string url) => ResetURL(url, "测试");

    /// <summary>The client before it ends without a word.</summary>
    public static void ResetURL(string url, string reason)
    {
        logger.Info("ResetURL #{0} [{1}] {2}.", resetSeq++, url, reason);
        DestroyInstance("ResetURL");
        URL = url;
        // A game has a context and an error handler of its own.
        Instance = ActionClientFactory.Create(
            url, Container.TryResolve<IActionClientContext>() ?? DemoScutContext.Instance,
            Container.TryResolve<IActionClientDefaultErrorHandler>() ?? DemoReconnectUIDefaultErrorHandler.Instance, ScutSocketOptEngineImpl.Instance);
    }

    public static void RecreateInstance(string reason)
    {
        logger.Info("重新创建Net实例，原因：[{0}].", reason);
        ResetURL(URL!, reason);
    }

    public static void DestroyInstance(string reason)
    {
        Instance?.Destroy(reason, noCallback: true);
        Instance = null;
    }
}
