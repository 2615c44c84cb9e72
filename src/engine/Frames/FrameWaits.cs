/*
 * Ends waits and advances routines when the frame loop calls in. Add queues a wait that Resume or
 * ResumeAtEnd later takes over, and Return pools it again once its result was taken. The gate
 * covers the pool and the lists that Add fills; code resumed by a wait runs outside it and may add
 * new waits.
 */
using System.Collections;

namespace Engine;

/// <summary>The routines and frame waits of a world. Waits may be added from any thread; all end on the world's own.</summary>
internal sealed class FrameWaits(World world)
{
    private readonly Lock gate = new();
    private readonly Stack<FrameWait> free = [];
    private List<FrameWait> waits = [], next = [];
    private List<FrameWait> atEnd = [], ending = [];
    private readonly List<Routine> routines = [];

    internal ValueTask Add(FrameWait.Kind kind, double until, Func<bool>? test, CancellationToken cancel)
    {
        lock (gate)
        {
            var wait = free.Count > 0 ? free.Pop() : new FrameWait(this);
            var task = wait.Begin(kind, until, test, cancel);
            (kind == FrameWait.Kind.End ? atEnd : next).Add(wait);
            return task;
        }
    }

    internal void Return(FrameWait wait)
    {
        lock (gate)
            free.Push(wait);
    }

    internal Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        (owner.Routines ??= []).Add(routine);
        if (routine.Advance(world))
            routines.Add(routine);
        return routine;
    }

    internal void Resume()
    {
        ResumeRoutines(Routine.Phase.Update);
        lock (gate)
        {
            waits.AddRange(next);
            next.Clear();
        }
        // Open waits move to the front in order: of A, B, C with B over, C takes slot 1 and the
        // last slot is cut.
        var open = 0;
        for (var i = 0; i < waits.Count; i++)
        {
            var wait = waits[i];
            if (wait.IsOver(world.Time))
                wait.End();
            else
                waits[open++] = wait;
        }
        waits.RemoveRange(open, waits.Count - open);
    }

    internal void ResumeFixed() => ResumeRoutines(Routine.Phase.Fixed);

    internal void ResumeAtEnd()
    {
        ResumeRoutines(Routine.Phase.End);
        // After the swap, an end wait added by resumed code lands in the other list and is left
        // for the next call.
        lock (gate)
            (atEnd, ending) = (ending, atEnd);
        foreach (var wait in ending)
            wait.End();
        ending.Clear();
    }

    private void ResumeRoutines(Routine.Phase phase)
    {
        // Routines started during the loop lie beyond this count and wait for a later call.
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = routines[i];
            if (routine.WaitsFor == phase && !routine.IsDone && routine.IsDue(world))
                routine.Advance(world);
        }
        // Ended routines leave only here, after the loop, so its indices stay valid.
        if (phase == Routine.Phase.End)
            routines.RemoveAll(static routine => routine.IsDone);
    }
}
