namespace KXFrameWork.Net;

public static class SegRemoveRecordUtils
{
    public static int MemSize(IHasSegRemoveRecord link) => link.SegRemoveRecords.Length * SegRemoveRecord.DumpSize;

    public static byte[] Dump(IHasSegRemoveRecord link) => RecordDump.Dump(link.SegRemoveRecords, link.SegRemoveRecordLen);

    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static SegRemoveRecord[]? SafeLoadSegRemoveRecords(string file) =>
        RecordDump.SafeLoad<SegRemoveRecord>(file, "不是有效的SegRemoveRecord文件: [{0}]");
}
