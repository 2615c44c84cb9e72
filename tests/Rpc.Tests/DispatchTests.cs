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

public class ContextTests
{
    [KXService(disabledByDefault: true)]
    private sealed class Debugging
    {
        [KXSMethodLong] public static void Dump() { }
    }

    [KXService(noGlobal: true)]
    private sealed class Private
    {
        [KXSMethodLong] public static void Whisper() { }
    }

    [KXService]
    private sealed class Shared
    {
        [KXSMethodLong] public static void Shout() { }
    }

    [KXService]
    private sealed class Copycat
    {
        [KXSMethod] public static string Who(string greeting) => greeting;
        [KXSMethod] public static string Other() => "";
    }

    [KXService]
    private sealed class Torn
    {
        [KXInject] public string? First { get; set; }
        [KXInject] public string? Second { get; set; }
        [KXSMethodLong] public void Never() { }
    }

    [Fact]
    public void A_disabled_service_works_where_it_was_enabled()
    {
        var plugin = Make("debugging");
        plugin.ScanType(typeof(Debugging));
        Assert.Null(plugin.FindRunner("Debugging.Dump"));
        plugin.Enable(typeof(Debugging));
        Assert.NotNull(plugin.FindRunner("Debugging.Dump"));
        Assert.Null(TolvarContext.Default.FindRunner("Debugging.Dump"));
    }

    [Fact]
    public void A_plug_in_shares_its_services_unless_they_are_its_own()
    {
        var plugin = Make("sharing");
        plugin.ScanTypes(typeof(Shared), typeof(Private));
        Assert.NotNull(plugin.FindRunner("Private.Whisper"));
        Assert.NotNull(TolvarContext.Default.FindRunner("Shared.Shout"));
        Assert.Null(TolvarContext.Default.FindRunner("Private.Whisper"));

        plugin.RemoveAssembly(typeof(Shared).Assembly);
        Assert.Null(plugin.FindRunner("Shared.Shout"));
        Assert.NotNull(TolvarContext.Default.FindRunner("Shared.Shout"));
    }

    [Fact]
    public void A_faulty_service_is_reported_once_and_harms_no_other()
    {
        var plugin = Make("faulty", clean: true);
        plugin.ScanTypes(typeof(Torn), typeof(RoomService), typeof(Copycat), typeof(Shared));
        var errors = Assert.Throws<AggregateException>(() => plugin.FindRunner("Shared.Shout")).InnerExceptions;
        Assert.Collection(errors.Select(static e => e.Message),
            static torn => Assert.Contains("只能有一个", torn),
            static copy => Assert.Contains("重复", copy));
        Assert.NotNull(plugin.FindRunner("Shared.Shout"));
        Assert.Equal(typeof(RoomService), plugin.FindRunner("Who")!.Method.Class);
    }

    [Fact]
    public void Calls_find_contexts_by_name_while_these_serve()
    {
        Assert.Same(TolvarContext.Default, TolvarContext.GetContext(null));
        var first = Make("serving").ReadyToServe("test");
        Assert.Same(first, TolvarContext.GetContext("serving"));
        var second = Make("serving").ReadyToServe("test");
        Assert.Same(second, TolvarContext.GetContext("serving"));
        first.RemoveIf("test");
        Assert.Same(second, TolvarContext.GetContext("serving"));
        second.RemoveIf("test");
        Assert.Throws<Exception>(() => TolvarContext.GetContext("serving"));
        Assert.Throws<Exception>(() => TolvarContext.Default.RemoveIf("test"));
    }

    [Fact]
    public void Calls_without_a_context_reach_all_linked_ones()
    {
        var plugin = new TolvarContext("linked", link: true, cleanPluginMode: true, readyToServe: true);
        plugin.ScanType(typeof(Private));
        var hidden = Make("unlinked", clean: true).ReadyToServe("test");
        hidden.ScanType(typeof(Copycat));
        Assert.Same(plugin, TolvarContext.SmartFindRunner("Private.Whisper")?.TV);
        Assert.Null(TolvarContext.SmartFindRunner("Other"));
        Assert.Null(TolvarContext.SmartFindRunnerWithRetSyncOrAsync("Other", ["System.String"], out var key));
        Assert.Equal("Other():System.String", key);
    }

