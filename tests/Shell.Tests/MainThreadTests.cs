/*
 * Sends work to the main thread through the dispatcher, UITask and UTask, and checks where, when
 * and in what order it runs. The constructor starts the two task helpers once the game exists, and
 * queued work waits until a test steps the game or has its world complete a task. Start turns a
 * name from Ways into a call, and the work adds to the shared list ran, which the tests compare
 * with what they expect.
 */
namespace Shell.Tests;

/// <summary>Each way back to the main thread, taken there and from elsewhere.</summary>
public sealed class MainThreadTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly List<string> ran = [];
    private readonly IMainThreadDispatcher dispatcher = MainThreadPosterByFrameTask.Instance;

    public MainThreadTests()
    {
        UITask.Init();
        UTaskScheduler.ColdBind();
    }

    public void Dispose() => game.Dispose();

    public static TheoryData<string, bool> Ways => new()
    {
        // The way, and whether it runs at once when called on the main thread.
        { "Post", false },
        { "PostAsync", false },
        { "LateExec", false },
        { "UITask of an action", false },
        { "UITask of a task", true },
        { "UTask", false },
        { "Switch", true },
    };

    [Theory, MemberData(nameof(Ways))]
    public void Work_runs_on_the_main_thread_in_its_order(string way, bool atOnce)
    {
        // This call comes from the test's own thread, which TestGame made the main thread. "Post"
        // leaves ran empty until a frame is stepped, while "Switch" has added "here" before Start
        // returns.
        Start(way, "here");
        Assert.Equal(atOnce ? ["here"] : [], ran);
        var other = new Thread(() => Start(way, "elsewhere"));
        other.Start();
        // Join makes sure that the second call has been handed over before ran is read. Not even
        // the ways that run at once may run there, so "elsewhere" must be missing until the steps
        // below.
        other.Join();
        Assert.DoesNotContain("elsewhere", ran);
        // UTask takes one piece of work a frame, so its two pieces need at least two of these
        // three frames.
        game.Step(3);
        Assert.Equal(["here", "elsewhere"], ran);
    }

    [Fact]
    public void Many_tasks_take_a_frame_each()
    {
        game.Step();
        for (var i = 0; i < 3; i++)
            UTask.RunAsync(state => ran.Add((string)state!), $"{i}");
        for (var i = 1; i <= 3; i++)
        {
            game.Step();
            Assert.Equal(i, ran.Count);
        }
        Assert.Equal(["0", "1", "2"], ran);
    }

    [Fact]
    public void A_failure_reaches_who_waits_for_it()
    {
        // Task.Run calls PostAsync from a pool thread and unwraps the task it returns, so failing
        // ends with the exception of the posted work.
        var failing = Task.Run(() => dispatcher.PostAsync(() => throw new TimeoutException()));
        Assert.Throws<TimeoutException>(() => game.World.Complete(failing));
        // Nobody waits for this one: the frame goes on.
        dispatcher.Post(() => throw new TimeoutException());
        dispatcher.Post(ran.Add, "after it");
        game.Step();
        Assert.Equal(["after it"], ran);
    }

    [Fact]
    public void A_cancelled_switch_ends_its_caller()
    {
        var cancelled = Task.Run(async () =>
        {
            // The token is cancelled before the switch begins, so the await throws and the line
            // after it is never reached.
            await dispatcher.SwitchToMainThread(new(canceled: true));
            ran.Add("went on");
        });
        Assert.ThrowsAny<OperationCanceledException>(() => game.World.Complete(cancelled));
        Assert.Empty(ran);
    }

    [Fact]
    public void A_routine_is_a_task_that_fails_with_it()
    {
        var done = AsyncHelperByFrameTask.Instance.FromCoroutine(Steps());
        Assert.False(done.IsCompleted);
        Assert.Throws<TimeoutException>(() => game.World.Complete(done));
        Assert.Equal(["first", "second"], ran);

        System.Collections.IEnumerator Steps()
        {
            ran.Add("first");
            // The wait puts the exception into a later frame, so it can only arrive through the
            // task and not through the call of FromCoroutine.
            yield return Wait.For(0.1f);
            ran.Add("second");
            throw new TimeoutException();
        }
    }

    private void Start(string way, string name)
    {
        void Note()
        {
            // If this fails, the name isn't added either, so the test notices it in ran even where
            // the exception is only logged.
            Assert.True(PlatformAware.IsInMainThread);
            ran.Add(name);
        }

        switch (way)
        {
            case "Post": dispatcher.Post(Note); break;
            case "PostAsync": dispatcher.PostAsync(Note).NoOp(); break;
            case "LateExec": dispatcher.LateExec(0, Note); break;
            case "UITask of an action": UITask.RunAndLogError(Note); break;
            case "UITask of a task":
                UITask.RunAndLogError(() =>
                {
                    Note();
                    return Task.CompletedTask;
                });
                break;
            case "UTask": UTask.RunAsync(Note).CatchAndLog(); break;
            case "Switch": Switch().CatchAndLog(); break;
        }

        async Task Switch()
        {
            await dispatcher.SwitchToMainThread(CancellationToken.None);
            Note();
        }
    }
}
