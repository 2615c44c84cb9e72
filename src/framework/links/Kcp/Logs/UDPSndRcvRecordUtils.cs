namespace KXFrameWork.Net;

public static class UDPSndRcvRecordUtils
{
    /// <summary>The memory of the records of datagrams that came in.</summary>
    public static int MemSize(IHasUDPRecord link) => link.UDPRecvRecords.Length * UDPRecvRecord.DumpSize;

    // Null when there is none.

    public static byte[]? DumpRecvLog(IHasUDPRecord link) =>
        link.UDPRecvRecordLen == 0 ? null : RecordDump.Dump(link.UDPRecvRecords, link.UDPRecvRecordLen);

    public static byte[]? DumpSendLog(IHasUDPRecord link) =>
        link.UDPSendRecordLen == 0 ? null : RecordDump.Dump(link.UDPSendRecords, link.UDPSendRecordLen);

    // Nothing when there is no file, null when it holds something else.

    public static UDPRecvRecord[]? SafeLoadUDPRecvRecords(string file) => RecordDump.SafeLoad<UDPRecvRecord>(file, "不是有效的UDPRecvLog文件: [{0}]");

    public static UDPSendRecord[]? SafeLoadUDPSendRecords(string file) => RecordDump.SafeLoad<UDPSendRecord>(file, "不是有效的UDPSendLog文件: [{0}]");
}
