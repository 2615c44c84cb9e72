/*
 * Checks which services a TolvarContext finds and how contexts are reached by name or by search.
 * The nested classes are small services that differ in their attributes or contain a deliberate
 * mistake. A test makes a context, scans some of them into it and asks FindRunner, often comparing
 * the result with TolvarContext.Default, which the whole process shares. Methods with
 * KXSMethodLong are found with their class, as "Shared.Shout", those with KXSMethod by their own
 * name, as "Who".
 */
namespace Rpc.Tests.Dispatch;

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

    /// <summary>
    /// Who has the same short name as a method of RoomService and provokes the error about
    /// duplicates; Other has a name that isn't taken.
    /// </summary>
    [KXService]
    private sealed class Copycat
    {
        [KXSMethod] public static string Who(string greeting) => greeting;
        [KXSMethod] public static string Other() => "";
    }

    /// <summary>
    /// Two injected properties of the same type are the mistake here.
    /// </summary>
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
        // Scanning alone doesn't offer a disabled service. The miss isn't remembered either: after
        // Enable the same name is found, though in this context only.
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
        // Scanning into the plug-in also put Shared into the default context; Private is kept out
        // by noGlobal.
        Assert.NotNull(TolvarContext.Default.FindRunner("Shared.Shout"));
        Assert.Null(TolvarContext.Default.FindRunner("Private.Whisper"));

        // Takes the services from the plug-in alone, so the default context still serves Shared.
        plugin.RemoveAssembly(typeof(Shared).Assembly);
        Assert.Null(plugin.FindRunner("Shared.Shout"));
        Assert.NotNull(TolvarContext.Default.FindRunner("Shared.Shout"));
    }

    [Fact]
    public void A_faulty_service_is_reported_once_and_harms_no_other()
    {
        var plugin = Make("faulty", clean: true);
        // The order counts: RoomService comes before Copycat and therefore keeps "Who", and the
        // errors are reported in the order of the scan.
        plugin.ScanTypes(typeof(Torn), typeof(RoomService), typeof(Copycat), typeof(Shared));
        // The scan itself doesn't throw. The first search does, with the errors collected, and the
        // next one works.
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
        // A later context with the same name takes the place of the earlier one.
        var second = Make("serving").ReadyToServe("test");
        Assert.Same(second, TolvarContext.GetContext("serving"));
        // Removes a context only if it is the one serving under its name, so the replaced one
        // can't push out its successor.
        first.RemoveIf("test");
        Assert.Same(second, TolvarContext.GetContext("serving"));
        second.RemoveIf("test");
        Assert.Throws<Exception>(() => TolvarContext.GetContext("serving"));
        // The default context can't be taken out of service.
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
        // "Other" exists in a context that serves but isn't linked, and the search without a name
        // passes it by.
        Assert.Null(TolvarContext.SmartFindRunner("Other"));
        Assert.Null(TolvarContext.SmartFindRunnerWithRetSyncOrAsync("Other", ["System.String"], out var key));
        // The first type given is the return type, so it stands behind the colon and the list of
        // arguments is empty.
        Assert.Equal("Other():System.String", key);
    }

    [Fact]
    public void The_program_runs_with_one_context()
    {
        Assert.Same(TolvarContext.Default, TolvarCenter.BootDefault());
        // Booting again returns the same context, whereas Boot with the name "default" throws.
        Assert.Same(TolvarContext.Default, TolvarCenter.BootDefault());
        Assert.Same(DorrinContext.Default, Dorrin.Context);
        Assert.NotSame(TolvarCenter.Context, TolvarCenter.Boot("second", link: true, cleanPluginMode: false, readyToServe: false));
        Assert.Throws<MWCodeBugException>(() => TolvarCenter.Boot("default", link: false, cleanPluginMode: false, readyToServe: true));
        Assert.Contains("TolvarS.DumpRunners", TolvarS.AllMethods);
        Assert.DoesNotContain("TolvarS.DumpRunners", TolvarS.DumpRunners());
    }

    /// <summary>
    /// Neither linked nor serving at first, so a test adds just what it is about.
    /// </summary>
    private static TolvarContext Make(string name, bool clean = false) => new(name, link: false, clean, readyToServe: false);
}
