using System.Threading.Tasks.Sources;

namespace Engine;

/// <summary>One pending wait. It is used again once its result was taken, so a warm frame allocates nothing.</summary>
internal sealed class FrameWait(FrameWaits home) : IValueTaskSource
{
    internal enum Kind { Frames, Time, UnscaledTime, Test, End }

    private ManualResetValueTaskSourceCore<bool> core;
    private Kind kind;
    private double until;
    private Func<bool>? test;
    private CancellationToken cancel;
    private Exception? failure;

    internal ValueTask Begin(Kind kind, double until, Func<bool>? test, CancellationToken cancel)
    {
        core.Reset();
        (this.kind, this.until, this.test, this.cancel) = (kind, until, test, cancel);
        return new ValueTask(this, core.Version);
    }

    /// <summary>True once the wait is over; then <see cref="End"/> lets its code go on.</summary>
    internal bool IsOver(GameTime time)
    {
        if (cancel.IsCancellationRequested)
            return true;
        return kind switch
        {
            Kind.Frames => time.Frame >= until,
            Kind.Time => time.Now >= until,
            Kind.UnscaledTime => time.UnscaledNow >= until,
            Kind.Test => Ask(),
            _ => true,
        };
    }

    internal void End()
    {
        if (cancel.IsCancellationRequested)
            core.SetException(new OperationCanceledException(cancel));
        else if (failure is not null)
            core.SetException(failure);
        else
            core.SetResult(true);
    }

    private bool Ask()
    {
        try
        {
            return test!();
        }
        catch (Exception e)
        {
            failure = e;
            return true;
        }
    }

    void IValueTaskSource.GetResult(short token)
    {
        try
        {
            core.GetResult(token);
        }
        finally
        {
            (test, failure, cancel) = (null, null, default);
            home.Return(this);
        }
    }

    ValueTaskSourceStatus IValueTaskSource.GetStatus(short token) => core.GetStatus(token);

    // Without the scheduling context the code goes on right where the frame ends the wait.
    void IValueTaskSource.OnCompleted(Action<object?> continuation, object? state, short token, ValueTaskSourceOnCompletedFlags flags) =>
        core.OnCompleted(continuation, state, token, flags & ~ValueTaskSourceOnCompletedFlags.UseSchedulingContext);
}
