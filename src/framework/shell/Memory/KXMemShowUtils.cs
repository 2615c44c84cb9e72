/*
 * Writes a snapshot of memory reuse to the log: first the byte, char and object pools, then the
 * shared string writers, a few services and the GC tracer. The figures are read during the call
 * and nothing is kept between calls.
 */
using System.Globalization;

namespace KXFrameWork.Common;

public static class KXMemShowUtils
{
    /// <summary>Tells the log how pools and caches are doing.</summary>
    public static void DisplayCachesStatus()
    {
        DefaultLogger.Mem.Success("↓↓↓所有Cache状态↓↓↓↓\r\n{0}\r\n{1}\r\n{2}", Pools<byte>(), Pools<char>(), Pools<object>());
        // A service whose One is null shows as NA, so the line is still written.
        DefaultLogger.Mem.Info(
            "线程共享SB[大小({0}),分配({1}次), 使用({2}次)] XmlLog最大日志[{3}] 配置表加载率[{4}] Pelix日志[{5}] GCTracer[{6}] ",
            StringWriterThreadStatic.CacheSize, StringWriterThreadStatic.CreateCount, StringWriterThreadStatic.UseCount,
            Solo<IHasLoggerInfo>.One?.MaxLogLen.ToString(CultureInfo.InvariantCulture) ?? "NA", Solo<IConfigTableService>.One?.LoadPercent ?? "NA",
            Solo<IRemoteLog>.One?.Status ?? "NA", GCTracer.GetInfo());
    }

    private static string Pools<T>() =>
        $"{ArrayPoolG<T>.Shared.DebugString} {BufferPoolStatus<T>.OrgPoolInfo} 当前[{KXBufferPool<T>.DumpAlives()}]";
}
