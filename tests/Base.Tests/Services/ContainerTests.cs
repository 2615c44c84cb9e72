/*
 * Checks how services are registered in a container and resolved from it, how beans publish
 * themselves, and how settings are layered. Most container tests call Install, which puts a
 * FakeHost in place and binds the static Container, and then read through Container, The, Now or
 * TheEx, which differ in what they keep. The tests that work on a container of their own need no
 * static one. The settings tests bind a Provider to a Solo slot and read it through
 * AppConfigLoader. FreshBase.Run wraps the tests that use the static container or slots.
 */
namespace Base.Tests.Services;

public sealed class ContainerTests
{
    private interface IRoom
    {
        string Name { get; }
    }

    private interface IBound : ISolo;
    private interface IMissing;

    private sealed class Room(string name) : IRoom, IBound
    {
        public Room() : this("new") { }
        public string Name => name;
    }

    /// <summary>
    /// Call this once per FreshBase.Run, because a second ColdBind throws. Keep the returned host
    /// if the test has to read the logged lines.
    /// </summary>
    private static FakeHost Install(params string[] options)
    {
        var host = FakeHost.Use(options);
        ContainerImpl.ColdBind();
        return host;
    }

    [Fact]
    public void Services_are_found_by_type_and_name_and_the_latest_counts() => FreshBase.Run(static () =>
    {
        Install();
        // Unnamed and "PK" registrations alternate, so "c" must replace "a" and "d" must replace
        // "b". Each step is read back through the generic and the Type overload, hence two equal
        // names.
        foreach (var (name, room) in new[] { (null, "a"), ("PK", "b"), (null, "c"), ("PK", "d") })
        {
            Container.Register<IRoom>(name, _ => new Room(room), ReuseScope.Container, null);
            Assert.Equal([room, room], name is null
                ? [Container.Resolve<IRoom>()!.Name, ((IRoom)Container.Resolve(typeof(IRoom))!).Name]
                : [Container.Resolve<IRoom>(name)!.Name, ((IRoom)Container.Resolve(typeof(IRoom), name)!).Name]);
        }
        Container.RegisterG(typeof(IRoom), () => new Room("e"));
        Assert.Equal("e", Container.Resolve<IRoom>()!.Name);
        // Two reads give one object, so the result of this factory is kept.
        Assert.Same(Container.Resolve<IRoom>(), Container.Resolve<IRoom>());
        // A new container does not fall back on the static one, where IRoom is registered.
        Assert.Null(Container.NewEmptyContainer("own")!.TryResolve<IRoom>());
    });

    [Fact]
    public void A_service_in_a_slot_comes_first() => FreshBase.Run(static () =>
    {
        Install();
        Container.Register<IRoom>(() => new Room("container"));
        // This read has to precede the slot binding. The keeps its first find and still says
        // "container" at the end, while Container and Now look again and find "slot".
        Assert.Equal("container", The<IRoom>.One.Name);
        Solo<IRoom>.Bind(new Room("slot"));
        Assert.Equal("slot", Container.Resolve<IRoom>()!.Name);
        Assert.True(Container.TryResolve<IRoom>(out var found) && found.Name == "slot");
        Assert.Equal(["container", "slot"], [The<IRoom>.One.Name, Now<IRoom>.One!.Name]);
    });

    [Fact]
    public void Threads_that_need_a_service_at_once_share_it()
    {
        var container = new ContainerImplInner("shared");
        container.Register<IRoom>(static _ =>
        {
            // The pause keeps the first creation running while the other threads arrive, so a
            // container without a guard would build several rooms.
            Thread.Sleep(50);
            return new Room();
        }, ReuseScope.Container, null);
        using var start = new Barrier(8);
        var found = new IRoom?[8];
        var threads = Enumerable.Range(0, found.Length).Select(i => new Thread(() =>
        {
            start.SignalAndWait();
            found[i] = container.Resolve<IRoom>();
        })).ToList();
        threads.ForEach(static one => one.Start());
        threads.ForEach(static one => one.Join());
        // Room does not override Equals, so Distinct compares references and leaves one element
        // only if the threads got the same result.
        Assert.Single(found.Distinct());
    }

    [Fact]
    public void Each_resolve_makes_one_if_asked_to() => FreshBase.Run(static () =>
    {
        Install();
        List<(IContainer, IRoom)> made = [];
        // With ReuseScope.None the factory runs for each resolve, and the callback receives the
        // container together with the new object. Two reads through Now therefore leave exactly
        // two entries, in order.
        Container.Register<IRoom>(_ => new Room(), ReuseScope.None, (container, one) => made.Add((container, one)));
        var (first, second) = (Now<IRoom>.One!, Now<IRoom>.One!);
        Assert.NotSame(first, second);
        Assert.Equal([(Container.I!, first), (Container.I!, second)], made);
    });

