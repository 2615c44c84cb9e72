using System.Collections.Concurrent;
using System.Globalization;

namespace KXProtoBuf;

/// <summary>
/// How a type model writes its texts, and what its readers and writers did. The counts are statistics: threads that use
/// the model at once may lose some.
/// </summary>
public sealed class RunStatus
{
    private const int BytesPerChar = sizeof(char);

    private static int created;

    private readonly Texts utf8 = new(UTF8Simple.Instance);
    private readonly Texts utf8ByPool = new(UTF8SimpleWithCharArrayPool.Instance);
    private readonly Texts utf16 = new(UTF16Simple.Instance);
    private readonly StrDeSerCountDecor rawDeSer = new(RawEncodingDevonly.TheOne);
    private int version;

    public RunStatus() => UseDefaultEncoding();

    /// <summary>One call of the static serializer at a time, in the whole process.</summary>
    public bool FullLock;

    /// <summary>One look-up of a type at a time.</summary>
    public bool SmartLock;

    /// <summary>From then on, a type that is used for the first time is worth a warning.</summary>
    public bool WarmUpCompleted;

    public bool TraceTypeModelCache;

    public int Seq { get; } = Interlocked.Increment(ref created);
    public int Version => version;
    public bool AutoCompiled;

    /// <summary>Takes every text that is read, for those who look for repeated ones.</summary>
    public KXInternCollector? InternCollectorWhenDeser;

    /// <summary>Texts of this table travel as their index.</summary>
    public StringInternLib? CurrentInternLib;

    public EncodingType LastEC { get; private set; }
    public StrSerCountDecor StrSer { get; private set; } = null!;
    public StrDeSerCountDecor StrDeSer { get; private set; } = null!;

    /// <summary>Time what the stop watches are for.</summary>
    public bool EnableSW;

    public KXStopWatch CreateNewSW, FieldSetValueSW, PropSetValueSW, UInt32SW, Int32SW, StringSW;

    public bool EnableActivatorCountDict;
    public bool IncludeArrayCreate;
    public int ActivatorCount;
    public readonly ConcurrentDictionary<Type, int> ActivatorDict = [];

    /// <summary>Texts that were looked up among those read before, those found there, and their characters.</summary>
    public int StringCount, StringInternCount, StringLenTotal, StringInternLenTotal;

    /// <summary>Members that were read and set by reflection, of structs and of others.</summary>
    public int OldGetStructCount, OldSetStructCount, OldGetOtherCount, OldSetOtherCount;

    /// <summary>Structs and numbers in ordinary boxes.</summary>
    public int StructBoxedCount, BoxedCount;

    public int MaxPooledListSize, MaxPooledListCount, TotalPooledListCount;

    /// <summary>Collections of the application that were filled in place, and their items.</summary>
    public int KXFullCollectionCount, KXFullCollectionSize;

    public readonly int IntPoolCap = 2048;
    public KXPoolStatus BoxedIntPoolStatus;
    public readonly IKXCounter BasicListCounter = new DefaultKXCounter();
    public readonly IKXCounter BasicListNodeCounter = new DefaultKXCounter();

