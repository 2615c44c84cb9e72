namespace KXFrameWork.Common;

/// <summary>
/// Hears each line of the engine's console, on the thread that writes it: exceptions that nobody caught get into the log,
/// and whoever watches from outside gets everything.
/// </summary>
[KXInitOnBoot(1034), KXExcludeFromScan]
public static class LogCatcherBooter
{
    /// <summary>Lines that begin so never come back here.</summary>
    public const string NoCatch = "⌘⌘";

    private const string _NullRefMsg = "NullReferenceException: Object reference not set to an instance of an object.";

    /// <summary>Set for good by its first own failure: it must not go on about itself.</summary>
    public static bool LogCacherError { get; private set; }

    public static void Do() => EngineConsole.Written += Catch;

    internal static void Catch(LineKind kind, string text, string? stack)
    {
        if (LogCacherError || text.StartsWith(NoCatch, StringComparison.Ordinal))
            return;
        try
        {
            if (Solo<IRemoteLog>.One is { Wanted: true } remote)
                remote.TryRemoteLog(kind.ToKX(), text, kind is LineKind.Error or LineKind.Exception ? stack ?? "" : "");
            if (kind != LineKind.Exception)
                return;
            stack = stack.Remove0000InStackTrace();
            if (text == _NullRefMsg)
                DefaultLogger.Uncatched.FatalByInterval(60, "空引用异常{0}", stack);
            else
                DefaultLogger.Uncatched.FatalByInterval(60, "{0}\r\n{1}", text, stack);
        }
        catch (Exception e)
        {
            LogCacherError = true;
            EngineConsole.Error($"{NoCatch}严重错误，日志回调异常 {e}");
        }
    }
}
