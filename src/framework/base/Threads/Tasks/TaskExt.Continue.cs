namespace MLib;

public static partial class TaskExt
{
    private const TaskContinuationOptions OnSuccess = TaskContinuationOptions.OnlyOnRanToCompletion;
    private const TaskContinuationOptions OnError = TaskContinuationOptions.OnlyOnFaulted;

    // These return the task they were given, so that one can follow the other: one of the two runs, or none after a
    // cancellation. "In UI" means on the main thread and must be asked for there; else the thread that ends the task runs it.

    public static Task SuccessG(
        this Task task, Action fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnSuccess) =>
        Then(task, _ => fn(), onUiThread, taskOptions);

    public static Task<T> SuccessG<T>(
        this Task<T> task, Action<T> fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnSuccess) =>
        Then(task, done => fn(done.Result), onUiThread, taskOptions);

    public static Task ErrorG(
        this Task task, Action<Exception> fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnError) =>
        Then(task, done => fn(done.UnwrapIfSingleExceptionG()!), onUiThread, taskOptions);

    public static Task<T> ErrorG<T>(
        this Task<T> task, Action<Exception> fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnError) =>
        Then(task, done => fn(done.UnwrapIfSingleExceptionG()!), onUiThread, taskOptions);

    public static Task SuccessInUI(this Task task, Action fn) => task.SuccessG(fn, onUiThread: true);
    public static Task<T> SuccessInUI<T>(this Task<T> task, Action<T> fn) => task.SuccessG(fn, onUiThread: true);
    public static Task ErrorInUI(this Task task, Action<Exception> fn) => task.ErrorG(fn, onUiThread: true);
    public static Task<T> ErrorInUI<T>(this Task<T> task, Action<Exception> fn) => task.ErrorG(fn, onUiThread: true);

    public static void OnEnd(this Task task, Action onSuccess, Action<Exception> onError) =>
        task.SuccessG(onSuccess).ErrorG(onError);

    public static void OnEnd<T>(this Task<T> task, Action<T> onSuccess, Action<Exception> onError) =>
        task.SuccessG(onSuccess).ErrorG(onError);

    public static void OnEndInUI(this Task task, Action onSuccess, Action<Exception> onError) =>
        task.SuccessInUI(onSuccess).ErrorInUI(onError);

    public static void OnEndInUI<T>(this Task<T> task, Action<T> onSuccess, Action<Exception> onError) =>
        task.SuccessInUI(onSuccess).ErrorInUI(onError);

    private static TTask Then<TTask>(TTask task, Action<TTask> fn, bool onUiThread, TaskContinuationOptions options)
        where TTask : Task
    {
        var scheduler = onUiThread ? TaskScheduler.FromCurrentSynchronizationContext() : TaskScheduler.Default;
        if (!onUiThread)
            options |= TaskContinuationOptions.ExecuteSynchronously;
        task.ContinueWith(done => fn((TTask)done), CancellationToken.None, options, scheduler);
        return task;
    }
}
