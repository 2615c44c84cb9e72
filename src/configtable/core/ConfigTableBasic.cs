/*
 * Holds the rows of one context, and the tools and names that its other members take from that
 * context. Bind fills it: the new rows become the current ones only after all of them are bound,
 * so a failed load leaves the earlier rows in place.
 */
namespace KXFrameWork.ConfigTable.Inner;

/// <summary>One set of tables: loads it, and answers who reads it.</summary>
public sealed partial class ConfigTableBasic : IDisposable
{
    internal static readonly IKXLogger Logger = KXLogManager.GetLogger("CTable");

    /// <summary>
    /// Null before the first load and after Dispose; VerboseInfo then counts 0.
    /// </summary>
    private IBeanHolder? values;

    public ConfigTableBasic(CTContext ct)
    {
        // Must come before the log line, which reads Name through it.
        Context = ct;
        Logger.Success("CT#{0}[{1}] 创建", Seq, Name);
    }

    public int Seq { get; } = SeqHelper<ConfigTableBasic>.NextSeq;
    public CTContext Context { get; }
    public string Name => Context.Name;
    public RunTimeFrozenChecker RunTimeFrozenChecker => Context.RunTimeFrozenChecker;
    public CTProtoBufTools CTProtoBufTools => Context.PBTools;
    public DorrinContext Dorrin => Context.DorrinContext;

    public string VerboseInfo => "总共[{0}] 个类，[{1}]个Pojo。".f(values?.TypeCount ?? 0, values?.AllCount ?? 0);

    /// <summary>Lets go of the rows.</summary>
    public void Dispose()
    {
        values?.Dispose();
        values = null;
    }
}
