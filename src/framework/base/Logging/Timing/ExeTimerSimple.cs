namespace MLib;

/// <summary>The time from its making to its disposal, on the shared clock; zero until disposed.</summary>
public class ExeTimerSimple : IDisposable
{
    private readonly long begin = SharedG.TS;
    private long? end;

    public TimeSpan Elapsed => end is { } known ? new(known - begin) : TimeSpan.Zero;

    public void Dispose()
    {
        end = SharedG.TS;
        GC.SuppressFinalize(this);
    }
}
