/*
 * Chooses the factory that timers are created with. TimerAction asks on each Schedule, so a
 * replacement affects only timers scheduled afterwards.
 */
namespace KXFrameWork.EG.Concurrency.Core;

public static class TimeActionConfig
{
    public static readonly ITimerFactory Default = new DefaultTimerFactory();

    /// <summary>Takes the place of the platform's timers.</summary>
    public static ITimerFactory? TimerFactoryUserDefined { get; set; }

    public static ITimerFactory TimerFactory => TimerFactoryUserDefined ?? Default;
}
