using System.Runtime.CompilerServices;

namespace Engine;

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
