/*
 * Checks the time budget of a frame, how bundled routines spread their steps over frames, and how
 * long a label stays on the screen. Tests run frames with game.Step, while HandClock moves only
 * when a test advances it, so measured times don't depend on the speed of the machine.
 */
using System.Collections;

namespace Shell.Tests;

/// <summary>Work that is spread over frames, with a clock that moves by hand.</summary>
public sealed class FrameTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly HandClock clock = new();

    public FrameTests() => game.World.Time.Clock = clock;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The budget is 1 / rate held between 0.03 and 0.06 seconds: 20 gives 0.05, 60 would give
    /// 0.017 and is raised, 10 would give 0.1 and is cut. A rate of -1 gets the least.
    /// </summary>
    [Theory]
    [InlineData(-1, 0.03f)]
    [InlineData(60, 0.03f)]
    [InlineData(20, 0.05f)]
    [InlineData(10, 0.06f)]
    public void A_frame_has_its_budget(int rate, float seconds) => Assert.Equal(seconds, KXUtilsEx.FrameDuration(rate));

    [Fact]
    public void A_frames_clock_begins_with_the_first_question()
    {
        game.Step();
        Assert.Equal(0, KXUtilsEx.TriggerNewFrame());
        clock.Advance(20);
        Assert.Equal(0.02f, KXUtilsEx.TriggerNewFrame(), 1e-4f);
        // 20 ms and the least that drawing takes leave time, 26 ms don't.
        Assert.False(KXUtilsEx.IsOverOneFrame);
        clock.Advance(6);
        Assert.True(KXUtilsEx.IsOverOneFrame);
        // The clock still stands at 26 ms, but a new frame counts from its own first question.
        game.Step();
        Assert.Equal(0, KXUtilsEx.TriggerNewFrame());
    }

    [Theory]
    [InlineData(KXCoroutineBundler.NoLimit, 1)]
    [InlineData(30, 3)]
    [InlineData(KXCoroutineBundler.FrameBudget, 4)]
    public void A_bundled_routine_takes_the_steps_that_fit(int budget, int frames)
    {
        var steps = new List<int>();
        game.Step();
        // The routine itself runs in the frame that is under way.
        KXActionMB.Instance.StartRoutine(KXCoroutineBundler.Do(Steps(), maxMS: budget));
        // The frame under way is the first one. At 10 ms a step, ten steps in 3 frames mean that a
        // budget of 30 lets some frame take a fourth step, while the frame's own budget needs 4
        // frames.
        var used = 1;
        for (; steps.Count < 10; used++)
            game.Step();
        Assert.Equal(frames, used);
        Assert.Equal(Enumerable.Range(0, 10), steps);

        IEnumerator Steps()
        {
            for (var i = 0; i < 10; i++)
            {
                // Starts the frame's clock before time moves; otherwise the 10 ms of a frame's
                // first step wouldn't count.
                KXUtilsEx.TriggerNewFrame();
                clock.Advance(10);
                steps.Add(i);
                // Null and 0 take turns because the bundler has to treat both as the plain end of
                // a step.
                yield return i % 2 == 0 ? null : 0;
            }
        }
    }

    [Fact]
    public void A_failing_inner_routine_ends_alone()
    {
        var told = new List<string>();
        var bundled = KXCoroutineBundler.Do(Outer(), onException: e => told.Add(e.Message), maxMS: KXCoroutineBundler.NoLimit);
        KXActionMB.Instance.StartRoutine(bundled);
        for (var i = 0; i < 1000 && told.Count < 4; i++)
        {
            game.Step();
            Thread.Sleep(1);
        }
        // The inner failure goes to onException and the outer routine carries on. The failure on
        // the pool appears only once, so it is kept in work.Exception and not reported through
        // onException as well.
        Assert.Equal(["inner", "outer goes on", "on the pool", "done"], told);

        IEnumerator Outer()
        {
            yield return Inner();
            told.Add("outer goes on");
            var work = KXVoidYieldInstruction.WrapInThreadPool("test", () => throw new TimeoutException("on the pool"));
            yield return work;
            told.Add(work.Exception!.Message);
            told.Add("done");
        }

        static IEnumerator Inner()
        {
            yield return null;
            throw new TimeoutException("inner");
        }
    }

    [Fact]
    public void A_label_shows_as_often_and_as_long_as_asked()
    {
        var label = (ScreenLabel)ScreenLabel.Instance;
        // Twice for two seconds, a second before each.
        label.Show("内存报警", Color.Red, 2, 1, 2, 1);
        var seen = "";
        for (var second = 0; second < 8; second++)
        {
            // Sixty steps make a second, so looking after thirty samples its middle, away from the
            // moments when the label changes.
            game.Step(30);
            seen += label.IsShowing ? '#' : '.';
            game.Step(30);
        }
        Assert.Equal(".##.##..", seen);

        // Without times the label stays until an empty text takes it away.
        label.Show("测试版", Color.Red);
        game.Step(1000);
        Assert.True(label.IsShowing);
        label.Show("", Color.Red);
        Assert.False(label.IsShowing);
    }

    private sealed class HandClock : TimeProvider
    {
        private long now;

        /// <summary>
        /// At 1000 ticks a second a timestamp is a number of milliseconds, which is what Advance
        /// adds.
        /// </summary>
        public override long TimestampFrequency => 1000;
        public override long GetTimestamp() => now;
        public void Advance(int milliseconds) => now += milliseconds;
    }
}
