/*
 * Tests how log lines travel from a device to a developer's tool, either sent to a watcher or
 * fetched by a caller. Most of the state is static in Pellix and PelixIceConfig, so the
 * constructor swaps in a test clock and a Send that collects lines, and Dispose puts the usual
 * ones back. Lines are handled in the background, which is why the tests wait with Until before
 * they look at counters or at Sent.
 */
using System.Collections.Concurrent;
using MLib.Files;

namespace Shell.Developer.Tests;

public sealed class LogAgentTests : Device, IDebugViewer
{
    private readonly List<string> sent = [];
    private readonly Action<string, object[]> usual = Pellix.Send;
    private long now = TimeSpan.TicksPerDay;
    /// <summary>
    /// Makes Send throw as if no watcher were listening.
    /// </summary>
    private volatile bool isDead;

    public LogAgentTests()
    {
        PelixIceConfig.DisablePing = true;
        Pellix.Clock = () => Volatile.Read(ref now);
        Pellix.Send = (method, args) =>
        {
            if (isDead)
                throw new IOException("nobody there");
            lock (sent)
                sent.Add((string)args[1]);
        };
    }

    /// <summary>
    /// Hands out a copy made under the lock, since lines may be added while a test compares them.
    /// </summary>
    private string[] Sent
    {
        get
        {
            lock (sent)
                return [.. sent];
        }
    }

    public override void Dispose()
    {
        (Pellix.Send, Pellix.Clock) = (usual, static () => SharedG.TS);
        // Switching to passive mode and fetching takes out waiting lines, so they do not reach the
        // next test. Both calls go through the server, so it must stop last.
        Call<string>("_KX_Pellix_PassiveMode");
        Call<List<Boxed<int, string, string>>>("_KX_Pellix_FetchLog");
        base.Dispose();
    }

    private static void Log(string text) => Pellix.TryRemoteLog(KXLogLevel.Info, text, "");

    [Fact]
    public void Lines_wait_for_a_watcher_who_is_away_and_arrive_in_order()
    {
        isDead = true;
        Call<string>("_KX_Pellix_SetRemote", "127.0.0.1", 1u);
        var (errors, total) = (PelixIceConfig.PostedErrorCount, PelixIceConfig.TotalLogCount);
        Log("first");
        // Waits until sending \"first\" has failed, so the lines that follow pile up behind it.
        Until(() => PelixIceConfig.PostedErrorCount == errors + 1);
        for (var i = 0; i < 1099; i++)
            Log($"{i}");
        Until(() => PelixIceConfig.TotalLogCount == total + 1100);
        // One attempt is enough for a while.
        Assert.Equal(errors + 1, PelixIceConfig.PostedErrorCount);

        isDead = false;
        // The clock stands still unless moved, so these five seconds are what permits the next
        // attempt.
        Volatile.Write(ref now, now + TimeSpan.FromSeconds(5).Ticks);
        Log("last");
        Until(() => Sent is [.., "last"]);
        // Of the 1,101 lines offered, 1,025 arrive: \"first\", then 76 to 1098, then \"last\". The
        // 76 numbers from 0 to 75 are dropped, so it is the oldest waiting lines that give way,
        // while the one already tried is kept.
        Assert.Equal(["first", .. Enumerable.Range(76, 1023).Select(i => $"{i}"), "last"], Sent);
    }

    [Fact]
    public void Lines_can_be_fetched_instead()
    {
        Call<string>("_KX_Pellix_PassiveMode");
        Log("one");
        Log("two");
        Assert.Equal(["one", "two"], Call<List<Boxed<int, string, string>>>("_KX_Pellix_FetchLog")!.Select(line => line.Value2));
        // Fetching takes the lines out, so a second call finds none; null counts as none too.
        Assert.Empty(Call<List<Boxed<int, string, string>>>("_KX_Pellix_FetchLog") ?? []);
        Assert.Empty(Sent);
        Call<string>("_KX_Pellix_SetRemote", "127.0.0.1", 1u);
        // Once a remote is set, lines are sent and fetching is refused.
        Assert.ThrowsAny<Exception>(() => Call<object>("_KX_Pellix_FetchLog"));
    }

    [Fact]
    public void A_tool_shows_the_lines_and_facts_of_a_device()
    {
        Pellix.Send = usual;
        // Device and tool are the same process here, so both addresses name the one server.
        var device = new DeivceInfo { NickName = "phone", Ip = "127.0.0.1", Port = (uint)Port, ServerIp = "127.0.0.1", ServerPort = (uint)Port };
        KXDebugContext.Reset(device, this);
        try
        {
            Until(() => KXDebugContext.Instance!.LastPing != default);
            Log("hello");
            Until(() => Sent.Contains("hello"));
            KXAppComplexInfoHolder.Update();
            Assert.Equal("DeveloperTests", KXDebugContext.GetAppComplexInfo()!.AppName);
        }
        finally
        {
            KXDebugContext.Instance!.Dispose();
            // Dispose of this class still makes remote calls, so a server has to be running when
            // the test ends.
            KXWebHostDefaultServer.Start("test", Port);
        }
    }

    [Fact]
    public void Whoever_writes_to_the_log_can_offer_lines_while_the_agent_does_so_too()
    {
        var written = new ConcurrentQueue<string>();
        var isHeldUp = false;
        (PelixIceConfig.CacheLogEvenNoHost, Pellix.warned, isDead) = (false, false, true);
        PlatformAware.InTemp("_PelixPassiveMode").SafeDeleteFile();
        EngineConsole.Written += Listen;
        try
        {
            Log("first");
            Until(() => written.Any(line => line.Contains("Will not cache")));
            Call<string>("_KX_Pellix_PassiveMode");
            Call<string>("_KX_Pellix_SetRemote", "127.0.0.1", 1u);
            Log("lost");
            Until(() => written.Any(line => line.Contains("Cannot connect")));
        }
        finally
        {
            EngineConsole.Written -= Listen;
        }
        Assert.False(isHeldUp);
        Assert.Contains(written, line => line.Contains("Passive Mode Set"));
        Assert.Contains(written, line => line.Contains("DebugSvr ["));

        // The log's lock is held here, and whoever else waits for it may be offering a line.
        void Listen(LineKind kind, string text, string? stack)
        {
            var other = new Thread(() => Log("of another thread"));
            other.Start();
            isHeldUp |= !other.Join(TimeSpan.FromSeconds(10));
            written.Enqueue(text);
        }
    }

    /// <summary>
    /// Receives the lines when this class acts as the tool's viewer, and puts them in the same list
    /// that Send fills in the other tests.
    /// </summary>
    void IDebugViewer.Log(int level, string? msg, string? stackTrace)
    {
        lock (sent)
            sent.Add(msg!);
    }
}
