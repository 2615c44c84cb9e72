using System.Collections.Concurrent;

namespace KXProtoBuf;

/// <summary>How a type model writes its texts, and what its readers and writers did.</summary>
public sealed partial class RunStatus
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
}
