namespace KXFrameWork.ConfigTable.Inner;

/// <summary>One set of tables: loads it, and answers who reads it.</summary>
public sealed partial class ConfigTableBasic : IDisposable
{
    internal static readonly IKXLogger Logger = KXLogManager.GetLogger("CTable");

    private IBeanHolder? values;
    private volatile LoadStatus status;
    private volatile bool inited;

    public ConfigTableBasic(CTContext ct)
    {
        Context = ct;
        Logger.Success("CT#{0}[{1}] 创建", Seq, Name);
    }

    public int Seq { get; } = SeqHelper<ConfigTableBasic>.NextSeq;
    public CTContext Context { get; }
    public string Name => Context.Name;
    public RunTimeFrozenChecker RunTimeFrozenChecker => Context.RunTimeFrozenChecker;
    public CTProtoBufTools CTProtoBufTools => Context.PBTools;
    public DorrinContext Dorrin => Context.DorrinContext;

    public LoadStatus Status { get => status; set => status = value; }

    /// <summary>A load has ended, well or not; <see cref="Status"/> tells.</summary>
    public bool IsInited => inited;

    /// <summary>The rows, if each is made only when somebody asks for it.</summary>
    public BeanHolderTrump? BeanHolderTrump => values as BeanHolderTrump;

    public string VerboseInfo => "总共[{0}] 个类，[{1}]个Pojo。".f(values?.TypeCount ?? 0, values?.AllCount ?? 0);

    /// <summary>Lets go of the rows.</summary>
    public void Dispose()
    {
        values?.Dispose();
        values = null;
    }

    /// <summary>Whoever waits for the end looks at the status next, so that has to be there first.</summary>
    private LoadStatus End(LoadStatus result)
    {
        status = result;
        inited = true;
        return result;
    }
}
