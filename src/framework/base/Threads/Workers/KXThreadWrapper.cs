namespace KXFrameWork.Common;

/// <summary>
/// Counts the runs of work under a memo, see <see cref="KXThreadCounter"/>, and logs what it throws: on a thread of its own
/// that would end the process.
/// </summary>
public static class KXThreadWrapper
{
    public static Action Wrap(Action action, string memo)
    {
        var run = Wrap(_ => action(), memo);
        return () => run(null);
    }

    public static Action<object?> Wrap(Action<object?> action, string memo)
    {
        if (memo is null)
            throw new ArgumentNullException("WrapThreadStart.memo");
        return Wrap(action, memo, DefaultLogger.Uncatched, "未捕获异常 [{0}]");
    }

    /// <param name="failure">Gets the memo as {0}.</param>
    internal static Action<object?> Wrap(Action<object?> action, string memo, IKXLogger logger, string failure) => state =>
    {
        var start = SharedG.TS;
        var counted = KXThreadCounter.ThreadEnter(memo);
        try
        {
            action(state);
        }
        catch (Exception e)
        {
            logger.Fatal(e, failure, memo);
        }
        if (counted)
            KXThreadCounter.End(memo, SharedG.SinceS(start));
    };
}
