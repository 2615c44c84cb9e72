namespace KXProtoBuf;

public sealed partial class RunStatus
{
    // All threads count here, and nobody waits for another: the numbers are close, not exact.

    /// <summary>Objects made by reflection.</summary>
    public int ActivatorCount;

    /// <summary>Texts that were looked up among those read before, those found there, and their characters.</summary>
    public int StringCount, StringInternCount, StringLenTotal, StringInternLenTotal;

    /// <summary>Members that were read and set by reflection, of structs and of others.</summary>
    public int OldGetStructCount, OldSetStructCount, OldGetOtherCount, OldSetOtherCount;

    /// <summary>Structs and numbers in ordinary boxes.</summary>
    public int StructBoxedCount, BoxedCount;

    /// <summary>Collections of the application that were filled in place, and their items.</summary>
    public int KXFullCollectionCount, KXFullCollectionSize;

    public int MaxPooledListSize, MaxPooledListCount, TotalPooledListCount;

    public KXPoolStatus BoxedIntPoolStatus;

    public string Info => string.Join(' ',
        $"RunStatus#{version}", LastEC, AutoCompiled ? "静态码×" : "静态码√", TimingInfo, ReflectionInfo, InternInfo, CreationInfo,
        StrDeSer.Info, StrDeSer.InfoEx,
        StructBoxedCount is var structs and > 0 ? "NET结构包装×[{0:N0}]".f(structs) : "无NET结构包装√",
        BoxedCount is var numbers and > 0 ? "NET数值包装×[{0:N0}]".f(numbers) : "无NET数值包装√",
        $"新数值包装池[{BoxedIntPoolStatus.InfoEx}]",
        BasicListCounter.Count == 0 ? "无笨集合√" : $"笨集合×[{BasicListCounter.Count}/{BasicListNodeCounter.Count}节点]",
        PooledListInfo);

    public string SerInfo => $"{StrSer.Info} {StrSer.InfoEx}";

    private string TimingInfo => !EnableSW
        ? "无计时√"
        : "计时信息 UINT [{0:N3}] INT [{1:N3}] string[{2:N3}] New[{3:N3}] FieldSetValue[{4:N3}] PropSetValue[{5:N3}]".f(
            UInt32SW.Seconds, Int32SW.Seconds, StringSW.Seconds,
            CreateNewSW.Seconds, FieldSetValueSW.Seconds, PropSetValueSW.Seconds);

    private string ReflectionInfo =>
        $"旧Get[{OldGetStructCount}结构/{OldGetOtherCount}其他] 旧Set[{OldSetStructCount}结构/{OldSetOtherCount}其他]";

    private string InternInfo
    {
        get
        {
            var (all, found) = (StringCount, StringInternCount);
            var (length, saved) = (StringLenTotal, StringInternLenTotal);
            return all == 0
                ? "无串库√"
                : "有串库: [{0:N2} = {1:N0}/{2:N0}], 占用内存 [{3} / {4}], 节省内存 [{5}]".f(
                    (double)all / found, all, found, SizeOf(length), SizeOf(saved), SizeOf(length - saved));
        }
    }

    private string CreationInfo
    {
        get
        {
            var types = ActivatorDict.OrderByDescending(static one => one.Value).Select(static one => $"{one.Value:D8} {one.Key}");
            var details = ActivatorDict.IsEmpty ? "" : " 详细记录\r\n" + string.Join("\r\n", types);
            return ActivatorCount is var all and > 0 ? $"缺省创建数目 [{all}].{details}" : "无创建√";
        }
    }

    private string PooledListInfo =>
        "预分配集合[{0:N0}个/{1:N0}成员] 聪明集合[{2}总/{3}最并/{4}最大, 全局({5}总/{6}最并/{7}最大)]".f(
            KXFullCollectionCount, KXFullCollectionSize, TotalPooledListCount, MaxPooledListCount, MaxPooledListSize,
            KXPooledList.Counter.Touched, KXPooledList.Counter.MaxCount, KXPooledList.Counter.MaxSize);

    /// <summary>Begins a new version of the statistics. Only how many pooled lists there were stays.</summary>
    public void ResetDeserCounters()
    {
        Interlocked.Increment(ref version);
        ActivatorCount = 0;
        StringCount = StringInternCount = StringLenTotal = StringInternLenTotal = 0;
        OldGetStructCount = OldSetStructCount = OldGetOtherCount = OldSetOtherCount = 0;
        StructBoxedCount = BoxedCount = 0;
        KXFullCollectionCount = KXFullCollectionSize = 0;
        MaxPooledListSize = MaxPooledListCount = 0;
        BoxedIntPoolStatus.Reset();
        ActivatorDict.Clear();
        CreateNewSW = FieldSetValueSW = PropSetValueSW = UInt32SW = Int32SW = StringSW = default;
        BasicListCounter.Reset();
        BasicListNodeCounter.Reset();
    }

    private static string SizeOf(int chars) => ((long)chars * sizeof(char)).ToMBKBB("MB", "KB", "B");
}
