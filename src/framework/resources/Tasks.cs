using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;

namespace Corvane.ResourceManager;

/// <summary>What is to happen after a task that nobody waits for.</summary>
public static class FrameTaskG
{
    /// <param name="onError">Gets the failure of the task, or of <paramref name="onSuccess"/>.</param>
    public static void OnEnd(this Task task, Action? onSuccess, Action<Exception>? onError = null)
    {
        _ = Wait();

        async Task Wait()
        {
            try
            {
                await task;
                onSuccess?.Invoke();
            }
            catch (Exception e)
            {
                onError?.Invoke(e);
            }
        }
    }

    /// <inheritdoc cref="OnEnd(Task, Action, Action{Exception})"/>
    public static void OnEnd<T>(this Task<T> task, Action<T>? onSuccess, Action<Exception>? onError = null) =>
        OnEnd((Task)task, () => onSuccess?.Invoke(task.Result), onError);

    public static void CatchAndLog(this Task task, string msg, IKXLogger? logger) =>
        task.OnEnd(null, e => (logger ?? DefaultLogger.One).Fatal(e, msg));

    public static void RunAndLogError(Func<Task> func, string msg = "未捕获异常", IKXLogger? logger = null) => func().CatchAndLog(msg, logger);
}

public static class FT
{
    /// <summary>Starts something that nobody waits for. Its failure is logged.</summary>
    public static void R(Func<Task> asyncFunc, string msg, IKXLogger? logger = null) => asyncFunc().CatchAndLog(msg, logger);
}

/// <summary>Does something once nobody has touched it for a while, for the main thread.</summary>
public sealed class DelayedExecutor(TimeSpan delayTS, Action action)
{
    private readonly Stopwatch quiet = new();
    private bool isWaiting;

    public void Touch()
    {
        quiet.Restart();
        if (isWaiting)
            return;
        isWaiting = true;
        FT.R(Wait, "未捕获异常");
    }

    private async Task Wait()
    {
        await Frame.Until(() => quiet.Elapsed > delayTS);
        isWaiting = false;
        action();
    }
}

public static class TempExt
{
    /// <summary>Either may be missing.</summary>
    [return: NotNullIfNotNull(nameof(collection))]
    public static ICollection<T>? SafeAddRangeTTT<T>(this ICollection<T>? collection, IEnumerable<T>? items)
    {
        if (collection is null || items is null)
            return collection;
        foreach (var item in items)
            collection.Add(item);
        return collection;
    }
}