    [Fact]
    public void What_is_missing_or_fails_is_null_or_an_exception() => FreshBase.Run(static () =>
    {
        var host = Install();
        Container.Register<IRoom>(() => throw new TimeoutException("busy"));
        Assert.Null(Container.TryResolve<IRoom>(true));
        Assert.Null(Container.TryResolveNamed<IMissing>("x", true));
        Assert.Null(Container.Resolve<IMissing>());
        Assert.Null(Now<IMissing>.One);
        // Only the two calls that passed true have logged a line; Resolve and Now returned null
        // silently.
        Assert.Equal(["warn 没有注册 IRoom: busy", "warn 没有注册 IMissing#x"], host.Lines);

        // From here on failures are thrown. The factory's own TimeoutException arrives unwrapped
        // and a missing service gives KeyNotFoundException, whereas Now wraps the latter in a
        // plain Exception. Assert.Throws wants the exact type, so these differences are really
        // checked.
        Container.HideResolveException = false;
        Assert.Throws<TimeoutException>(Container.Resolve<IRoom>);
        Assert.Equal("", Container.SimpleExMsg(Assert.Throws<KeyNotFoundException>(Container.Resolve<IMissing>)));
        Assert.IsType<KeyNotFoundException>(Assert.Throws<Exception>(() => Now<IMissing>.One).InnerException);
        Assert.Throws<Exception>(() => The<IMissing>.One);
        Assert.Throws<Exception>(ContainerImpl.ColdBind);
    });

    [Fact]
    public void Without_a_container_there_is_one_warning() => FreshBase.Run(static () =>
    {
        // Using the host without ColdBind leaves the container unbound. The two reads yield null,
        // the registration passes without an exception, and the three together log one warning.
        var host = FakeHost.Use();
        Assert.Null(Container.TryResolve<IRoom>());
        Assert.Null(The<IRoom>.May);
        Container.Register<Room, IRoom>();
        Assert.Single(host.Lines, one => one.StartsWithG("warn Container没有被初始化"));
        ContainerImpl.ColdBind();
        Container.Register<IRoom>(() => new Room());
        // The empty read through The before the binding was not remembered.
        Assert.True(The<IRoom>.Exists);
    });

    [Fact]
    public void Registrations_are_written_down_on_request() => FreshBase.Run(static () =>
    {
        var host = Install("Dump_ContainerInfo");
        List<string> heard = [];
        ContainerDebug.DebugOutputAction = heard.Add;
        Container.Register<Room, IBound>();
        Container.Register<IBound>("x", _ => new Room(), ReuseScope.None, null);
        Container.Register<IBound>(() => new Room());
        ContanierDumper.Do();
        // Three registrations give two lines, because the first and the third share the unnamed
        // key. The debug action still hears three messages.
        Assert.Equal(["IBound.Container", "IBound None x"], File.ReadAllLines(PlatformAware.InTemp("Container.txt")));
        Assert.Equal(3, heard.Count);
        Assert.Contains(host.Lines, one => one.EndsWithG("Room可以不注册"));
    });

    [Fact]
    public void A_session_of_play_looks_a_service_up_once() => FreshBase.Run(static () =>
    {
        Install();
        // ReuseScope.None makes a new room at each lookup, so Assert.Same below can hold only if
        // TheEx keeps the first one.
        Container.Register<IRoom>(_ => new Room(), ReuseScope.None, null);
        var first = TheEx<IRoom>.I;
        Assert.NotNull(first);
        Assert.Same(first, TheEx<IRoom>.I);
        // Leaving edit mode drops the kept room, and the read stays null until play mode has
        // booted. Only then is a new room fetched.
        ApplicationEventHub.InvokeWhenExitEditMode();
        Assert.Null(TheEx<IRoom>.I);
        ApplicationEventHub.InvokeWhenPlayModeBooted();
        Assert.NotSame(first, TheEx<IRoom>.I!);
    });

    private sealed class House(IRoom room)
    {
        public IRoom Hall => room;
        public IBound? Garden { get; set; }
    }

    [Fact]
    public void A_container_of_ones_own_can_wire_objects()
    {
        // House is registered before the IRoom that its constructor needs. This works because the
        // argument is looked up at Resolve, not at registration.
        var container = ContainerImpl.CreateContainer("own")
            .RegisterAutoWired<House>(ReuseScope.None, null)
            .Register<IRoom>(_ => new Room("hall"), ReuseScope.Container, null)
            .Register<IBound>(_ => new Room(), ReuseScope.Container, null);
        var house = container.Resolve<House>()!;
        // Hall comes from the constructor, while Garden is a settable property that must be filled
        // once AutoWire has run. IBound is kept per container, so the later Resolve can be
        // compared by reference.
        container.AutoWire(house);
        Assert.Equal("hall", house.Hall.Name);
        Assert.Same(container.Resolve<IBound>(), house.Garden);
    }

    [Fact]
    public void A_service_that_needs_itself_fails()
    {
        var container = ContainerImpl.CreateContainer("own");
        // The factory asks its container for the very service it is making, which must end in an
        // exception instead of endless recursion.
        container.Register(one => one.Resolve<Room>(), ReuseScope.Container, null);
        Assert.Contains("需要服务自己", Assert.Throws<Exception>(container.Resolve<Room>).Message);
    }

    private interface IAware : IContainerAware;
    private interface IPlain;

