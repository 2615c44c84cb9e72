/*
 * Logs and clears the serializer's counters and pools. ReleaseBufferAndDumpInfo logs first and
 * then calls ResetAllUsageInfo, which can also be called alone; both take flags that choose which
 * shared array pools are reset.
 */
namespace KXProtoBuf;

// For developers who look at what the serializer did and holds.
public static partial class DirectProtoBufTools
{
    public static void ResetAllUsageInfo(bool resetByteArrayPool, bool resetObjectArrayPool)
    {
        RuntimeTypeModel.Default.RunStatus.ResetDeserCounters();
        Solo<IDefaultProtobufBooster>.One?.ResetUsage();
        ProtoReader.ResetLastReader();
        if (resetByteArrayPool)
            ArrayPoolG<byte>.ResetSharedDevOnly();
        if (resetObjectArrayPool)
            PBArrayPoolHolder.ReleasePoolMemory();
    }

    public static void ReleaseBufferAndDumpInfo(bool resetByteArrayPool, bool resetObjectArrayPool)
    {
        // Runs before the logging, so the pool figures below are those after this reset.
        Solo<ICTProtobufBooster>.One?.ResetPoolBuffer();
        Mini.Info(MWPBConfig.Info);
        Mini.Info(RuntimeTypeModel.Default.RunStatus.Info);
        Mini.Info(Solo<IDefaultProtobufBooster>.One?.Usage ?? "");
        Mini.Info("{0} {1}", ArrayPoolG<object>.Shared.DebugString, ArrayPoolG<byte>.Shared.DebugString);
        // Has to stay last: it resets the counters that the lines above report.
        ResetAllUsageInfo(resetByteArrayPool, resetObjectArrayPool);
    }

    public static class PBArrayPoolHolder
    {
        public static void ReleasePoolMemory() => ArrayPoolG<object>.ResetSharedDevOnly();
    }
}
