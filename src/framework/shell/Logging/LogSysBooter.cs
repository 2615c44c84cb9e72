/*
 * Copies the program's boot arguments, if it registered any, into the static settings of the
 * logging classes. Those of the XML logging stack are touched only while it is enabled.
 */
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
                // Can only switch this on: a false argument leaves an earlier true.
                ALiCloudLogTargetV1Config.InternalLogUsingMini |= args.AliLogInternalLogUsingMini;
                AliLogHelper.LogStoreOverrided = args.AliLogStore;
                // Asking for the loggers now creates them ahead of their first use.
                _LoggerCache = [.. (args.PreloadLoggers ?? []).Select(KXLogManager.GetLogger)];
            }
        }
        DefaultLogger.Booter.Debug("日志系统预热完成");
    }
}
