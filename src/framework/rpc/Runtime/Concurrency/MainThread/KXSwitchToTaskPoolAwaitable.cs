using System.Runtime.CompilerServices;

namespace KXFrameWork.Component;

/// <summary>Whoever awaits this goes on on a thread of the pool, even when it is on one already.</summary>
public readonly struct KXSwitchToTaskPoolAwaitable
{
    public Awaiter GetAwaiter() => default;

    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        private static readonly Action<object?> switchToCallback = static continuation => ((Action)continuation!)();

        public bool IsCompleted => false;
        public void GetResult() { }
        public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

        public void UnsafeOnCompleted(Action continuation) => Task.Factory.StartNew(
            switchToCallback, continuation, CancellationToken.None, TaskCreationOptions.DenyChildAttach, TaskScheduler.Default);
    }
}
