namespace MLib;

/// <summary>Lets one caller through per interval, whatever the number of threads that ask.</summary>
/// <param name="doFirst">Lets the first one through at once.</param>
public sealed class IntervalCtrl(TimeSpan interval, bool doFirst)
{
    private long next = doFirst ? 0 : SharedG.TS + interval.Ticks;

    public bool CanDo
    {
        get
        {
            var due = Volatile.Read(ref next);
            var now = SharedG.TS;
            return now >= due && Interlocked.CompareExchange(ref next, now + interval.Ticks, due) == due;
        }
    }
}
