/*
 * Gives tests a ticking scheduler that refuses registrations and posts and does nothing when
 * triggered, so all that a test can vary is ThreadId on the shared Red.
 */
namespace KXFrameWork.Net.Tests;

/// <summary>Says that a thread is a server's ticking one.</summary>
internal sealed class TestTicker : ITickedTaskScheduler
{
    public static readonly TestTicker Red = new();

    public string Name => nameof(Red);
    public int ThreadId { get; set; }

    public bool Register(ITickedTask processor) => false;
    public bool Post(object? state, Action<object?> action) => false;
    public void TryTrigger(long ticksNow) { }
    public Task FillSum(TickedTaskSchedulerStatus status) => Task.CompletedTask;
    public void Dispose() { }
}
