/*
 * Holds a warning switch that LogSysBooter copies from the boot arguments.
 */
namespace KXFrameWork.Common;

public static class KXBooterSharedConfig
{
    /// <inheritdoc cref="ILogSysBootArgs.WarnBooter"/>
    public static bool WarnBooter { get; set; }
}
