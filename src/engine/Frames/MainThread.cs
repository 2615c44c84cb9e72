using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Brings work of other threads, and awaits that began on this one, to the world's thread between two stages.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> posted = [];
    private Thread thread = Thread.CurrentThread;

    public bool IsCurrent => Thread.CurrentThread == thread;

    public override void Post(SendOrPostCallback work, object? state) => posted.Enqueue((work, state));

    public void Post(Action work) => posted.Enqueue((static state => ((Action)state!)(), work));

    /// <summary>Runs at once on the world's thread; from elsewhere it waits until the work is done.</summary>
    public override void Send(SendOrPostCallback work, object? state)
    {
        if (IsCurrent)
        {
            work(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Exception? failure = null;
        Post(() =>
        {
            try { work(state); }
            catch (Exception e) { failure = e; }
            finally { done.Set(); }
        });
        done.Wait();
        if (failure is not null)
            throw new InvalidOperationException("Work on the main thread failed", failure);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Whoever steps the world is its main thread: tests of one world may run on several.</summary>
    internal void Enter()
    {
        thread = Thread.CurrentThread;
        if (Current != this)
            SetSynchronizationContext(this);
    }

    /// <summary>Does what was posted before this call; what that posts waits for the next stage.</summary>
    internal void Pump()
    {
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var next); left--)
        {
            try { next.Work(next.State); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
    }
}

public static class TaskExtensions
{
    /// <summary>What routines wait for, tasks can await.</summary>
    public static ValueTaskAwaiter GetAwaiter(this IWaitable waitable) => Frame.Until(() => !waitable.KeepWaiting).GetAwaiter();

    /// <summary>Lets a task run on its own; what it throws is written to the <see cref="EngineConsole"/>. Cancelling is no failure.</summary>
    public static void Forget(this Task task)
    {
        // Not async void: a test run waits for those, and some tasks never end.
        _ = Watch(task);

        static async Task Watch(Task task)
        {
            try { await task; }
            catch (OperationCanceledException) { }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
    }
}
