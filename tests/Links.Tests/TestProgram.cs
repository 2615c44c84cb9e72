/*
 * Prepares the test assembly before its own code runs. The module initializer runs the link steps
 * and the boot loader first, then registers the services that are looked up later through
 * Container and Solo. The ticker below takes no work and ticks nothing; it only carries a name and
 * a thread id.
 */
using System.Runtime.CompilerServices;
using KXFrameWork.Basalt;
using KXFrameWork.Rpc;
using KXFrameWork.Scut;
using KXFrameWork.Scut.RPC;

namespace Links.Tests;

/// <summary>What a program with links has around them.</summary>
internal static class TestProgram
{
    /// <summary>
    /// The runtime calls this once, before anything else in the module is used, so tests needn't
    /// call it.
    /// </summary>
    [ModuleInitializer]
    internal static void Link()
    {
        ContainerLink.Link();
        NJson.Link();
        KXRPC.Link();
        KCP.Link();
        DorrinTolvarDefault.AddTypes(typeof(PlatformTests.VesperGameService));
        OrderedManualBootLoader.Do();
        // The factory hands out the one static ticker, so a ThreadId set on Red is seen by whoever
        // resolves the name "Red".
        Container.Register<ITickedTaskScheduler>(nameof(TestTicker.Red), static _ => TestTicker.Red, ReuseScope.Container, null);
        Solo<IKXPlatformSupport>.Bind(KXPlatformSupportImpl.Instance);
        Solo<IBasaltRoomSetupRestAPI>.Bind(BasaltRoomSetupEngineImpl.Instance);
        Solo<IKXRestful>.Bind(KXRestfulByRestClient.Instance);
        Solo<IEscapeURL>.Bind(new Escape());
        DorrinContext.Default.AddAssemblies(nameof(TestProgram), typeof(EchoMsg).Assembly);
        ActionClientBooter.IceBind();
    }

    private sealed class Escape : IEscapeURL
    {
        /// <summary>
        /// Percent-encodes all but unreserved characters: "a b" becomes "a%20b".
        /// </summary>
        string IEscapeURL.Escape(string text) => Uri.EscapeDataString(text);
    }
}

/// <summary>Says that a thread is a server's ticking one.</summary>
internal sealed class TestTicker : ITickedTaskScheduler
{
    public static readonly TestTicker Red = new();

    public string Name => nameof(Red);
    public int ThreadId { get; set; }

    public bool Register(ITickedTask processor) => false;
    public bool Post(object? state, Action<object?> action) => false;
    public void TryTrigger(long ticksNow) { }
    public Task FillSum(TickedTaskSchedulerStatus status) => Task.CompletedTask;
    public void Dispose() { }
}
