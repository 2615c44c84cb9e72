namespace Rpc.Tests.Dispatch;

public class LookupTests
{
    private readonly TolvarContext context = new("lookups", link: false, cleanPluginMode: true, readyToServe: false);

    public LookupTests() => context.ScanType(typeof(RoomService));

    [Theory]
    [InlineData("Who", "System.String", "System.String", "Who")]
    [InlineData("RoomService.Count", "System.Int32", "System.Int32", "Count")]
    [InlineData("Wait", "System.Void", null, "Wait")]
    [InlineData("Twice", "System.String", "System.Int32", "Twice")]
    [InlineData("Both", "System.String", "System.String", "Both2")]
    [InlineData("Who", "System.Int32", "System.String", null)]
    [InlineData("Who", "System.String", null, null)]
    public void A_call_finds_the_method_that_gives_its_result_now_or_later(string method, string ret, string? arg, string? found)
    {
        var runner = context.FindRunnerWithRetSyncOrAsync(method, arg is null ? [ret] : [ret, arg], out var key);
        Assert.Equal(found, runner?.TheMethodInfo.Name);
        Assert.Equal(found is null ? $"{method}({arg}):{ret}" : null, key);
    }

    [Theory]
    [InlineData(typeof(int), "RoomService.Count", true)]
    [InlineData(typeof(string), "Both", false)]
    public void Who_asks_by_types_hears_whether_the_result_comes_later(Type type, string method, bool later)
    {
        Assert.NotNull(context.FindRunner(type, method, out var async, type));
        Assert.Equal(later, async);
        Assert.Equal(later, context.FindRunner(type.ToString(), type.ToString(), method) is null);
    }

    [KXService("Disabled", disabledByDefault: true)]
    private static class DisabledService
    {
        [KXSMethodLong] public static int Do(int number) => number;
    }

    [KXService("Wild")]
    private static class WildService
    {
        [KXSMethod] public static int Any(int number) => -number;
    }

    [Fact]
    public void Nobody_takes_the_calls_of_a_disabled_method()
    {
        context.ScanTypes(typeof(DisabledService), typeof(WildService));
        Assert.Equal("Any", context.FindRunner(typeof(int), "DisabledService.Else", typeof(int))?.TheMethodInfo.Name);
        Assert.Null(context.FindRunner(typeof(int), "DisabledService.Do", typeof(int)));
        Assert.Null(context.FindRunnerSyncOrAsync(typeof(int), "DisabledService.Do", typeof(int)));
    }

    [Fact]
    public void Overloads_have_no_short_name()
    {
        Assert.Null(context.FindRunner("Twice"));
        Assert.Equal("88", context.FindRunner<string, string>("Twice")?.ExecStatic("8"));
        Assert.Equal("16", context.FindRunner("Twice(System.Int32):System.String")!.ExecStatic(8));
    }

    [Fact]
    public void The_string_service_learns_addresses_and_types()
    {
        var names = context.DumpStrings();
        foreach (var name in (string[])["Who", "Who(System.String):System.String", "System.Int32", typeof(Player).ToString()])
            Assert.Contains(name, names);
    }

    private sealed class Hall
    {
        public Hall? Next { get; set; }
        private Hall Cellar => this;
        public string Open(string key) => "open " + key;
        [KXSMethod] public string Look() => "dark";
    }

    [Fact]
    public void A_path_leads_from_an_object_to_any_method()
    {
        var hall = new Hall { Next = new() };
        Assert.Same(hall.Next, context.GetLocalExecutorCached(typeof(Hall)).GetGetterCached("Next")!(hall));
        Assert.Equal("open x", LocalExecutor.CreateExecFn(typeof(Hall), typeof(string), typeof(Hall).GetMethod("Open")!)(hall, "x"));
        var (service, open, name) = context.FindLocalRunner(hall, "Next.Cellar.Open");
        Assert.Equal("open x", open.Exec(service, "x"));
        Assert.Same(hall.Next, service);
        Assert.Equal("Open", name);
        Assert.Contains("Next为NULl", Assert.ThrowsAny<Exception>(() => context.FindLocalRunner(hall, "Next.Next.Open")).Message);
        Assert.Contains("找不到 Attic", Assert.ThrowsAny<Exception>(() => context.FindLocalRunner(hall, "Attic.Open")).Message);
    }

    [Theory]
    [InlineData("Next.Look", true)]
    [InlineData("Next.Open", false)]
    [InlineData("Cellar.Look", false)]
    [InlineData("GetType", false)]
    public void A_path_from_outside_reaches_what_is_offered(string path, bool offered)
    {
        var hall = new Hall { Next = new() };
        Assert.Equal(offered, Record.Exception(() => context.FindLocalRunner(hall, path, offeredOnly: true)) is null);
    }
}