    [Fact]
    public void The_program_runs_with_one_context()
    {
        Assert.Same(TolvarContext.Default, TolvarCenter.BootDefault());
        Assert.Same(TolvarContext.Default, TolvarCenter.BootDefault());
        Assert.Same(DorrinContext.Default, Dorrin.Context);
        Assert.NotSame(TolvarCenter.Context, TolvarCenter.Boot("second", link: true, cleanPluginMode: false, readyToServe: false));
        Assert.Throws<MWCodeBugException>(() => TolvarCenter.Boot("default", link: false, cleanPluginMode: false, readyToServe: true));
        Assert.Contains("TolvarS.DumpRunners", TolvarS.AllMethods);
        Assert.DoesNotContain("TolvarS.DumpRunners", TolvarS.DumpRunners());
    }

    private static TolvarContext Make(string name, bool clean = false) => new(name, link: false, clean, readyToServe: false);
}

public class RunnerTests
{
    private readonly TolvarContext context = new("runners", link: false, cleanPluginMode: true, readyToServe: false);

    static RunnerTests() => Solo<INJson, NJsonImpl>.Bind();

    public RunnerTests() => context.ScanType(typeof(RoomService));

    [Fact]
    public void What_came_with_the_call_is_put_into_the_service_by_type()
    {
        var who = context.FindRunner("Who")!;
        Assert.Equal("Hi  #0 @runners", who.CreateAndExec([], "Hi"));
        Assert.Equal("Hi 阿青 #3 @runners", who.CreateAndExec([null, new Player("阿青"), 3, new Player("late")], "Hi"));
    }

    [Fact]
    public async Task A_call_ends_with_its_task()
    {
        var count = context.FindRunner("RoomService.Count")!;
        Assert.Equal(8, count.ExecuteSync0(7));
        Assert.Equal(8, await count.ExecuteAsync0<int>(7));
        Assert.Null(await context.FindRunner("Wait")!.ExecuteAsync(default));
    }

    [Fact]
    public async Task What_a_method_throws_reaches_the_caller_as_it_is()
    {
        var fail = context.FindRunner("Fail")!;
        Assert.Equal((ErrorCode)1001, Assert.Throws<RpcException>(() => fail.CreateAndExec([])).EC);
        await Assert.ThrowsAsync<RpcException>(() => fail.ExecuteAsync(default));
    }

    [Fact]
    public void Static_methods_have_no_service()
    {
        var mix = context.FindRunner("Mix")!;
        Assert.Contains("是static", Assert.ThrowsAny<Exception>(() => mix.Create()).Message);
        Assert.Contains("不是static", Assert.ThrowsAny<Exception>(() => context.FindRunner("Who")!.ExecStatic("Hi")).Message);
    }

    [Fact]
    public void Arguments_can_be_texts()
    {
        var mix = context.FindRunner("Mix")!;
        var args = mix.ParseArgs(new Dictionary<string, string> { ["COUNT"] = "5", ["1"] = "a b", ["day"] = "Monday", ["rest"] = "\"x\"" });
        Assert.Equal("5 a b Monday x", mix.ExecStatic(args));
        Assert.Equal([0, null, DayOfWeek.Sunday, null], mix.ParseArgs(null));
        Assert.Contains("反序列化Json异常", Assert.ThrowsAny<Exception>(() => mix.ParseArgs(new Dictionary<string, string> { ["0"] = "many" })).Message);
        Assert.Equal([7], context.FindRunner("RoomService.Count")!.ParseSingleArg("7"));
        Assert.Contains("参数个数不是1", Assert.ThrowsAny<Exception>(() => mix.ParseSingleArg("7")).Message);
    }

    [Fact]
    public void Methods_are_listed_in_columns() =>
        Assert.Equal("[Tests]       RoomService.Twice(int number): string static",
            context.FindRunner("Twice(System.Int32):System.String")!.CatSigiture(simple: true));
}

public sealed record Player(string Name);

[KXService("Tests")]
public sealed class RoomService : INeedTolvarName
{
    public string? TolvarName { get; set; }
    [KXInject] public Player? Player { get; set; }
    [KXInject] private int Seat { get; set; }

    [KXSMethod] public string Who(string greeting) => $"{greeting} {Player?.Name} #{Seat} @{TolvarName}";
    [KXSMethodLong] public async Task<int> Count(int from)
    {
        await Task.Yield();
        return from + 1;
    }

    [KXSMethod] public Task Wait() => Task.Delay(1);
    [KXSMethod] public void Fail() => throw new RpcException(1001, "满了");
    [KXSMethod] public static string Twice(string text) => text + text;
    [KXSMethod] public static string Twice(int number) => (number * 2).ToString();
    [KXSMethod] public static string Mix(int count, string name, DayOfWeek day, string? rest) => $"{count} {name} {day} {rest}";
    [KXSMethod] public static Task<string> Both(string text) => Task.FromResult("later " + text);
    [KXSAddressable("Both")] public static string Both2(string text) => "now " + text;
}
