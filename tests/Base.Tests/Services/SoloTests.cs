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
        Solo<IThing>.Bind(first);
        var error = Assert.Throws<Exception>(() => Solo<IThing>.Bind(new Thing()));
        Assert.Contains("重复Bind", error.Message);
        Assert.Throws<Exception>(() => Solo<IThing>.Bind<Thing>());
        Assert.Same(first, Solo<IThing>.One);
    });

    [Fact]
    public void A_bind_after_an_empty_read_is_seen() => FreshBase.Run(static () =>
    {
        Assert.Null(Solo<IThing>.One);
        Assert.True(Solo<IThing>.NotExists);
        Solo<IThing>.Bind<Thing>();
        Solo<IThing>.Bind<Thing>();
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
        Solo<IThing>.Bind(() => throw new InvalidOperationException(), null);
        Solo<IThing>.Bind(() => ++calls == 1 ? throw new TimeoutException() : new Thing(), null);
        Assert.Throws<TimeoutException>(() => Solo<IThing>.One);
        Assert.NotNull(Solo<IThing>.One);
        Assert.Same(Solo<IThing>.One, SoloNoGeneric.Get(typeof(IThing)));
        Assert.Equal(2, calls);
    });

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
        var error = Assert.Throws<Exception>(() => Solo<List<int?>>.CheckAndThrow("没有{0}"));
        Assert.Equal("没有List<int?>", error.Message);
    });

    [Fact]
    public void Bindings_are_written_down_on_request() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Dump_SoloList", "Log_SoloBind_Info");
        Solo<IThing>.Bind<Thing>();
        Solo<IOther>.Bind(() => new Thing(), null);
        SoloDumper.Do();
        Assert.Equal("IOther\r\n\tNA\nIThing\r\n\tThing\n", File.ReadAllText(PlatformAware.InTemp("Solos.txt")).Replace(Environment.NewLine, "\n"));
        Assert.Contains("info Binded#00: [IThing] @Factory[Thing]", host.Lines);
    });
}
