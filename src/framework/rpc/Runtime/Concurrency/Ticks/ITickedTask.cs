namespace KXFrameWork.Common;

/// <summary>A small job that a <see cref="ITickedTaskScheduler"/> calls again and again, always on its one thread.</summary>
public interface ITickedTask
{
    /// <summary>For statistics and logs.</summary>
    string? NameDbgOnly { get; }

    /// <summary>Whether the task wants to run before its time.</summary>
    bool Dirty { get; }

    /// <param name="nextLoopTS">To be set to when it wants to run next, as <see cref="SharedG.LClock"/> counts.</param>
    /// <returns>False when it has finished.</returns>
    bool OnTick(ref long nextLoopTS);

    /// <summary>Belongs to the scheduler.</summary>
    TokenInTickedTask? TokenByCenter { get; set; }

    ITickedTaskScheduler? Scheduler { get; }
}
