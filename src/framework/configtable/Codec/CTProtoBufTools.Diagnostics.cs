/*
 * Reports and clears the counters that reading and writing leave in the model's RunStatus, the
 * static buffer pools and the bound booster. The resets nest: DumpInfoAndResetAllUsageInfo ends
 * with ResetAllUsageInfo, which begins with ResetUsageInfo. These three take no lock themselves
 * and run in callbacks or steps under SyncObj, while DumpBoost and DumpSersForDefined take it on
 * their own.
 */
using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

public sealed partial class CTProtoBufTools
{
    /// <summary>Tells the log what reading or writing took, and counts from zero again.</summary>
    public void DumpInfoAndResetAllUsageInfo(string reason)
    {
        The<ICTProtobufBooster>.SafeDo(static one => one.ResetPoolBuffer());
        BufferPoolStatus<byte>.CheckOrgPool();
        if (logger.IsDebugEnabled)
        {
            logger.Debug(reason + "₪");
            logger.Debug(MWPBConfig.Info);
            logger.Debug(Model.RunStatus.Info);
            if (The<ICTProtobufBooster>.May is { } booster)
                logger.Debug(booster.Usage);
            logger.Debug("读写缓冲区最大[{0:N0}需求/{1:N0}提供] {2} {3} {4}",
                BufferPoolStatus<byte>.MaxNeedSize, BufferPoolStatus<byte>.MaxProvideSize,
                ArrayPoolG<object>.Shared.DebugString, ArrayPoolG<byte>.Shared.DebugString, BufferPoolStatus<byte>.OrgPoolInfo);
        }
        // Comes last because the lines above print what it clears, and runs even when debug
        // logging is off.
        ResetAllUsageInfo();
    }

    public void ResetAllUsageInfo()
    {
        ResetUsageInfo();
        ProtoReader.ResetLastReader();
        // Without this setting the shared pools keep their state from one report to the next.
        if (!CTProtoBufToolsConfig.ResetArrayPoolWhenReset)
            return;
        ArrayPoolG<byte>.ResetSharedDevOnly();
        ArrayPoolG<object>.ResetSharedDevOnly();
        BufferPoolStatus<byte>.ResetOrgPoolAndCounters();
    }

    public void ResetUsageInfo()
    {
        Model.RunStatus.ResetDeserCounters();
        The<ICTProtobufBooster>.SafeDo(static one => one.ResetUsage());
    }

    public void DumpRunInfo() => logger.Debug(
        "配置 {0}\r\n运行 {1}\r\n加速 {2}", MWPBConfig.Info, RunStatus?.Info, The<ICTProtobufBooster>.One.Usage);

    public void DumpBoost()
    {
        lock (SyncObj)
            Model.Booster.Dump();
    }

    public string DumpSersForDefined()
    {
        lock (SyncObj)
        {
            AutoResetIf();
            // With no known types the set is empty, so the filter accepts none.
            var defined = ctc.KnowCTProtobufTypes.Value?.GetBaseBeanAllTypesStrictlyOrdered().ToHashSet() ?? [];
            return Model.DumpSers(defined.Contains);
        }
    }
}
