namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Runs actions later. Disposing what these return cancels them.</summary>
public interface IScheduler
{
    IDisposable Schedule(Action action, long firstInMs);

    /// <summary>Runs that are late are made up for.</summary>
    IDisposable ScheduleOnInterval(Action action, long firstInMs, long regularInMs);
}
