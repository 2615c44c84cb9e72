namespace KXFrameWork.Common;

/// <summary>Starts work on <see cref="UTaskScheduler.Default"/>.</summary>
public static class UTask
{
    private static TaskScheduler Scheduler => UTaskScheduler.Default ?? throw new InvalidOperationException("UTaskScheduler还没有启动");

    public static Task RunAsync(Action work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.None, Scheduler);

    public static Task RunAsync(Action<object?> work, object? state) =>
        Task.Factory.StartNew(work, state, CancellationToken.None, TaskCreationOptions.None, Scheduler);

    public static Task<T> RunAsync<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.None, Scheduler);

    public static Task<T> RunAsync<T>(Func<object?, T> work, object? state) =>
        Task.Factory.StartNew(work, state, CancellationToken.None, TaskCreationOptions.None, Scheduler);
}
