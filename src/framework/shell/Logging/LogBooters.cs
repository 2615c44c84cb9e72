namespace KXFrameWork.Common;

/// <summary>Settles the logs as the program wants them.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class LogSysBooter
{
    private static IKXLogger[] _LoggerCache = [];

    public static void Do()
    {
        if (The<ILogSysBootArgs>.May is { } args)
        {
            KXBooterSharedConfig.WarnBooter = args.WarnBooter;
            KXUtilsExConfig.LogThreadCountWhenAppExit = args.LogThreadCountWhenAppExit;
            if (!XmlLogConfigFileHelper.XmlLogDisabled)
            {
                ALiCloudLogTargetV1Config.InternalLogUsingMini |= args.AliLogInternalLogUsingMini;
                AliLogHelper.LogStoreOverrided = args.AliLogStore;
                _LoggerCache = [.. (args.PreloadLoggers ?? []).Select(KXLogManager.GetLogger)];
            }
        }
        DefaultLogger.Booter.Debug("日志系统预热完成");
    }
}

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

/// <summary>Without the logging stack, loggers write to the console.</summary>
[KXInitOnBoot(32), KXExcludeFromScan]
public static class MiniLogManagerBooter
{
    public static bool Enable_Do() => XmlLogConfigFileHelper.XmlLogDisabled;
    public static void Do() => KXLogManagerConfig.UseDefaultMiniLogManager = true;
}

/// <summary>Would send the console's lines to a logger. It stays off: that logger writes to the console.</summary>
[KXInitOnBoot(4097), KXExcludeFromScan]
public static class MiniLogOverrider
{
    public static bool Enable_Do() => false;
    public static void Do() => KXSharedPoolFiber.TheOne.Enqueue(static () => Mini.OverrideLog(KXLogManager.GetLogger("Mini")));
}

/// <summary>Lines of the engine's console come without a stack where nobody would read it: making one takes time.</summary>
[KXInitOnBoot(64), KXExcludeFromScan]
public static class EngineLogStackSusppress
{
    public static bool Enable_Do() => !KXEngineEnv.IsEditor;

    public static void Do()
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
        EngineConsole.KeepStack(LineKind.Error, KXRuntimeOptions.Has("Log_ErrorStackTrace", false));
    }
}

public static class KXBooterSharedConfig
{
    /// <inheritdoc cref="ILogSysBootArgs.WarnBooter"/>
    public static bool WarnBooter { get; set; }
}
