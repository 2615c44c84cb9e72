/*
 * Builds the summary of a link's run, with its logs dumped into bytes, and can save those dumps as
 * local files. Both public methods start with Create, which warns and gives null when the link has
 * no KCPLib, and only then read the logs. The summary for guests carries five logs and their
 * sizes; the other carries just the received datagrams.
 */
using KXFrameWork.Basalt;
using MLib.Files;

namespace KXFrameWork.Net;

/// <summary>Sums links up for the platform.</summary>
public static class BasaltUtils
{
    // The files, where they are named, get the logs as well.

    /// <returns>Null for a link that never ran.</returns>
    public static UploadKCPSummayAsGuest? CreateUploadKCPSumaryAsGuest(
        IKXLogger logger, string? memo, IPlayerLink link,
        string? segFile = null, string? segDelFile = null, string? udpSendFile = null, string? udpRecvFile = null)
    {
        if (Create<UploadKCPSummayAsGuest>(logger, memo, link) is not { } summary)
            return null;
        // The cast throws for a link that has a KCPLib but doesn't implement IHasLinkLogs.
        var logs = ((IHasLinkLogs)link).Logs;
        (summary.AppSendRecvLog, summary.SegLog, summary.SegDelLog) = (logs.AppSendRecvRecords.Dump(), logs.SegRecords.Dump(), logs.SegRemoveRecords.Dump());
        (summary.UDPRecvLog, summary.UDPSendLog) = (logs.UDPRecvRecords.Dump(), logs.UDPSendRecords.Dump());
        (summary.AppSendRecvLogSize, summary.SegLogSize, summary.SegDelLogSize) = (summary.AppSendRecvLog.Length, summary.SegLog.Length, summary.SegDelLog.Length);
        (summary.UDPRcvLogSize, summary.UDPSndLogSize) = (summary.UDPRecvLog.Length, summary.UDPSendLog.Length);
        // The files get the same arrays that the summary carries, so both hold the same records.
        // The application log goes into the summary alone.
        TrySaveLocal(logger, link, summary.SegLog, segFile);
        TrySaveLocal(logger, link, summary.SegDelLog, segDelFile);
        TrySaveLocal(logger, link, summary.UDPSendLog, udpSendFile);
        TrySaveLocal(logger, link, summary.UDPRecvLog, udpRecvFile);
        return summary;
    }

    /// <summary>For those who have signed in.</summary>
    /// <inheritdoc cref="CreateUploadKCPSumaryAsGuest"/>
    public static UploadKCPSummay? CreateUploadKCPSumary(IKXLogger logger, string? memo, IPlayerLink link, string? segFile = null)
    {
        if (Create<UploadKCPSummay>(logger, memo, link) is not { } summary)
            return null;
        var logs = ((IHasLinkLogs)link).Logs;
        summary.UDPRecvLog = logs.UDPRecvRecords.Dump();
        // Here the segments go only to the local file, not into the summary.
        TrySaveLocal(logger, link, logs.SegRecords.Dump(), segFile);
        return summary;
    }

    private static void TrySaveLocal(IKXLogger logger, IPlayerLink link, byte[] log, string? file)
    {
        // An empty log writes nothing, so a file already under that name stays as it was.
        if (file is null || log.Length == 0)
            return;
        file.WriteAllBytes(log);
        logger.Info("[{0}] [{1}] Saved。", UserName(link), file);
    }

    private static string UserName(IPlayerLink link) => (link as IHasUsageInfo)?.UserName.NullIfInvisiable() ?? "NA";

    private static T? Create<T>(IKXLogger logger, string? memo, IPlayerLink link) where T : KCPSummary, new()
    {
        // The library serves only as the sign that there was a run to sum up; Fill gets the link
        // itself.
        if (link.Secret is KCPLib)
            return new T { Memo = memo, DeviceInfo = PlatformAware.DeviceSimpleInfo, ConType = KXCommon.GetConnectionType() }.Fill(link);
        logger.Warn("[{0}] KCP没有创建，没有运行统计和记录。", UserName(link));
        return null;
    }
}
