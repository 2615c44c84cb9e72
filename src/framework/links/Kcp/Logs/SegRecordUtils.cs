namespace KXFrameWork.Net;

public static class SegRecordUtils
{
    public static int MemSize(IHasSegRecord link) => link.SegRecords.Length * SegRecord.DumpSize;

    public static byte[] Dump(IHasSegRecord link) => RecordDump.Dump(link.SegRecords, link.SegRecordLen);

    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static SegRecord[]? SafeLoadSegRecords(string file) => RecordDump.SafeLoad<SegRecord>(file, "不是有效的SegRecord文件: [{0}]");
}
