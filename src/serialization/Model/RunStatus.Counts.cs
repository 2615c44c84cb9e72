namespace KXProtoBuf;

public sealed partial class RunStatus
{
    private const int Places = 16;

    private readonly RunCounts?[] counts = new RunCounts?[Places];

    /// <summary>Where the calling thread counts, together with few others.</summary>
    public RunCounts CountsOfThread => CountsOf(Environment.CurrentManagedThreadId);

    internal RunCounts CountsOf(int threadId)
    {
        ref var mine = ref counts[threadId % Places];
        return mine ?? Interlocked.CompareExchange(ref mine, new(ser, deSer), null) ?? mine;
    }

    public int ActivatorCount => Sum(static one => one.ActivatorCount);
    public int StringCount => Sum(static one => one.StringCount);
    public int StringInternCount => Sum(static one => one.StringInternCount);
    public int StringLenTotal => Sum(static one => one.StringLenTotal);
    public int StringInternLenTotal => Sum(static one => one.StringInternLenTotal);
    public int OldGetStructCount => Sum(static one => one.OldGetStructCount);
    public int OldSetStructCount => Sum(static one => one.OldSetStructCount);
    public int OldGetOtherCount => Sum(static one => one.OldGetOtherCount);
    public int OldSetOtherCount => Sum(static one => one.OldSetOtherCount);
    public int StructBoxedCount => Sum(static one => one.StructBoxedCount);
    public int BoxedCount => Sum(static one => one.BoxedCount);
    public int KXFullCollectionCount => Sum(static one => one.KXFullCollectionCount);
    public int KXFullCollectionSize => Sum(static one => one.KXFullCollectionSize);
    public int MaxPooledListSize => AllCounts.Select(static one => one.MaxPooledListSize).DefaultIfEmpty().Max();
    public int MaxPooledListCount => AllCounts.Select(static one => one.MaxPooledListCount).DefaultIfEmpty().Max();
    public int TotalPooledListCount => Sum(static one => one.TotalPooledListCount);

    public KXPoolStatus BoxedIntPoolStatus
    {
        get
        {
            var all = new KXPoolStatus();
            foreach (var one in AllCounts)
                all.Combine(one.BoxedIntPoolStatus);
            return all;
        }
    }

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

    private IEnumerable<RunCounts> AllCounts => counts.OfType<RunCounts>();

    /// <summary>Begins a new version of the statistics. Only how many pooled lists there were stays.</summary>
    public void ResetDeserCounters()
    {
        Interlocked.Increment(ref version);
        foreach (var one in AllCounts)
            one.Reset();
        ActivatorDict.Clear();
        CreateNewSW = FieldSetValueSW = PropSetValueSW = UInt32SW = Int32SW = StringSW = default;
        BasicListCounter.Reset();
        BasicListNodeCounter.Reset();
    }

    private int Sum(Func<RunCounts, int> count) => AllCounts.Sum(count);

    private static string SizeOf(int chars) => ((long)chars * sizeof(char)).ToMBKBB("MB", "KB", "B");
}
