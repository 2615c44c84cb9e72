namespace KXFrameWork.Common;

/// <summary>
/// Runs short work in the background. The memo is the name under which <see cref="KXThreadCounter"/> counts and times it.
/// What the work throws is logged.
/// </summary>
public static class KXThreadPool
{
    public static bool QueueAction(string memo, Action callable) =>
        Queue(Named(memo, "QueueAction.memo"), callable, static work => work());

    public static bool QueueAction<T>(string memo, T state, Action<T> callBack) =>
        Queue(Named(memo, "QueueAction.memo"), state, callBack);

    public static bool QueueAction<T1, T2>(string memo, T1 arg1, T2 arg2, Action<T1, T2> callBack) =>
        Queue(Named(memo, "QueueAction.memo"), (arg1, arg2, callBack), static all => all.callBack(all.arg1, all.arg2));

    public static bool QueueAction<T1, T2, T3>(string memo, T1 arg1, T2 arg2, T3 arg3, Action<T1, T2, T3> callBack) =>
        Queue(Named(memo, "QueueAction.memo"), (arg1, arg2, arg3, callBack),
            static all => all.callBack(all.arg1, all.arg2, all.arg3));

    public static bool QueueCallable(string memo, IKXCallable callable) =>
        Queue(Named(memo, "QueueCallable.memo"), callable, static work => work.Call());

    public static bool QueueUserWorkItem(string memo, Action<object?> callBack) => QueueUserWorkItem(memo, null, callBack);

    public static bool QueueUserWorkItem(string memo, object? state, Action<object?> callBack) =>
        Queue(Named(memo, "QueueUserWorkItem.memo"), state, callBack);

    private static string Named(string? memo, string parameter) => memo ?? throw new ArgumentNullException(parameter);

    private static bool Queue<T>(string memo, T state, Action<T> work) =>
        ThreadPool.UnsafeQueueUserWorkItem(new Item<T>(memo, state, work), preferLocal: false);

    private sealed class Item<T> : IThreadPoolWorkItem
    {
        private readonly string memo;
        private readonly T state;
        private readonly Action<T> work;
        private readonly long queued;

        // Kept, so that an item leaves the counts as it entered them.
        private readonly bool counted = !KXThreadCounterConfig.CounterDisabled;
        private readonly bool named;

        // The work belongs to whoever queued it. A boot step may wait for it, for instance, so it mustn't wait for the boot.
        private readonly ExecutionContext? caller = ExecutionContext.Capture();

        public Item(string memo, T state, Action<T> work)
        {
            (this.memo, this.state, this.work) = (memo, state, work);
            if (counted)
                named = KXThreadCounter.ItemQueued(memo);
            queued = SharedG.TS;
        }

        public void Execute()
        {
            if (caller is null)
                Run();
            else
                ExecutionContext.Run(caller, static item => ((Item<T>)item!).Run(), this);
        }

        private void Run()
        {
            var started = SharedG.TS;
            if (counted)
                KXThreadCounter.ItemStarted();
            if (!KXThreadCounterConfig.CostDisabled)
                KXThreadCounter.ItemWaited(started - queued);
            try
            {
                work(state);
            }
            catch (Exception e)
            {
                DefaultLogger.Uncatched.Fatal(e, "未捕获异常 [{0}]", memo);
            }
            var cost = SharedG.TS - started;
            if (!KXThreadCounterConfig.CostDisabled)
                KXThreadCounter.ItemTook(memo, cost);
            if (counted)
                KXThreadCounter.ItemEnded(memo, cost, named);
        }
    }
}

/// <summary>A thread that is counted under its name. What its body throws is logged.</summary>
public sealed class KXThread
{
    public KXThread(string name, Action action) : this(name, background: false, action) { }

    /// <param name="background">The process doesn't wait for it to end.</param>
    public KXThread(string name, bool background, Action action)
    {
        if (name is null)
            throw new ArgumentNullException("KXThread(name)");
        Thread = new Thread(new ThreadStart(KXThreadWrapper.Wrap(action, name))) { IsBackground = background };
    }

    public Thread Thread { get; }
    public ThreadState ThreadState => Thread.ThreadState;

    public void Start() => Thread.Start();
}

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
