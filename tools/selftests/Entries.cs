/*
 * Keeps the framework's self-tests under short names and runs one at a time. Run looks the name
 * up, awaits the test and returns the first error as text, or null. A test fails by throwing or by
 * logging an error, so both are watched. Synchronous tests are wrapped by Sync; those that need a
 * server get a new one, which is gone when the test ends.
 */
using K7.FakeServer;
using KXFrameWork.Code;
using KXFrameWork.Demo;
using KXFrameWork.Net;
using KXFrameWork.ProtoBufTest;
using KXFrameWork.RoomService.Test;
using KXFrameWork.Rpc.Demo;
using KXFrameWork.Rpc.Sample;
using KXFrameWork.Rpc.Sample.Client;
using KXFrameWork.Rpc.SignalR;
using KXFrameWork.SelfTest;
using KXFrameWork.SPojo.Demo;
using KXFrameWork.SPojo.TestCase;
using KXFrameWork.Tolvar;
using KXFrameWork.WebHostDefault.Demo;
using KXProtoBuf;
using Merrow.Test;
using RV58.Server.Shared;
using SelfTests.Server;

namespace SelfTests.Runner;

/// <summary>The self-tests by name.</summary>
public static class Entries
{
    /// <summary>
    /// The names of the two contexts that "rest" goes through on one server.
    /// </summary>
    private static readonly string[] contexts = [TolvarContext.Default.Name, KXRpcSampleFixture.TestOC.Name];

    /// <summary>
    /// Sorted ordinally, so the tests are listed in the same order whatever the culture. The values
    /// are functions: nothing runs until one is called.
    /// </summary>
    public static IReadOnlyDictionary<string, Func<Task>> All { get; } = new SortedDictionary<string, Func<Task>>(StringComparer.Ordinal)
    {
        ["saveables"] = Sync(static () =>
        {
            SPojoExample1.SimpleTest(1);
            DemoSPojoRoot.FullTest(outputJson: false);
        }),
        ["fakeserver"] = Sync(FakeServer),
        ["speedy"] = Speedy,
        ["container"] = Sync(static () =>
        {
            // Something earlier in the process may have bound the container already; it is bound
            // here only when this test comes first.
            if (Container.I is null)
                ContainerImpl.ColdBind();
            ContainerSelfTestRunner.SelfTest();
        }),
        ["texts"] = Sync(static () =>
        {
            TextFixtures.ToStrByStepsFixture();
            TextFixtures.TestTimeSpanFixLen();
            TextFixtures.GetSourceNameFixture();
            FormatTest.Do();
            ZeroAllocFormatFixture.Do(dumpToFile: true, dumpToMini: false);
            StrSplitPooledFixture.Do();
        }),
        ["splits"] = Sync(static () =>
        {
            var (without, with) = (CharSpanTestRuntime.TestCharSpan(), CharSpanTestRuntime.TestNoCharSpan());
            // The two runs check each other: TestCharSpan has to give exactly 0 and TestNoCharSpan
            // more than 0. If both gave 0, the measurement itself would prove nothing.
            Check.Equal(0, without);
            Check.True(with > 0);
        }),
        ["digests"] = Sync(static () =>
        {
            // An empty input, a single byte and a long one, to cover both ends.
            foreach (var size in new[] { 0, 1, 300_000 })
                KXCryptoStream.SelfTest(new byte[size]);
        }),
        ["json"] = Sync(static () =>
        {
            QuillVsSSFixture.DoAll();
            SSByteArrayFixture.Do();
            VectorJsonTest.Do();
            // The round without registration comes first, so it can't profit from what the other
            // one registers.
            FastJsonFixture.Do(register: false, includeFooBar: true);
            FastJsonFixture.Do(register: true, includeFooBar: true);
        }),
        ["messages"] = Sync(static () =>
        {
            ProtoBufSelfTest.Do();
            TestMain.Do();
            DictObjFixture.Do();
            Merrow.ProtoBufTest.ProtobufProfile();
        }),
        ["clones"] = Sync(static () => Check.True(DirectProtoBufTools.CloneTestAllTypesInApplictionWithWarmUp(
            PBCloneTestSetup.Instance.Skip, userCreator: null, noDeep: false, round: 2, silent: true))),
        ["workbooks"] = Sync(static () => KXExcelImplFixture.Do(new KXFrameWork.XLS2XML.ExcelTools())),
        ["timers"] = Sync(KFrameWork.DevTest.TimerResolutionTest.DoInMain),
        ["reflection"] = Sync(ReflectionTest.Do),
        ["tcp"] = Tcp,
        ["dispatch"] = Sync(static () => Check.True(TolvarDemoService.SelfTest())),
        ["packed"] = PackedKXSMethodDemo.DoAsync,
        ["http"] = Sync(static () => KXWebHostRPCDemo.DoInner(https: false, port: 0)),
        ["rest"] = static () => WithServer(static async url =>
        {
            foreach (var context in contexts)
                await KXRestfulFixture.Do(url, context);
        }),
        ["rpc-errors"] = static () => KXRpcSampleFixture.DoWithErrors(300),
        ["rpc-local"] = static () => Rpc("domain", KXRpcFakeFacade.Create),
        ["rpc-hub"] = static () => WithServer(static url => Rpc("SignalR", Clients(url))),
        ["rpc-simple"] = static () => WithServer(static url => KXRpcSampleFixture.DoAsyncSimple("SignalR", Clients(url), true, true, true)),
        ["rpc-streams"] = static () => WithServer(static async url =>
        {
            // Clients only makes a factory, so each of these two tests opens connections of its
            // own.
            await KXRpcSampleFixture.DoLargeBufAsync(Clients(url));
            await KXRpcSampleFixture.ServerUpdateAndMultiMirror(Clients(url), url, "selftest", 50, 10, true);
        }),
    };

