namespace MLib;

/// <summary>Guards a thing that is started once and stopped once. A stopped one counts as started still.</summary>
public sealed class StartStopHelper
{
    private enum State { New, Started, Stopped }

    private volatile State state;

    public bool Started => state != State.New;
    public bool Stopped => state == State.Stopped;

    public void Start_ExceptionIfStarted(string msg)
    {
        if (Interlocked.CompareExchange(ref state, State.Started, State.New) != State.New)
            throw new Exception(msg);
    }

    public void ExceptionIfNotStarted(string msg)
    {
        if (!Started)
            throw new Exception(msg);
    }

    /// <summary>True when it had been stopped before.</summary>
    public bool Stop_ExceptionIfNotStarted(string msg) =>
        Interlocked.CompareExchange(ref state, State.Stopped, State.Started) switch
        {
            State.New => throw new Exception(msg),
            var before => before == State.Stopped,
        };
}
