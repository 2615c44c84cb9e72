using KXFrameWork.Basalt;

namespace KXFrameWork.Net;

/// <summary>Sums links up for the platform.</summary>
public static class BasaltUtils
{
    /// <returns>Null for a link that never ran.</returns>
    public static UploadKCPSummayAsGuest? CreateUploadKCPSumaryAsGuest(IKXLogger logger, string? memo, IPlayerLink link)
    {
        if (Create<UploadKCPSummayAsGuest>(logger, memo, link) is not { } summary)
            return null;
        var logs = ((IHasLinkLogs)link).Logs;
        (summary.AppSendRecvLog, summary.SegLog, summary.SegDelLog) = (logs.App.Dump(), logs.Segments.Dump(), logs.Removed.Dump());
        (summary.UDPRecvLog, summary.UDPSendLog) = (logs.Received.Dump(), logs.Sent.Dump());
        (summary.AppSendRecvLogSize, summary.SegLogSize, summary.SegDelLogSize) = (summary.AppSendRecvLog.Length, summary.SegLog.Length, summary.SegDelLog.Length);
        (summary.UDPRcvLogSize, summary.UDPSndLogSize) = (summary.UDPRecvLog.Length, summary.UDPSendLog.Length);
        return summary;
    }

    /// <summary>For those who have signed in.</summary>
    /// <inheritdoc cref="CreateUploadKCPSumaryAsGuest"/>
    public static UploadKCPSummay? CreateUploadKCPSumary(IKXLogger logger, string? memo, IPlayerLink link)
    {
        var summary = Create<UploadKCPSummay>(logger, memo, link);
        summary?.UDPRecvLog = ((IHasLinkLogs)link).Logs.Received.Dump();
        return summary;
    }

    private static T? Create<T>(IKXLogger logger, string? memo, IPlayerLink link) where T : KCPSummary, new()
    {
        if (link.Secret is KCPLib)
            return new T { Memo = memo, DeviceInfo = PlatformAware.DeviceSimpleInfo, ConType = KXCommon.GetConnectionType() }.Fill(link);
        logger.Warn("[{0}] KCP没有创建，没有运行统计和记录。", (link as IHasUsageInfo)?.UserName.NullIfInvisiable() ?? "NA");
        return null;
    }
}
