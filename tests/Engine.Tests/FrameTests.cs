/*
 * Checks waiting on the frames of a world, by tasks with Frame and by routines that a component
 * runs. Time passes only when a test steps the world, or when Complete steps it until a task is
 * done, so the results do not depend on the clock. The logs show in which frame a wait ends and
 * what goes on in that same frame.
 */
using System.Collections;

namespace Engine.Tests;

public sealed class FrameTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    private sealed class Host : Component;

    [Fact]
    public void Waits_go_on_in_the_frame_that_ends_them()
    {
        var log = new List<string>();
        async Task Run()
        {
            await Frame.Next();
            log.Add($"next {world.Time.Frame}");
            await Frame.Wait(0.5f);
            log.Add($"half a second {world.Time.Now:F1}");
            await Task.CompletedTask;
            // The sleep runs on a thread of the pool, and the line after it shows that the task
            // comes back to the main thread.
            await Task.Run(() => Thread.Sleep(1));
            log.Add(world.MainThread.IsCurrent ? "main" : "elsewhere");
        }
        world.Complete(Run(), 0.1f);
        // The first wait ends at 0.1 seconds, and half a second more is 0.6.
        Assert.Equal(["next 1", "half a second 0.6", "main"], log);
    }

    [Fact]
    public void Time_scale_holds_game_time_but_not_frame_time()
    {
        world.Time.Scale = 0;
        var game = Frame.Wait(0.1f).AsTask();
        var real = Frame.WaitUnscaled(0.1f).AsTask();
        // Half a second of frames passes, five times what either wait asks for, so the game wait
        // is held by the scale alone.
        for (var i = 0; i < 5; i++)
            world.Step(0.1f);
        Assert.True(real.IsCompletedSuccessfully);
        Assert.False(game.IsCompleted);
    }

    [Fact]
    public void Cancelled_and_impossible_waits_fail()
    {
        using var cancel = new CancellationTokenSource();
        var wait = Frame.Wait(10, cancel.Token).AsTask();
        cancel.Cancel();
        world.Step();
        Assert.True(wait.IsCanceled);
        // An impossible time throws in the call itself, before anything is awaited or stepped.
        Assert.Throws<ArgumentOutOfRangeException>(() => { _ = Frame.Wait(-1); });
        var broken = Frame.Until(() => throw new FormatException()).AsTask();
        world.Step();
        // A task wraps its failure in an AggregateException, so the condition's own exception is
        // the inner one.
        Assert.IsType<FormatException>(broken.Exception!.InnerException);
    }

    [Fact]
    public void Warm_waits_allocate_nothing()
    {
        async Task Spin() { while (true) await Frame.Next(); }
        var spinning = Spin();
        Assert.Equal(0, Allocation.Of(() => world.Step()));
        // A task that had failed or ended would allocate nothing either, so this shows that it was
        // really waiting all the time.
        Assert.False(spinning.IsCompleted);
    }

    [Fact]
    public void Routines_run_their_first_stretch_at_once_and_end_with_their_object()
    {
        var log = new List<string>();
        IEnumerator Inner()
        {
            log.Add("inner");
            yield return Wait.For(0.25f);
            log.Add("inner ends");
        }
        IEnumerator Steps()
        {
            log.Add("begins");
            yield return null;
            log.Add("second frame");
            yield return Inner();
            log.Add("after inner");
            // The routine never ends by itself, so only the loss of its object can finish it
            // below.
            while (true)
                yield return 7;
        }
        var host = new SceneObject("host").Add<Host>();
        var routine = host.StartRoutine(Steps());
        Assert.Equal(["begins"], log);
        world.Step(0.1f);
        Assert.Equal(["begins", "second frame", "inner"], log);
        // The inner wait of 0.25 seconds ends in the third step, and the outer routine goes on in
        // that frame without losing another.
        for (var i = 0; i < 3; i++)
            world.Step(0.1f);
        Assert.Equal(["begins", "second frame", "inner", "inner ends", "after inner"], log);
        Assert.False(routine.IsDone);
        host.Owner.Destroy();
        world.Step();
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void A_task_awaits_a_routine_with_its_failure()
    {
        IEnumerator Steps(string? failure)
        {
            // The first stretch runs inside StartRoutine, so the failure is put off to a later
            // frame, where only the await can hand it on.
            yield return null;
            if (failure is not null)
                throw new InvalidOperationException(failure);
        }
        async Task<string> Wait(string? failure)
        {
            try { await new SceneObject("host").Add<Host>().StartRoutine(Steps(failure)); }
            catch (InvalidOperationException e) { return e.Message; }
            return "done";
        }
        Assert.Equal("done", world.Complete(Wait(null)));
        Assert.Equal("no bridge", world.Complete(Wait("no bridge")));
    }
}
