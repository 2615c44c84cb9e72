/*
 * Runs posted actions one at a time on a single background thread that plays the main thread. The
 * first read of One starts it, and the constructor returns only once that thread has reset the
 * main thread id and the instance is bound as the IMainThreadDispatcher. Each way of posting ends
 * in the same blocking queue, so actions run in the order they were added.
 */
using System.Collections.Concurrent;

namespace Rpc.Tests.Runtime.Concurrency;

/// <summary>A main thread for tests: it does what is posted and nothing else.</summary>
internal sealed class MainThread : IMainThreadDispatcher
{
    private static readonly Lazy<MainThread> one = new(() => new());
    private readonly BlockingCollection<Action> work = [];

    private MainThread()
    {
        using var ready = new ManualResetEventSlim();
        new Thread(() =>
        {
            PlatformAware.ResetMainThreadId();
            ready.Set();
            foreach (var action in work.GetConsumingEnumerable())
                action();
        }) { IsBackground = true }.Start();
        // Until the id is reset, IsInMainThread can't be relied on, so nobody gets the instance
        // earlier.
        ready.Wait();
        Solo<IMainThreadDispatcher>.Bind(this);
    }

    public static MainThread One => one.Value;

    public void Post(Action action) => work.Add(action);
    public void Post<T>(Action<T> action, T t) => Post(() => action(t));
    /// <summary>
    /// The delay is ignored: the action joins the queue at once.
    /// </summary>
    public void LateExec<T>(float seconds, T t, Action<T> action) => Post(action, t);
    public void LateExec(float seconds, Action action) => Post(action);
    public Task PostAsync(Action action) => PostAsync(() => { action(); return true; });

    public Task<T> PostAsync<T>(Func<T> func)
    {
        // Whoever awaits the result goes on elsewhere, so a test never continues inside the loop
        // and holds up the queue.
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        Post(() => done.SetFromTask(TaskG.ExecuteAsTask(func)));
        return done.Task;
    }

    public KXAwaitable SwitchToMainThread(CancellationToken cancellationToken) =>
        new(() => new(Post, Post, static () => PlatformAware.IsInMainThread, static () => { }));
}
