/*
 * Checks what a game reports while it lives: pauses, the cost and allocations of a frame, the
 * memory of the device and the progress of a boot. Tests that depend on KXSharedMB ask for its
 * Instance before they step or pause the game, so that it exists by then.
 */
namespace Shell.Tests;

public sealed class LifeTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_pause_is_told_once_however_the_system_reports_it()
    {
        var told = new List<string>();
        var shared = KXSharedMB.Instance;
        ApplicationEventHub.OnPaused += () => told.Add("paused");
        ApplicationEventHub.onResumed += seconds => told.Add(seconds >= 0 ? "resumed" : "?");
        ApplicationEventHub.OnPausedEx += paused => told.Add($"{paused}");
        // The fixed seed gives the same mix of pause and focus reports on each run, so a failure
        // can be repeated.
        var random = new Random(5);
        var expected = new List<string>();
        for (var i = 0; i < 200; i++)
        {
            var app = game.World.App;
            if (random.Next(2) == 0)
                app.SetPause(random.Next(2) == 0);
            else
                app.SetFocus(random.Next(2) == 0);
            // Both kinds of reports mean the same here: the last one that changed something counts.
            if (told.Count > expected.Count)
                expected.AddRange(shared.AppPaused ? ["paused", "True"] : ["resumed", "False"]);
            // A report that changes nothing must add nothing. One that does must add exactly a
            // pair, the plain event first and OnPausedEx after it, in line with AppPaused.
            Assert.Equal(expected, told);
        }
        Assert.True(told.Count > 20);
        // Odd places hold what OnPausedEx told. The first change is a pause, so places 1, 5 and 9
        // are True and 3, 7 and 11 are False.
        for (var i = 1; i < told.Count; i += 2)
            Assert.Equal(i % 4 == 1 ? "True" : "False", told[i]);
    }

    [Fact]
    public void A_frame_tells_what_it_cost()
    {
        _ = KXSharedMB.Instance;
        var frames = 0;
        KXFrameCostBoardConfig.Enabled = true;
        KXFrameCostBoard.OnFrameEnd += Count;
        game.Step(3);
        // Event and switch are static and would otherwise go on into later tests.
        KXFrameCostBoard.OnFrameEnd -= Count;
        KXFrameCostBoardConfig.Enabled = false;
        Assert.Equal(3, frames);

        void Count(float pre, float routines, float render)
        {
            Assert.True(pre >= 0 && render >= 0);
            frames++;
        }
    }

    [Fact]
    public void A_frame_without_work_allocates_nothing()
    {
        _ = KXSharedMB.Instance;
        // Both objects are made beforehand, so that what their creation allocates isn't counted as
        // part of the frame.
        _ = UTaskScheduler.UTaskSchedulerMB.Instance;
        Assert.Equal(0, Allocation.Of(() => game.Step(1)));
    }

    [Fact]
    public void The_device_tells_its_memory()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var memory = LinuxMemUtils.Instance.GetUsedMemComplex();
        Assert.True(memory.Success, memory.Msg);
        Assert.InRange(memory.PrivateDirty, 1e6f, 1e11f);
        Assert.InRange(memory.FreeSys, 1e6f, 1e13f);
    }

    [Fact]
    public void The_next_boot_knows_how_far_each_step_was()
    {
        var history = BootHistory.Instance;
        // A step without history gives -1, and asking for it also notes when it was reached.
        Assert.Equal(-1, history["tables"]);
        // The pause puts "tables" measurably before "scene". Finish stores each step as a share of
        // the whole time, so the last is 1 and an earlier one must be below it.
        Thread.Sleep(2);
        history.Finish("scene");
        var kept = File.ReadAllText(KXAppEngine.InTemp("BootHistory.json")).FromJsonU<Dictionary<string, float>>()!;
        Assert.Equal(1, kept["scene"]);
        Assert.InRange(kept["tables"], 0, 0.9999f);
    }
}
