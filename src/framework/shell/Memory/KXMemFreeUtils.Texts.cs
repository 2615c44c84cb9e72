using System.Text;

namespace KXFrameWork.Common;

public sealed partial class KXMemFreeUtils
{
    private static int configCalls;

    public static void LogMemStatus(string reason, bool forced) => logger.Info("{0} 托管堆:{1:0.0}M, GFX:{2:0.0}M, SYS[{3}]{4}.",
        reason, MB(Used), MB(GraphicsMemory.Used), PhoneMemUtils.GetUsedMemComplexString(forced, false), GetImportantConfigs());

    public static void LogGCDisabled(string reason) => LogMemStatus(reason + "GC禁用", false);

    /// <summary>The settings that explain the figures; in full only now and then, since it ends many lines.</summary>
    public static string GetImportantConfigs()
    {
        if (Interlocked.Increment(ref configCalls) % 20 != 1)
            return ".";
        return new StringBuilder()
            .Append(", 最大批量:").Append(KXMemFreeUtilsConfig.MaxBatchSize)
            .Append(", 批量截止:").Append(KXMemFreeUtilsConfig.BatchStopDiffMB)
            .Append("M, 系统内存").Append(Mark(!PhoneMemUtils.Disabled))
            .Append(", 总是系统内存文本").Append(Mark(PhoneMemUtils.ComplexStringAlways))
            .Append(", 非强制GC").Append(Mark(KXMemFreeUtilsConfig.EnabledNonForced))
            .Append(KXSharedMBConfig.EnableRefreshSystemMem
                ? $", 系统内存更新周期[{KXSharedMBConfig.RefreshAliLogSystemMemSeconds}秒]" : ", 系统内存自动更新×")
            .Append(AbstractMemTracerConfig.Disabled ? ", 内存跟踪×" : $", 内存跟踪周期[{AbstractMemTracerConfig.DefaultRefreshSeconds}秒]")
            .Append(", 帧用时统计").Append(Mark(FrameCostTracerConfig.Enabled))
            .ToString();

        static char Mark(bool on) => on ? '√' : '×';
    }
}
