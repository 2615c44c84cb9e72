namespace KXFrameWork.Net;

public static class AppSendRecvRecordUtils
{
    public static int MemSize(IHasAppSendRecvRecord link) => link.AppSendRecvRecords.Length * AppSendRecvRecord.DumpSize;

    public static byte[] Dump(IHasAppSendRecvRecord link) => RecordDump.Dump(link.AppSendRecvRecords, link.AppSendRecvRecordLen);

    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static AppSendRecvRecord[]? SafeLoadAPPSendRecvRecords(string file) =>
        RecordDump.SafeLoad<AppSendRecvRecord>(file, "不是有效的AppLog文件: [{0}]");
}
