/*
 * Collects a link's logs and figures into a summary for upload. The two shorter factories lead to
 * CreateUploadKCPSumaryInner, which dumps the logs once, offers four of them to TrySaveLocal, puts
 * into the summary those that its type takes, and lets Fill add the figures. The type argument
 * thus decides what goes into the summary, and the file names decide what is kept on disk.
 */
using MLib.Files;

namespace KXFrameWork.Net;

/// <summary>Sums links up for the platform.</summary>
public static class BasaltUtils
{
    // The files, where they are named, get the logs as well.

    /// <returns>Null for a link that never ran.</returns>
    public static UploadKCPSummayAsGuest? CreateUploadKCPSumaryAsGuest(
        IKXLogger logger, string? memo, IPlayerLink link,
        string? segFile = null, string? segDelFile = null, string? udpSendFile = null, string? udpRecvFile = null) =>
        CreateUploadKCPSumaryInner<UploadKCPSummayAsGuest>(logger, memo, link, segFile, segDelFile, udpSendFile, udpRecvFile);

    /// <summary>For those who have signed in.</summary>
    /// <inheritdoc cref="CreateUploadKCPSumaryAsGuest"/>
    public static UploadKCPSummay? CreateUploadKCPSumary(IKXLogger logger, string? memo, IPlayerLink link, string? segFile = null) =>
        CreateUploadKCPSumaryInner<UploadKCPSummay>(logger, memo, link, segFile, null, null, null);

    /// <inheritdoc cref="CreateUploadKCPSumaryAsGuest"/>
    public static T? CreateUploadKCPSumaryInner<T>(
        IKXLogger logger, string? memo, IPlayerLink link, string? segFile, string? segDelFile, string? udpSendFile, string? udpRecvFile)
        where T : KCPSummary, new()
    {
        var user = (link as IHasUsageInfo)?.UserName.NullIfInvisiable() ?? "NA";
        // Without an engine in Secret there are no counters to read, so this returns before any
        // log is dumped and before Fill, which throws for such a link.
        if (link.Secret is not KCPLib || link is not IReportable logs)
        {
            logger.Warn("[{0}] KCP没有创建，没有运行统计和记录。", user);
            return null;
        }
        // Only a trace; whether any compression was noted changes nothing in the summary.
        if ((link as IHasLinkLogs)?.Logs.ZipLog?.Items is not { Length: > 0 })
            logger.Trace("[{0}] localZipLog Skipped, Empty.", user);
        var (app, seg, segDel) = (AppSendRecvRecordUtils.Dump(logs), SegRecordUtils.Dump(logs), SegRemoveRecordUtils.Dump(logs));
        // These two are null, not empty, when nothing was recorded, which is why their sizes fall
        // back to 0 further down.
        var (sent, received) = (UDPSndRcvRecordUtils.DumpSendLog(logs), UDPSndRcvRecordUtils.DumpRecvLog(logs));
        TrySaveLocal(logger, user, "SegRecords", seg, segFile);
        TrySaveLocal(logger, user, "SegDelRecords", segDel, segDelFile);
        TrySaveLocal(logger, user, "UDPSendRecords", sent, udpSendFile);
        TrySaveLocal(logger, user, "UDPRecvRecords", received, udpRecvFile);

        var summary = new T { Memo = memo, DeviceInfo = PlatformAware.DeviceSimpleInfo, ConType = KXCommon.GetConnectionType() };
        // Of the five dumps only that of the incoming datagrams goes in here.
        if (summary is UploadKCPSummay signedIn)
            signedIn.UDPRecvLog = received;
        if (summary is UploadKCPSummayAsGuest guest)
        {
            (guest.AppSendRecvLog, guest.SegLog, guest.SegDelLog, guest.UDPSendLog, guest.UDPRecvLog) = (app, seg, segDel, sent, received);
            (guest.AppSendRecvLogSize, guest.SegLogSize, guest.SegDelLogSize) = (app.Length, seg.Length, segDel.Length);
            (guest.UDPSndLogSize, guest.UDPRcvLogSize) = (sent?.Length ?? 0, received?.Length ?? 0);
        }
        // Gives back the same object with the link's figures in it, or throws when DebugInfo is no
        // PlayerLinkDebugInfoKCP.
        return summary.Fill(link);
    }

    /// <param name="file">Null when nobody wants one.</param>
    public static void TrySaveLocal(IKXLogger logger, string user, string title, byte[]? bytes, string? file)
    {
        // Null and empty count alike and are tested first, so a named file stays untouched when
        // there is nothing to write.
        if (bytes is not { Length: > 0 })
            logger.Trace("[{0}] {1} Skipped, Empty.", user, title);
        else if (file is null)
            logger.Trace("[{0}] Local {1} Skipped by user.", user, title);
        else
        {
            file.WriteAllBytes(bytes);
            logger.Info("[{0}] [{1}] Saved。", user, file);
        }
    }
}
