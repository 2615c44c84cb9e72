/*
 * Counts open freezes, so that nested or overlapping rebuilds keep the tables shut until the last
 * one ends. TempFrozen and FrozenOne raise the count and stack a reason; WarmOne, which the scope
 * calls when disposed of, takes both back, so the calls have to pair up. The CheckIfFrozen
 * overloads differ only in what they tell of the refused read, and throw through Refuse. The count
 * is read without a lock, while the stack is touched only under one.
 */
namespace KXFrameWork.ConfigTable;

/// <summary>
/// Keeps readers away from tables that are being rebuilt: while a scope is open their reads fail, they don't wait.
/// </summary>
public sealed class RunTimeFrozenChecker
{
    private const string Message = "程序编写错误：运行时数据被临时冻结 ";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("CTWatcher");

    private readonly Stack<string> reasons = [];
    private int frozenCount;

    public bool Frozen => Volatile.Read(ref frozenCount) != 0;

    /// <summary>Freezes the tables until the result is disposed of.</summary>
    public IDisposable TempFrozen(string reason)
    {
        FrozenOne(reason);
        return new Scope(this);
    }

    public void FrozenOne(string reason)
    {
        // Counted before the reason is stacked, so reads are refused from here on and the stack
        // never holds more reasons than the count.
        var count = Interlocked.Increment(ref frozenCount);
        lock (reasons)
            reasons.Push(reason);
        logger.Debug("▦▦RunTimeFrozenChecker.FrozenOne({0}) [{1}]。".EatWithTID(reason, count));
    }

    public void WarmOne()
    {
        string reason;
        int count;
        lock (reasons)
        {
            // Popped before the count goes down: a call without a matching FrozenOne throws here
            // and can't bring the count to -1, which would read as frozen.
            Mini.ThrowIfFalse(reasons.TryPop(out reason!), "程序编写错误：RunTimeFrozenChecker.WarmOne和Frozen不匹配。");
            count = Interlocked.Decrement(ref frozenCount);
        }
        // The reason is the newest one, with overlapping scopes perhaps another scope's; only the
        // log uses it.
        logger.Debug("▦▦RunTimeFrozenChecker.WarmOne({0}) [{1}]。".EatWithTID(reason, count));
    }

    public void CheckIfFrozen(string methodName)
    {
        if (Frozen)
            Refuse("{0}()。", methodName);
    }

    public void CheckIfFrozen<T>(string methodName) => CheckIfFrozen(methodName, typeof(T));

    public void CheckIfFrozen<T>(string methodName, int id)
    {
        if (Frozen)
            Refuse("{0}<{1}<({2})。", methodName, typeof(T), id);
    }

    public void CheckIfFrozen<T>(string methodName, string? key)
    {
        if (Frozen)
            Refuse("{0}<{1}>({2}) 。", methodName, typeof(T), key);
    }

    public void CheckIfFrozen(string methodName, string? key, string typeName)
    {
        if (Frozen)
            Refuse("{0}({1}, {2})。", methodName, typeName, key);
    }

    public void CheckIfFrozen(string methodName, string? key, Type type)
    {
        if (Frozen)
            Refuse("{0}({1}, {2})。", methodName, type, key);
    }

    public void CheckIfFrozen(string methodName, Type type)
    {
        if (Frozen)
            Refuse("{0}<{1}> 函数。", methodName, type);
    }

    private static void Refuse(string where, params object?[] args) => throw new Exception((Message + where).EatWithTID(args));

    private sealed class Scope(RunTimeFrozenChecker checker) : IDisposable
    {
        private int closed;

        // A second call would open the tables that somebody else still rebuilds.
        public void Dispose()
        {
            if (Interlocked.Exchange(ref closed, 1) == 0)
                checker.WarmOne();
        }
    }
}