    public string Info => "RunStatus#{0} {1} {2} {3} {4} {5} {6} {7} {8} {9} {10} {11} {12} {13}".f(
        version, LastEC, AutoCompiled ? "静态码×" : "静态码√", TimingInfo, ReflectionInfo, InternInfo, CreationInfo,
        StrDeSer.Info, StrDeSer.InfoEx,
        StructBoxedCount == 0 ? "无NET结构包装√" : "NET结构包装×[{0:N0}]".f(StructBoxedCount),
        BoxedCount == 0 ? "无NET数值包装√" : "NET数值包装×[{0:N0}]".f(BoxedCount),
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

    private string InternInfo => StringCount == 0
        ? "无串库√"
        : "有串库: [{0:N2} = {1:N0}/{2:N0}], 占用内存 [{3} / {4}], 节省内存 [{5}]".f(
            (double)StringCount / StringInternCount, StringCount, StringInternCount,
            SizeOf(StringLenTotal), SizeOf(StringInternLenTotal), SizeOf(StringLenTotal - StringInternLenTotal));

    private string CreationInfo => ActivatorCount == 0
        ? "无创建√"
        : $"缺省创建数目 [{ActivatorCount}].{(ActivatorDict.IsEmpty ? "" : " 详细记录\r\n" + string.Join("\r\n", CreatedTypes))}";

    private IEnumerable<string> CreatedTypes => ActivatorDict
        .OrderByDescending(static one => one.Value)
        .Select(static one => string.Create(CultureInfo.InvariantCulture, $"{one.Value:D8} {one.Key}"));

    private string PooledListInfo =>
        "预分配集合[{0:N0}个/{1:N0}成员] 聪明集合[{2}总/{3}最并/{4}最大, 全局({5}总/{6}最并/{7}最大)]".f(
            KXFullCollectionCount, KXFullCollectionSize, TotalPooledListCount, MaxPooledListCount, MaxPooledListSize,
            KXPooledList.Counter.Touched, KXPooledList.Counter.MaxCount, KXPooledList.Counter.MaxSize);

    /// <summary>UTF-8. Change the encoding only while nobody else uses the model.</summary>
    public void UseDefaultEncoding() => Use(EncodingType.UTF8, MWPBConfig.UseCharArrayPoolWhenLoadUTF8 ? utf8ByPool : utf8);

    public void UseUTF16() => Use(EncodingType.UTF16, utf16);

    /// <summary>The bytes of UTF-16, copied instead of decoded.</summary>
    public void TryUseRawStringEncoding()
    {
        StrSer = new(new SafeRawSer());
        TryUseRawStringForDeSer();
    }

    /// <summary>As <see cref="TryUseRawStringEncoding"/>, for reading alone.</summary>
    public void TryUseRawStringForDeSer()
    {
        StrDeSer = (MWPBConfig.ForceDecodeRawBySys ? utf16.DeSer : rawDeSer).Reset();
        LastEC = MWPBConfig.ForceDecodeRawBySys ? EncodingType.UTF16 : EncodingType.RAW;
    }

    /// <inheritdoc cref="KXInternCollector.Dump(KXInternCollector?, string?, bool, out List{string}?, IKXLogger)"/>
    public void DumpIntern(string? dumpFile, bool createList, out List<string>? strList) =>
        KXInternCollector.Dump(InternCollectorWhenDeser, dumpFile, createList, out strList, KXLogManager.GetLogger("ProtoBuf"));

    public void ResetDeserCounters()
    {
        Interlocked.Increment(ref version);
        ActivatorCount = 0;
        ActivatorDict.Clear();
        CreateNewSW = FieldSetValueSW = PropSetValueSW = UInt32SW = Int32SW = StringSW = default;
        KXFullCollectionCount = KXFullCollectionSize = 0;
        StringCount = StringInternCount = StringLenTotal = StringInternLenTotal = 0;
        OldGetStructCount = OldSetStructCount = OldGetOtherCount = OldSetOtherCount = 0;
        StructBoxedCount = BoxedCount = 0;
        MaxPooledListSize = MaxPooledListCount = 0;
        BoxedIntPoolStatus.Reset();
        BasicListCounter.Reset();
        BasicListNodeCounter.Reset();
    }

    private void Use(EncodingType type, Texts texts)
    {
        LastEC = type;
        StrSer = texts.Ser.Reset();
        StrDeSer = texts.DeSer.Reset();
    }

    private static string SizeOf(int chars) => ((long)chars * BytesPerChar).ToMBKBB("MB", "KB", "B");

    private sealed class Texts(ISimpelEncoding codec)
    {
        public readonly StrSerCountDecor Ser = new(codec);
        public readonly StrDeSerCountDecor DeSer = new(codec);
    }
}
