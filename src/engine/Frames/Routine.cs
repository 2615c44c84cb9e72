using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// An iterator that the frame loop drives. It may yield a <see cref="Wait"/>, an <see cref="IWaitable"/>, a task, another
/// iterator or routine; anything else, null included, means the next frame.
/// </summary>
public sealed class Routine
{
    internal enum Phase { Update, Fixed, End }

    private readonly Component owner;
    private readonly Stack<IEnumerator> steps = new();
    private object? waitsFor;
    private double until;
    private int startedIn = -1;
    private ExceptionDispatchInfo? failure;
    private bool isAwaited;

    internal Routine(Component owner, IEnumerator first)
    {
        this.owner = owner;
        steps.Push(first);
    }

    public bool IsDone { get; private set; }
    internal Phase WaitsFor { get; private set; }

    /// <summary>Waits for its end, however it comes. What the routine throws from now on is thrown here, instead of being written to the console.</summary>
    public ValueTaskAwaiter GetAwaiter()
    {
        isAwaited = true;
        return Ended().GetAwaiter();

        async ValueTask Ended()
        {
            await Frame.Until(() => IsDone);
            failure?.Throw();
        }
    }

    /// <summary>Ends it where it waits, with what it waits for.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        (waitsFor as Routine)?.Stop();
        while (steps.TryPop(out var step))
            (step as IDisposable)?.Dispose();
        End();
    }

    /// <summary>Runs to the next wait; false when the routine has ended.</summary>
    internal bool Advance(World world)
    {
        try
        {
            while (!IsDone && steps.TryPeek(out var top))
            {
                if (!top.MoveNext())
                {
                    // The step may have stopped this routine itself.
                    if (!IsDone)
                        steps.Pop();
                }
                else if (top.Current is IEnumerator inner)
                {
                    steps.Push(inner);
                }
                else if (!IsDone)
                {
                    Hold(top.Current, world);
                    return true;
                }
            }
        }
        catch (Exception e)
        {
            failure = ExceptionDispatchInfo.Capture(e);
            if (!isAwaited)
                EngineConsole.Exception(e);
        }
        End();
        return false;
    }

    internal bool IsDue(World world) => waitsFor switch
    {
        Wait { IsUnscaled: true } => world.Time.UnscaledNow >= until,
        Wait => world.Time.Now >= until,
        IWaitable waitable => !waitable.KeepWaiting,
        Routine routine => routine.IsDone,
        Task task => task.IsCompleted,
        _ => WaitsFor != Phase.Update || world.Time.Frame > startedIn,
    };

    private void Hold(object? value, World world)
    {
        waitsFor = value;
        startedIn = world.Time.Frame;
        WaitsFor = value switch
        {
            _ when ReferenceEquals(value, Wait.FixedStep) => Phase.Fixed,
            _ when ReferenceEquals(value, Wait.EndOfFrame) => Phase.End,
            _ => Phase.Update,
        };
        if (value is Wait wait)
            until = (wait.IsUnscaled ? world.Time.UnscaledNow : world.Time.Now) + wait.Seconds;
    }

    private void End()
    {
        IsDone = true;
        owner.Routines?.Remove(this);
    }
}

/// <summary>What a routine yields to wait for time or for a point of the frame.</summary>
public sealed class Wait
{
    private Wait(float seconds, bool unscaled) => (Seconds, IsUnscaled) = (seconds, unscaled);

    public static Wait EndOfFrame { get; } = new(0, true);
    public static Wait FixedStep { get; } = new(0, true);

    public static Wait For(float seconds) => new(seconds, false);
    public static Wait Unscaled(float seconds) => new(seconds, true);

    internal float Seconds { get; }
    internal bool IsUnscaled { get; }
}

/// <summary>Something that a routine can wait for: asked once a frame.</summary>
public interface IWaitable
{
    bool KeepWaiting { get; }
}
