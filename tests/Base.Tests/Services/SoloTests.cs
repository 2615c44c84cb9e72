namespace Base.Tests.Services;

public sealed class SoloTests
{
    private interface IThing;
    private interface IOther;
    private sealed class Thing : IThing, IOther;

    [Fact]
    public void The_first_bind_holds() => FreshBase.Run(static () =>
    {
        var first = new Thing();
        Assert.Same(first, Solo<IThing>.Bind(first));
        // Binding the same object again is accepted. A different object, or a class that would
        // have to make one, is refused once the slot is filled.
        Solo<IThing>.Bind(first);
        var error = Assert.Throws<Exception>(() => Solo<IThing>.Bind(new Thing()));
        Assert.Contains("重复Bind", error.Message);
        Assert.Throws<Exception>(() => Solo<IThing>.Bind<Thing>());
        Assert.Same(first, Solo<IThing>.One);
    });

    [Fact]
    public void A_bind_after_an_empty_read_is_seen() => FreshBase.Run(static () =>
    {
        // An empty read must not be kept as the answer, or the bindings below would go unseen.
        Assert.Null(Solo<IThing>.One);
        Assert.True(Solo<IThing>.NotExists);
        Solo<IThing>.Bind<Thing>();
        Solo<IThing>.Bind<Thing>();
        // Binding a class creates nothing: the slot is Cold until One makes the object and turns
        // it Hot. Binding the same class twice before that is allowed.
        Assert.True(SoloStatus<IThing>.Cold);
        Assert.IsType<Thing>(Solo<IThing>.One);
        Assert.True(SoloStatus<IThing>.Hot);

        Assert.Null(Solo<IOther>.One);
        Assert.NotNull(Solo<IOther>.Bind(new Thing()));
        Assert.True(Solo<IOther>.Exists);
    });

    [Fact]
    public void A_factory_can_be_replaced_and_can_fail_before_it_delivers() => FreshBase.Run(static () =>
    {
        var calls = 0;
        // This factory is replaced before a read and must not run. Its exception type differs from
        // the next one's, so Assert.Throws would notice.
        Solo<IThing>.Bind(() => throw new InvalidOperationException(), null);
        Solo<IThing>.Bind(() => ++calls == 1 ? throw new TimeoutException() : new Thing(), null);
        Assert.Throws<TimeoutException>(() => Solo<IThing>.One);
        // The failed first call left the factory in place, so this read calls it again and keeps
        // the result. The later reads, including the one by runtime type, leave the count at 2.
        Assert.NotNull(Solo<IThing>.One);
        Assert.Same(Solo<IThing>.One, SoloNoGeneric.Get(typeof(IThing)));
        Assert.Equal(2, calls);
    });

    /// <summary>
    /// Marked with ISoloAutoCreate, so its slot makes it without a Bind, even though the
    /// constructor is private.
    /// </summary>
    private sealed class Auto : ISoloAutoCreate
    {
        private Auto() { }
    }

    [Fact]
    public void A_class_that_asks_for_it_is_made_by_its_slot() => FreshBase.Run(static () =>
    {
        Assert.True(Solo<Auto>.Exists);
        Assert.Same(Solo<Auto>.One, Solo<Auto>.I);
    });

    [Fact]
    public void A_missing_service_is_named_as_in_source() => FreshBase.Run(static () =>
    {
        // The placeholder receives the type as written in C#, so the nullable argument appears as
        // int? and not as its runtime name.
        var error = Assert.Throws<Exception>(() => Solo<List<int?>>.CheckAndThrow("没有{0}"));
        Assert.Equal("没有List<int?>", error.Message);
    });

    [Fact]
    public void Bindings_are_written_down_on_request() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Dump_SoloList", "Log_SoloBind_Info");
        Solo<IThing>.Bind<Thing>();
        // A bare factory does not tell which class it will make, so the dump shows NA for it,
        // while the slot bound to a class shows Thing.
        Solo<IOther>.Bind(() => new Thing(), null);
        SoloDumper.Do();
        Assert.Equal("IOther\r\n\tNA\nIThing\r\n\tThing\n", File.ReadAllText(PlatformAware.InTemp("Solos.txt")).Replace(Environment.NewLine, "\n"));
        Assert.Contains("info Binded#00: [IThing] @Factory[Thing]", host.Lines);
    });
}

public sealed class SingletonTests
{
    private interface IClock;
    /// <summary>
    /// Found through its class as Clock.Instance and through the slots of both Clock and IClock.
    /// </summary>
    private sealed class Clock : SingletonI<Clock, IClock>, IClock;
    private sealed class Plain : KXSingleton<Plain>;

    [Fact]
    public void One_instance_fills_its_own_slot_and_that_of_its_interface() => FreshBase.Run(static () =>
    {
        // The repeated binding is harmless because it names the same class and nothing has been
        // created yet.
        Solo<IClock, Clock>.Bind();
        Solo<IClock, Clock>.Bind();
        Assert.Null(Solo<Clock>.One);
        Assert.Same(Solo<IClock>.One, Clock.Instance);
        Assert.Same(Solo<IClock>.One, Solo<Clock>.One);
    });