    /// <summary>
    /// With these attributes Shy is found as IAware, which extends IContainerAware, and as its own
    /// class, but not as IPlain. Open has no attributes and is found as IPlain.
    /// </summary>
    [KXRegisterOnlyContainerAware, KXRegisterClass]
    private sealed class Shy : IOCBeanComplex<Shy>, IAware, IPlain;

    private sealed class Open : IOCBeanComplex<Open>, IPlain;
    private sealed class Simple : IOCBeanSimple<Simple, IMissing>, IMissing;

    [Fact]
    public void Beans_publish_themselves() => FreshBase.Run(static () =>
    {
        Install();
        Shy.Register();
        Assert.Same(Shy.Instance, Container.Resolve<IAware>());
        Assert.Same(Shy.Instance, Container.I!.Resolve<Shy>());
        // Must stay ahead of Open.Register, which publishes an IPlain.
        Assert.Null(Container.Resolve<IPlain>());
        Open.Register();
        Assert.Same(Open.Instance, Container.Resolve<IPlain>());
        Simple.Register();
        Assert.Same(Simple.Instance, The<IMissing>.One);
    });
}

public sealed class AppConfigTests
{
    /// <summary>
    /// Implements both provider interfaces, so a test can bind it to either slot. The dictionary
    /// compares keys exactly, so ignoring case is the work of AppConfigLoader.
    /// </summary>
    private sealed class Provider(Dictionary<string, string> values) : IAppConfigProvider, IDefaultAppConfigProvider
    {
        public string? Get(string key) => values.GetValueOrDefault(key);
        public string[] Keys => [.. values.Keys];
    }

    [Fact]
    public void Settings_are_overridden_and_redirected_in_any_case() => FreshBase.Run(static () =>
    {
        Solo<IAppConfigProvider>.Bind(new Provider(new() { ["link.window"] = "64", ["b"] = " True ", ["c"] = "x" }));
        Assert.Equal(64, AppConfigLoader.SafeLoadAppConfig("Link.Window", 32));
        AppConfigLoader.Override(new Dictionary<string, string> { ["LINK.Window"] = "256", ["Empty"] = "" });
        Assert.Equal(256, AppConfigLoader.LoadAppConfigInt("Link.window"));
        // An empty override counts as present here, so "default" is not used, yet LoadAppConfig
        // below treats the same value as missing and throws.
        Assert.Equal("", AppConfigLoader.SafeLoadAppConfig("empty", "default"));
        Assert.True(AppConfigLoader.EmptyInAppConfig("empty"));
        Assert.Equal("没有配置 [Empty]", Assert.Throws<Exception>(() => AppConfigLoader.LoadAppConfig("Empty")).Message);
        Assert.Equal("x", AppConfigLoader.LoadAppConfigOrAlt("nothing", "C"));

        // Now "a" reads "b", whose " True " parses despite its spaces. "c" points to a key without
        // a value and gives null, although the provider itself holds "x" for it.
        AppConfigLoader.Redirect(new Dictionary<string, string> { ["A"] = "B", ["c"] = "nothing" });
        Assert.True(AppConfigLoader.SafeLoadAppConfig("a", false));
        Assert.Null(AppConfigLoader.LoadAppConfigIf("c"));
        // Names are listed in lower case, and "a" appears although it exists only as a redirect.
        Assert.Equal(["a", "b", "c", "empty", "link.window"], AppConfigLoader.GetAllConfigs().Keys);
        // "A" and "a" collide once case is ignored. The assertion after this one shows that the
        // failed call left the former redirects in force.
        Assert.Throws<ArgumentException>(() => AppConfigLoader.Redirect(new Dictionary<string, string> { ["A"] = "", ["a"] = "" }));
        Assert.True(AppConfigLoader.SafeLoadAppConfig("a", false));
    });

    [Fact]
    public void A_text_that_is_no_number_is_an_error_and_changes_nothing() => FreshBase.Run(static () =>
    {
        Solo<IDefaultAppConfigProvider>.Bind(new Provider(new() { ["size"] = "big" }));
        ushort size = 7;
        // A value that is present but unreadable throws, whereas a missing key only returns false.
        // Neither writes to size, which keeps its 7, while the out parameter becomes 0.
        Assert.Throws<FormatException>(() => { AppConfigLoader.SafeUpdateAppConfig("size", ref size); });
        Assert.False(AppConfigLoader.SafeUpdateAppConfig("nothing", ref size));
        Assert.False(AppConfigLoader.TryLoadAppConfigInt("nothing", out var number));
        Assert.Equal((7, 0), (size, number));
    });

    [Fact]
    public void A_provider_that_comes_late_is_found() => FreshBase.Run(static () =>
    {
        // The failed read is not remembered, so binding a provider afterwards is enough.
        Assert.Contains("没有绑定", Assert.Throws<Exception>(() => AppConfigLoader.LoadAppConfigIf("a")).Message);
        Solo<IAppConfigProvider>.Bind(new Provider(new() { ["a"] = "1" }));
        Assert.Equal("1", AppConfigLoader.LoadAppConfigIf("a"));
    });
}