    /// <summary>They measure, and find nothing wrong.</summary>
    public static string[] OnlyFigures => ["timers", "reflection"];

    /// <returns>What went wrong, or null.</returns>
    public static async Task<string?> Run(string name)
    {
        // Throws away errors logged before, which would otherwise be blamed on this test.
        Log.Instance.TakeErrors();
        try
        {
            // The lookup is inside the try, so an unknown name comes back as text like any other
            // failure.
            await All[name]().ConfigureAwait(false);
            // A test that ends normally still fails if it logged an error; the first one is
            // returned.
            return Log.Instance.TakeErrors().FirstOrDefault();
        }
        catch (Exception e)
        {
            return e.ToString();
        }
    }

    private static async Task Rpc(string memo, Func<IRpcClient> clients) => await KXRpcSampleFixture.DoAll(memo, clients).ConfigureAwait(false);

    /// <summary>
    /// Each call of the function returned makes a new client with its own context.
    /// </summary>
    private static Func<IRpcClient> Clients(string url) => () => KXRpcBySignalRFacade.Create(new DummyRpcClientContext(smart: true), url);

    private static async Task WithServer(Func<string, Task> test)
    {
        await using var server = new DemoServer();
        // The test has to be awaited here. Returning its task instead would dispose the server
        // while the test is still using it.
        await test(server.Url);
    }

    private static void FakeServer()
    {
        // A context of its own, with just FakeService scanned, keeps this test apart from the
        // default one.
        var context = new TolvarContext("fakeserver", link: false, cleanPluginMode: true, readyToServe: false);
        context.ScanType(typeof(FakeService));
        // The method is found by its name and message types and called directly, without a
        // network. If it isn't found, the test fails with an exception.
        var answer = context.FindRunner<CMsgUseMedecine, SMsgUseMedecine>("UseMedecine")!.Value.ExecStatic(new CMsgUseMedecine { RoleKey = "R1", MedKey = "M2" })!;
        Check.Equal(("R1使用药剂M2成功", 50, 50, 1), (answer.Msg, answer.DeltaHp, answer.DeltaMp, answer.DeltaNuqi));
    }

    private static async Task Speedy()
    {
        await using var server = DemoPlatform.Start();
        await RoomTestClient.StartSpeedyTest("signalr:" + server.Url, 1);
    }

    private static async Task Tcp()
    {
        using var server = new TCPServer();
        // Started but not awaited: the server has to accept clients while the loop below runs.
        var serving = server.Run();
        foreach (var factory in new[] { TCPClientSockFactory.Instance, TCPClientTCPClientFactory.Instance, TCPClientTCPClientAsyncFactory.Instance })
            Check.True(await Task.Run(() => TCPClientTest.Do("127.0.0.1", server.Port, factory)));
        // Ends Run, which the next line waits for. The using statement disposes the server a
        // second time, so Dispose has to bear that; it is also what cleans up when a check fails.
        server.Dispose();
        await serving;
    }

    /// <summary>
    /// An exception leaves this function directly and not through the task. Run catches it all the
    /// same, because it makes the call inside its try.
    /// </summary>
    private static Func<Task> Sync(Action test) => () =>
    {
        test();
        return Task.CompletedTask;
    };
}
