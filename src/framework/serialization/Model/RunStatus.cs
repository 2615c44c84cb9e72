using System.Collections.Concurrent;

namespace KXProtoBuf;

/// <summary>How a type model writes its texts, and what its readers and writers did.</summary>
public sealed class RunStatus
{
    /// <summary>For pools of number boxes that are made beside the readers' own: so many idle ones are enough.</summary>
    public const int IntPoolCap = 2048;

    private static int created;

    private int version;

    public RunStatus() => UseDefaultEncoding();

    /// <summary>The status of the model for messages.</summary>
    public static RunStatus Default => RuntimeTypeModel.Default.RunStatus;

    public int Seq { get; } = Interlocked.Increment(ref created);
    public int Version => version;

    /// <summary>One call of the static serializer at a time, in the whole process.</summary>
    public bool FullLock;

    /// <summary>One look-up of a type at a time.</summary>
    public bool SmartLock;

    /// <summary>From then on, a type that is used for the first time is worth a warning.</summary>
    public bool WarmUpCompleted;

    public bool TraceTypeModelCache;
    public bool AutoCompiled;

    /// <summary>Takes every text that is read, for those who look for repeated ones.</summary>
    public KXInternCollector? InternCollectorWhenDeser;

    /// <summary>Texts of this table travel as their index.</summary>
    public StringInternLib? CurrentInternLib;

    public EncodingType LastEC { get; private set; }

    /// <summary>The codecs in use, which count.</summary>
    public StrSerCountDecor StrSer { get; private set; } = null!;

    /// <inheritdoc cref="StrSer"/>
    public StrDeSerCountDecor StrDeSer { get; private set; } = null!;

    /// <summary>Time what the stop watches are for.</summary>
    public bool EnableSW;

    public KXStopWatch CreateNewSW, FieldSetValueSW, PropSetValueSW, UInt32SW, Int32SW, StringSW;

    public bool EnableActivatorCountDict;
    public bool IncludeArrayCreate;
    public readonly ConcurrentDictionary<Type, int> ActivatorDict = [];

    public readonly IKXCounter BasicListCounter = new DefaultKXCounter();
    public readonly IKXCounter BasicListNodeCounter = new DefaultKXCounter();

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

    /// <summary>UTF-8. Change the encoding only while nobody else uses the model.</summary>
    public void UseDefaultEncoding() =>
        Use(EncodingType.UTF8, MWPBConfig.UseCharArrayPoolWhenLoadUTF8 ? UTF8SimpleWithCharArrayPool.Instance : UTF8Simple.Instance);

    public void UseUTF16() => Use(EncodingType.UTF16, UTF16Simple.Instance);

    /// <summary>The bytes of UTF-16, copied instead of decoded.</summary>
    public void TryUseRawStringEncoding()
    {
        StrSer = new(new SafeRawSer());
        TryUseRawStringForDeSer();
    }

    /// <summary>As <see cref="TryUseRawStringEncoding"/>, for reading alone.</summary>
    public void TryUseRawStringForDeSer()
    {
        var decode = MWPBConfig.ForceDecodeRawBySys;
        StrDeSer = new(decode ? UTF16Simple.Instance : RawEncodingDevonly.TheOne);
        LastEC = decode ? EncodingType.UTF16 : EncodingType.RAW;
    }

    /// <inheritdoc cref="KXInternCollector.Dump(KXInternCollector?, string?, bool, out List{string}?, IKXLogger)"/>
    public void DumpIntern(string? dumpFile, bool createList, out List<string>? strList) =>
        KXInternCollector.Dump(InternCollectorWhenDeser, dumpFile, createList, out strList, KXLogManager.GetLogger("ProtoBuf"));

    private void Use(EncodingType type, ISimpelEncoding codec) => (StrSer, StrDeSer, LastEC) = (new(codec), new(codec), type);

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
