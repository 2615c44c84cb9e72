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
