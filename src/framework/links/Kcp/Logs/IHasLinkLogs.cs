/*
 * Answers four record interfaces out of one LinkLogs by default implementations, so a link has
 * only to supply Logs for the dump and memory-size helpers to read it.
 */
namespace KXFrameWork.Net;

/// <summary>A link that keeps all its logs in one place.</summary>
public interface IHasLinkLogs : IHasAppSendRecvRecord, IHasSegRecord, IHasSegRemoveRecord, IHasUDPRecord
{
    LinkLogs Logs { get; }

    /// <summary>
    /// The whole array, unused slots included: only the first Count entries are records, so readers
    /// need the length beside it.
    /// </summary>
    AppSendRecvRecord[] IHasAppSendRecvRecord.AppSendRecvRecords => Logs.App.Slots;
    int IHasAppSendRecvRecord.AppSendRecvRecordLen => Logs.App.Count;
    SegRecord[] IHasSegRecord.SegRecords => Logs.Segments.Slots;
    int IHasSegRecord.SegRecordLen => Logs.Segments.Count;
    SegRemoveRecord[] IHasSegRemoveRecord.SegRemoveRecords => Logs.Removed.Slots;
    int IHasSegRemoveRecord.SegRemoveRecordLen => Logs.Removed.Count;
    UDPRecvRecord[] IHasUDPRecord.UDPRecvRecords => Logs.Received.Slots;
    int IHasUDPRecord.UDPRecvRecordLen => Logs.Received.Count;
    UDPSendRecord[] IHasUDPRecord.UDPSendRecords => Logs.Sent.Slots;
    int IHasUDPRecord.UDPSendRecordLen => Logs.Sent.Count;
}