    [Fact]
    public void Nobody_else_makes_one() => FreshBase.Run(static () =>
    {
        var error = Assert.Throws<Exception>(() => new Plain());
        Assert.Contains("KXSingleton<", error.Message);
        // The slot delivers an instance although the test binds nothing and the direct
        // construction before it failed. Further constructions keep failing afterwards.
        Assert.NotNull(Solo<Plain>.One);
        Assert.Throws<Exception>(() => new Plain());
        Assert.Throws<Exception>(() => new Clock());
    });

    private sealed class Narcissus : KXSingleton<Narcissus>
    {
        /// <summary>
        /// Reading Instance here re-enters the creation on the same thread. It has to be detected,
        /// because waiting for the creation to finish would never end.
        /// </summary>
        public readonly object Self = Instance;
    }

    [Fact]
    public void A_constructor_that_asks_for_the_instance_fails_instead_of_hanging() =>
        Assert.Contains("引用了自己", Assert.Throws<Exception>(() => Narcissus.Instance).Message);

    private sealed class Slow : KXSingleton<Slow>
    {
        public Slow() => Thread.Sleep(5);
    }

    [Fact]
    public void The_slot_and_the_class_can_be_asked_at_once()
    {
        // Ten rounds raise the chance of hitting an unlucky interleaving, and each needs its own
        // FreshBase.Run because Slow can be created only once per run.
        for (var round = 0; round < 10; round++)
            FreshBase.Run(static () =>
            {
                Solo<Slow>.BindSingleton<Slow>();
                using var gate = new Barrier(2);
                Slow? one = null, other = null;
                // The barrier releases both threads together, one entering through the slot and
                // the other through the class. Join makes their writes to the locals visible to
                // the checks.
                var a = new Thread(() => { gate.SignalAndWait(); one = Solo<Slow>.One; });
                var b = new Thread(() => { gate.SignalAndWait(); other = Slow.Instance; });
                a.Start();
                b.Start();
                Assert.True(a.Join(10_000) && b.Join(10_000), "hangs");
                Assert.NotNull(one);
                Assert.Same(one, other);
            });
    }

    private sealed class Session : KXSingletonAutoResetWhenPlay<Session>;

    [Fact]
    public void Each_session_of_play_has_its_own() => FreshBase.Run(static () =>
    {
        var first = Session.Instance;
        Assert.Same(first, Session.I);
        // Starting play discards the instance, and the second start shows that this happens each
        // time, not just once.
        ApplicationEventHub.InvokeWhenStartPlay();
        var second = Session.Instance;
        Assert.NotSame(first, second);
        ApplicationEventHub.InvokeWhenStartPlay();
        Assert.NotSame(second, Session.Instance);
    });

    [Fact]
    public void A_watcher_lets_one_through()
    {
        var passed = 0;
        Parallel.For(0, 8, _ =>
        {
            // Seven of the eight constructions are expected to throw, so the exception is
            // swallowed here and only passes are counted, with Interlocked because the bodies run
            // in parallel.
            try
            {
                new SingletonWatcher<SingletonTests>();
                Interlocked.Increment(ref passed);
            }
            catch (Exception e) when (e.Message.Contains("只能创建一次")) { }
        });
        Assert.Equal(1, passed);
        _ = new SingletonWatcher<Plain>();
    }
}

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
        Assert.Equal(("a1", "a1"), (Global<string>.I, Global<string>.I));
        Global<string>.Set(() => "b", false, false);
        Assert.Equal("b", Global<string>.I);
        // The first type argument is only a tag: Left and Right have separate values even though
        // both hold a string.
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
        void Check<T>()
        {
            // The first flag asks for a reset with each session, and the second chooses which
            // event starts it. The counter gives "1" before the reset and "2" after it, with null
            // in between.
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
        // The condition is true at each call, so the factory always throws; the other branch
        // merely gives the lambda its result type.
        var lazy = new KXLazy<string, string>("x", one => ++calls > 0 ? throw new TimeoutException() : one);
        Assert.Equal((null, null, 1), (lazy.Value, lazy.Value, calls));
        Assert.Equal("made", new KXLazy<string>(() => "made").Value);
    }

    [Fact]
    public void A_factory_can_be_replaced_until_it_was_used()
    {
        var lazy = new KXLazyA<string> { Factory = () => "a" };
        // Replacing is allowed while nothing has been read. After the read of I, even setting null
        // throws.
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
        // Add returns void, which the executor reports as null, so its effect is checked on the
        // list.
        Assert.Null(factory.Create(add, typeof(List<int>)).Execute(list, [3]));
        Assert.Equal([3], list);
        var later = factory.Create(((Func<int, Task<int>>)Later).Method, typeof(GlobalTests)).Execute(null, [4]);
        Assert.Equal(4, await (Task<int>)later!);
    }

    [Fact]
    public void The_demonstration_runs_once() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        GlobalF.Demo();
        Assert.Throws<Exception>(GlobalF.Demo);
        Assert.True(SpinWait.SpinUntil(() => host.Lines.Contains("info 新创建字符串 [ 陶渊明 ]"), 60_000));
    });

    private static async Task<int> Later(int number)
    {
        await Task.Yield();
        return number;
    }
}
