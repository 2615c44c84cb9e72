/*
 * Checks values made on demand by Global, KXLazy and KXLazyA, calls through method executors, and
 * the GlobalF demonstration. A factory given to Global runs at the next read and its value is kept
 * per set of type arguments, until another Set or a play-mode event discards it. Tests on this
 * static state use FreshBase.Run or type arguments of their own.
 */
namespace Base.Tests.Services;

public sealed class GlobalTests
{
    private sealed class Left;
    private sealed class Right;

    [Fact]
    public void A_global_is_made_at_its_first_read_and_again_after_each_set() => FreshBase.Run(static () =>
    {
        Assert.Null(Global<string>.I);
        var made = 0;
        Global<string>.Set(() => $"a{++made}", false, false);
        // A factory that ran at each read would give "a2" the second time.
        Assert.Equal(("a1", "a1"), (Global<string>.I, Global<string>.I));
        Global<string>.Set(() => "b", false, false);
        Assert.Equal("b", Global<string>.I);
        Global<Left, string>.Set(() => "left", false, false);
        Assert.Equal(("left", null), (Global<Left, string>.I, Global<Right, string>.I));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_session_of_play_gets_its_own(bool afterBooted)
    {
        var made = 0;
        Action begin = afterBooted
            ? ApplicationEventHub.InvokeWhenPlayModeBooted
            : ApplicationEventHub.InvokeWhenStartPlay;
        // T only keeps the static state of the two cases apart, as they run without FreshBase.Run.
        // A resetting factory refuses a later Set, as the last assertion shows, so the cases must
        // not share a tag.
        void Check<T>()
        {
            Global<T, string>.Set(() => $"{++made}", true, afterBooted);
            Assert.Equal("1", Global<T, string>.I);
            ApplicationEventHub.InvokeWhenExitEditMode();
            Assert.Null(Global<T, string>.I);
            begin();
            Assert.Equal("2", Global<T, string>.I);
            Assert.Throws<AppCodeBugException>(() => Global<T, string>.Set(() => "", false, false));
        }
        if (afterBooted)
            Check<Left>();
        else
            Check<Right>();
    }

    [Fact]
    public void A_lazy_value_that_fails_stays_null()
    {
        var calls = 0;
        var lazy = new KXLazy<string, string>("x", one => ++calls > 0 ? throw new TimeoutException() : one);
        // The tuple is evaluated from left to right, so calls is read after both values: the
        // failure yields null and is not retried.
        Assert.Equal((null, null, 1), (lazy.Value, lazy.Value, calls));
        Assert.Equal("made", new KXLazy<string>(() => "made").Value);
    }

    [Fact]
    public void A_factory_can_be_replaced_until_it_was_used()
    {
        var lazy = new KXLazyA<string> { Factory = () => "a" };
        lazy.Factory = () => "b";
        Assert.Equal("b", lazy.I);
        Assert.Throws<Exception>(() => lazy.Factory = null);
    }

    [Fact]
    public async Task Methods_are_called_through_executors()
    {
        var add = typeof(List<int>).GetMethod("Add")!;
        var list = new List<int>();
        IObjectMethodExecutorFactory factory = ObjectMethodExecutorFactoryImpl.Instance;
        Assert.Null(factory.Create(add, typeof(List<int>)).Execute(list, [3]));
        Assert.Equal([3], list);
        // Later is static, hence the null target. Execute hands back the task itself, unawaited.
        var later = factory.Create(((Func<int, Task<int>>)Later).Method, typeof(GlobalTests)).Execute(null, [4]);
        Assert.Equal(4, await (Task<int>)later!);
    }

    [Fact]
    public void The_demonstration_runs_once() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        GlobalF.Demo();
        Assert.Throws<Exception>(GlobalF.Demo);
        // The line may arrive after Demo has returned, so the test polls for up to a minute.
        Assert.True(SpinWait.SpinUntil(() => host.Lines.Contains("info 新创建字符串 [ 陶渊明 ]"), 60_000));
    });

    private static async Task<int> Later(int number)
    {
        await Task.Yield();
        return number;
    }
}
