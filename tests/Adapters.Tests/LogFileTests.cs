/*
 * Runs the logging stack from binding to the finished file and compares what arrived in files and
 * on the console. A typical test hands its body to FreshBase.Run, installs a FakeHost that
 * collects console lines, calls Bind with or without a configuration, logs, and reads the result
 * with Lines. The bodies are static lambdas that capture nothing, so values from outside reach
 * them by an environment variable or by the file at DamagedConfig. Lines also shuts the stack
 * down, so it comes after the last line that is logged.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Adapters.Tests.Logging;

public sealed class LogFileTests
{
    /// <summary>Binds the stack as the boot does, and returns the log folder.</summary>
    private static string Bind(string? config = null)
    {
        // Link comes first, so that the boot loader finds the stack. The configuration is written
        // last and still takes effect, so a test must call Bind before it logs to a bound logger.
        XmlLogALiLogAdapter.Link();
        OrderedManualBootLoader.Do();
        if (config is not null)
            File.WriteAllText(XmlLogConfigFile.ConfigFile, config);
        return XmlLogConfigFile.Folder;
    }

    /// <summary>Without the thread's number, which differs.</summary>
    private static string[] Lines(string folder, string file = "LOG_*_G.log")
    {
        // Flushing and shutting down make the file complete before it is read. Single throws
        // unless exactly one file matches the pattern.
        KXLogManager.Flush();
        KXLogManagerBinder.InstantShutDownWhenAppExit();
        var text = File.ReadAllText(Directory.GetFiles(folder, file).Single());
        return Regex.Replace(text, @"^\d\d:\d\d:\d\d\.\d{3}(.*?) @T\d{3,} ", "$1|", RegexOptions.Multiline).TrimEnd('\r', '\n').Split(Environment.NewLine);
    }

    [Fact]
    public void The_stack_can_be_warmed_up_before_it_is_bound_and_writes_nothing_then() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        LogPackage.WarmUp();
        var folder = Bind();
        KXLogManager.GetLogger("A").Info("first");
        // Single also proves that the warm-up left no line of its own in the file.
        Assert.Contains("first", Assert.Single(Lines(folder)));
    });

    [Fact]
    public void A_logger_used_before_the_stack_is_bound_reaches_the_file_afterwards() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = KXLogManager.GetLogger("Rooms");
        // Nothing is bound yet, so this line isn't among those expected in the file. The same
        // logger object has to find the file after Bind.
        logger.Info("early");
        var folder = Bind();
        logger.Info("房间{0}", 7);
        logger.Debug("nowhere");
        // Without arguments the text isn't a format, so "{0}" is written as it stands.
        logger.Warn(new TimeoutException("late"), "{0}");
        // The format asks for a second argument that isn't there. Logging must not throw for that;
        // it writes the format and the arguments behind INNERERR.
        KXLogManager.GetLogger("A name that is long").Fatal("bad {1}", 1);
        var lines = Lines(folder);
        // Names are padded to 12 characters and followed by a space; a longer name isn't cut.
        Assert.Equal(
        [
            " F       |Rooms        房间7 ",
            " F       |Rooms        {0} System.TimeoutException: late",
            " F       |A name that is long INNERERR: [bad {1}] [1] ",
        ], lines);
        Assert.Contains(host.Lines, one => one.StartsWithG("info ") && one.EndsWithG("Rooms        房间7 "));
        Assert.Equal(1, host.Lines.Count(one => one.StartsWithG("warn ") && one.Contains("late")));
        Assert.Equal("内置的配置", XmlLogConfigFile.CurrentConfigSource);
        // The longest line is the one with the exception. Before the exception's text stand 12
        // characters of time, 9 of level, 7 of thread, 13 of name and 4 of "{0} ", together 45.
        // Three lines, each rendered for the file and for the console, give 6.
        Assert.Equal(("System.TimeoutException: late".Length + 45, 6), (XmlLogCoreStatus.MaxLogLen, XmlLogCoreStatus.RenderCount));
    });

    [Fact]
    public void The_files_of_earlier_starts_stay() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var folder = Bind();
        for (var start = 0; start < 8; start++)
            File.WriteAllText(Path.Combine(folder, $"LOG_20261225_18{start:D2}30_G.log"), "earlier");
        KXLogManager.GetLogger("A").Info("now");
        KXLogManager.Flush();
        // Eight files from before and one of this start: opening a new log deletes none of them.
        Assert.Equal(9, Directory.GetFiles(folder, "*.log").Length);
    });

    [Fact]
    public void A_log_without_end_leaves_room_on_the_disk() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var folder = Bind();
        var (logger, line) = (KXLogManager.GetLogger("A"), new string('x', 1 << 20));
        // 64 lines of 1 MiB each are more than the 42 MiB allowed below, so older output of this
        // same run has to go.
        for (var i = 0; i < 64; i++)
            logger.Info("{0}", line);
        logger.Info("last");
        KXLogManager.Flush();
        KXLogManagerBinder.InstantShutDownWhenAppExit();
        var files = new DirectoryInfo(folder).GetFiles("*.log");
        // The lower bound makes sure that a good part of the log, at least 20 MiB, is still there.
        Assert.InRange(files.Sum(static file => file.Length), 20 << 20, 42 << 20);
        // The newest output must survive the cleaning, so the file written last has to end with
        // the last line.
        Assert.EndsWith("last", File.ReadLines(files.MaxBy(static file => file.LastWriteTimeUtc)!.FullName).Last().TrimEnd());
    });

    [Fact]
    public void A_configuration_says_which_lines_go_where() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Log_XmlLogInner", "Log_EnableLayoutRenderCache");
        // Seven digits, of which the layout shows the last five: F34567.
        host.FrameCount = 1_234_567;
        // The unknown assembly must not spoil the rest. Both targets have the same layout, which
        // lets a rendered line be used twice, and the levels of "Net*" leave out Info on purpose.
        var folder = Bind("""
            <xmllog>
              <extensions><add assembly="No.Such.Assembly" /></extensions>
              <targets async="true">
                <target name="A" type="File" layout="${framecount_mw}${logger} ${message}" fileName="${log_path_mw}/a.txt" />
                <target name="B" type="File" layout="${framecount_mw}${logger} ${message}" fileName="${log_path_mw}/b.txt" />
              </targets>
              <rules>
                <logger name="Net*" target="A, B" levels="Assert, Debug, Warn" namespace="*" />
                <logger name="Rooms" target="B" levels="Info" />
              </rules>
            </xmllog>
            """);
        var (net, rooms, other) = (KXLogManager.GetLogger("Net.Udp"), KXLogManager.GetLogger("Rooms"), KXLogManager.GetLogger("Other"));
        Assert.Equal((true, false, true), (net.IsDebugEnabled, net.IsInfoEnabled, rooms.IsInfoEnabled));
        // "Other" matches no rule, so its lines may appear in neither file.
        foreach (var logger in new[] { net, rooms, other })
        {
            logger.Debug("debug");
            logger.Info("info");
        }
        // Two requests for one name share what is behind them, so switching Info off through one
        // logger silences the other.
        var again = KXLogManager.GetLogger("Rooms");
        Assert.Same(rooms.Final, again.Final);
        rooms.IsInfoEnabled = false;
        again.Info("silenced");
        rooms.IsInfoEnabled = true;
        again.Info("again");
        // One timer for each of the two asynchronous targets. Both must be gone after the shutdown
        // in Lines.
        Assert.Equal(2, AsyncTargetWrapperConfig.TimerCount);
        Assert.Equal(["F34567 Net.Udp debug"], Lines(folder, "a.txt"));
        // Read directly, since Lines has already shut the stack down.
        Assert.Equal(["F34567 Net.Udp debug", "F34567 Rooms info", "F34567 Rooms again"], File.ReadAllLines(Path.Combine(folder, "b.txt")));
        // The debug line goes to A and B but is rendered once; with the two lines of Rooms that
        // makes 3, not 4.
        Assert.Equal(3, XmlLogCoreStatus.RenderCount);
        Assert.Equal((0, 0), (AsyncTargetWrapperConfig.TimerCount, AsyncTargetWrapperConfig.TimerRunningCount));
        Assert.Contains($"info ★★★ XL启动@主线程，配置来源于文件 [{XmlLogConfigFile.ConfigFile}]", host.Lines);
    });

    [Fact]
    public void A_level_without_a_target_can_use_that_of_another_logger() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var folder = Bind();
        var logger = KXLogManager.GetLogger("A");
        Assert.False(logger.IsDebugEnabled);
        // Debug of A has no target and borrows that of Default.Warn. Trace is sent to
        // Default.Debug, which has none either.
        logger.SetAPIFailBack(KXLogLevel.Debug, "Default", KXLogLevel.Warn);
        logger.SetAPIFailBack(KXLogLevel.Trace, "Default", KXLogLevel.Debug);
        logger.SetAPIFailBack((KXLogLevel)6, "Default", KXLogLevel.Warn);
        // A bad level is counted, not thrown: the three calls together raise the count to 1.
        Assert.Equal(1, KXLogManager.ExcptionCount);
        logger.Debug("seen");
        logger.Debug("seen");
        logger.Trace("unseen");
        logger.Trace("unseen");
        // The first 10 characters, level and "|", are cut off. Trace was logged twice, but the
        // complaint about its target is written only once and the lines themselves not at all.
        Assert.Equal(["A            seen ", "A            seen ", "Default      MW配置错误，[Default.Debug]不存在 "], Lines(folder).Select(one => one[10..]));
        Assert.Single(host.Lines, "success 自动将Logger[A.Debug]设置为[Default.Warn]");
    });

    /// <summary>
    /// In turn: XML that breaks off, a foreign root element, an unknown target type although
    /// assertException is on, a target that would call Environment.Exit, and an environment
    /// variable hidden inside another renderer. Each must lead back to the built-in configuration.
    /// </summary>
    [Theory]
    [InlineData("<xmllog><targets>")]
    [InlineData("<nlog />")]
    [InlineData("""<xmllog assertException="True"><targets><target name="A" type="NoSuchType" /></targets></xmllog>""")]
    [InlineData("""<xmllog><targets><target name="A" type="MethodCall" className="System.Environment" methodName="Exit" /></targets></xmllog>""")]
    [InlineData("""<xmllog><targets><target name="A" type="File" fileName="a" layout="${pad:padding=5:inner=${environment:HOME}}" /></targets></xmllog>""")]
    public void A_damaged_configuration_costs_no_line(string config)
    {
        // The static lambda below can't capture config, so the text travels by file.
        Directory.CreateDirectory(Path.GetDirectoryName(DamagedConfig)!);
        File.WriteAllText(DamagedConfig, config);
        FreshBase.Run(static () =>
        {
            var host = FakeHost.Use();
            var folder = Bind(File.ReadAllText(DamagedConfig));
            KXLogManager.GetLogger("A").Info("kept");
            var lines = Lines(folder);
            // The complaint comes first in the file, and the line logged under the damaged
            // configuration still arrives last.
            Assert.Contains("日志配置无效", lines[0]);
            Assert.EndsWith("A            kept ", lines[^1]);
            Assert.Equal("内置的配置", XmlLogConfigFile.CurrentConfigSource);
            Assert.Contains(host.Lines, one => one.StartsWithG("error 日志配置无效"));
        });
    }

    [Theory]
    [InlineData("false")]
    [InlineData("true")]
    public void Files_stay_in_the_log_folder(string isAsync)
    {
        // The static lambda can't capture the parameter. The name of the variable comes from
        // nameof in both places, so the two stay in step.
        Environment.SetEnvironmentVariable(nameof(isAsync), isAsync);
        FreshBase.Run(static () =>
        {
            FakeHost.Use();
            // An existing file outside the log folder. Target A names its full path and asks for
            // it to be cleared, so any write there would show.
            var outside = Path.Combine(Directory.CreateDirectory(Path.GetDirectoryName(DamagedConfig)!).FullName, "precious.txt");
            File.WriteAllText(outside, "old");
            var folder = Bind($$"""
                <xmllog>
                  <targets async="{{Environment.GetEnvironmentVariable(nameof(isAsync))}}">
                    <target name="A" type="File" layout="${message}" fileName="{{outside}}" autoClear="True" />
                    <target name="B" type="file" layout="${message}" fileName="${log_path_mw}/../${logger}" archiveAboveSize="1" archiveSuffixFormat="/../../archive{0}" />
                  </targets>
                  <rules><logger name="*" target="A, B" levels="Info" /></rules>
                </xmllog>
                """);
            KXLogManager.GetLogger("other.txt").Info("new");
            KXLogManager.Flush();
            // "new" is already longer than the archive limit of 1 byte, so this second line makes
            // B archive.
            KXLogManager.GetLogger("other.txt").Info("newer");
            Assert.Equal(["new", "newer"], Lines(folder, "precious.txt"));
            // The two lines may be spread over the log and its archive, both starting with
            // "other", so they are sorted before they are compared.
            Assert.Equal(["new", "newer"], Directory.GetFiles(folder, "other*").SelectMany(File.ReadAllLines).Order());
            Assert.Equal("old", File.ReadAllText(outside));
        });
    }

    [Fact]
    public void No_line_is_lost_when_many_come_at_once() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var folder = Bind("""
            <xmllog>
              <targets async="true"><target name="A" type="File" layout="${message}" fileName="${log_path_mw}/a.txt" /></targets>
              <rules><logger name="Main" target="A" levels="Warn" /></rules>
            </xmllog>
            """);
        // Nobody waits for its start longer than a second, which a busy machine may need.
        _ = KXLogManager.GetLogger("Main").IsWarnEnabled;
        var threads = Enumerable.Range(0, 8).Select(thread => new Thread(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                var logger = KXLogManager.GetLogger($"L{thread}.{i}");
                // These loggers match no rule and reach the file only through the target of Main.
                // 800 of them are made while others write, which puts both the making and the
                // borrowing under load.
                logger.SetAPIFailBack(KXLogLevel.Warn, "Main", KXLogLevel.Warn);
                for (var line = 0; line < 60; line++)
                    logger.Warn("line");
            }
        })).ToList();
        threads.ForEach(static one => one.Start());
        threads.ForEach(static one => one.Join());
        // Faster than a file can take them.
        var main = KXLogManager.GetLogger("Main");
        Parallel.For(0, 100_000, _ => main.Warn("line"));
        Assert.Equal(0, KXLogManager.ExcptionCount);
        // 48,000 lines from the threads and 100,000 from the loop: 148,000. A queue that drops
        // lines when it is full would fail here.
        Assert.Equal(8 * 100 * 60 + 100_000, Lines(folder, "a.txt").Length);
    });

    /// <summary>The application makes the folder on another thread, and that thread logs.</summary>
    [Fact]
    public void The_start_of_the_stack_waits_for_nobody_who_logs() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        // Has to be bound before the stack starts, as the start is what asks for the folder.
        Solo<IKXApplication>.Bind(DispatchProxy.Create<IKXApplication, FolderMaker>());
        Bind();
        KXLogManager.GetLogger("A").Info("kept");
        // If the start held a lock that a logger needs, the other thread would never finish and
        // this line would not be reached.
        Assert.Contains(host.Lines, static one => one.Contains("made"));
        Assert.Contains(host.Lines, static one => one.Contains("kept"));
    });

    [Fact]
    public void A_line_that_cannot_be_stored_reaches_the_console() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        // The file name uses XmlLog.xml as a folder, so the log file can't be opened.
        Bind("""
            <xmllog assertException="True">
              <targets><target name="A" type="File" layout="${message}" fileName="${log_path_mw}/XmlLog.xml/a.txt" /></targets>
              <rules><logger name="*" target="A" levels="Info" /></rules>
            </xmllog>
            """);
        KXLogManager.GetLogger("A").Info("kept");
        Assert.Contains("info kept", host.Lines);
        // Then it has a rest.
        for (var i = 0; i < 10; i++)
            KXLogManager.GetLogger("A").Info("lost");
        // Eleven lines, but one exception: after the first failure the ten that follow add none.
        Assert.Equal(1, KXLogManager.ExcptionCount);
    });

    [Fact]
    public void Lines_written_on_another_thread_have_a_rest_too() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        Bind("""
            <xmllog>
              <targets async="true"><target name="A" type="File" layout="${message}" fileName="${log_path_mw}/XmlLog.xml/a.txt" /></targets>
              <rules><logger name="*" target="A" levels="Info" /></rules>
            </xmllog>
            """);
        for (var i = 0; i < 10; i++)
        {
            KXLogManager.GetLogger("A").Info("lost");
            // Flushing each time gives the writing thread ten separate occasions to fail, where
            // one batch would prove nothing.
            KXLogManager.Flush();
        }
        Assert.Single(host.Lines, static one => one.StartsWithG("warn "));
    });

    [Fact]
    public void Starts_in_the_same_second_have_files_of_their_own() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        var folder = Bind();
        // The other game is faster, whichever second it is.
        for (var i = -1; i < 60; i++)
            File.WriteAllText(Path.Combine(folder, $"LOG_{DateTime.Now.AddSeconds(i):MMdd-HHmmss}_G.log"), "other");
        KXLogManager.GetLogger("A").Info("first");
        KXLogManager.GetLogger("A").Info("second");
        // Both lines are in the one file with "-2": the name is chosen once, not anew for each
        // line.
        Assert.Equal(2, Lines(folder, "LOG_*_G-2.log").Length);
        Assert.All(Directory.GetFiles(folder, "LOG_*_G.log"), static file => Assert.Equal("other", File.ReadAllText(file)));
    });

    [Fact]
    public void A_program_can_do_without() => FreshBase.Run(static () =>
    {
        // The option has to be set before Link, which then binds nothing, and lines go straight to
        // the console.
        var host = FakeHost.Use("Log_XmlLog_Disabled");
        Assert.True(XmlLogConfigFileHelper.XmlLogDisabled);
        XmlLogALiLogAdapter.Link();
        OrderedManualBootLoader.Do();
        KXLogManager.GetLogger("A").Info("console");
        Assert.Contains("info console", host.Lines);
        Assert.False(KXLogManager.Binded);
        KXRuntimeOptions.UnSet("Log_XmlLog_Disabled");
        // The option is read again each time, so taking it back shows at once.
        Assert.False(XmlLogConfigFileHelper.XmlLogDisabled);
    });

    [Fact]
    public void Lines_can_go_to_the_cloud_log() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("AliLogInnerMini");
        ALiCloudLogTargetDevTrigger.EnumPutLogException = true;
        // The cloud target needs these settings, so they are bound before the stack.
        Solo<IALiCloudBasicSettings>.Bind(new CloudSettings());
        Bind("""
            <xmllog>
              <targets><target name="Cloud" type="AliCloud" layout="${message}" LogStoreUD="mine" /></targets>
              <rules><logger name="*" target="Cloud" levels="Warn" /></rules>
            </xmllog>
            """);
        KXLogManager.GetLogger("A").Warn("one");
        KXLogManager.Flush();
        // The target's own LogStoreUD wins over the "s" of the settings.
        Assert.Contains(host.Lines, one => one.Contains("[Cloud] 仓库[mine]"));
        // Sending fails here; the line must be held for another try and the failure told on the
        // console.
        Assert.Contains(host.Lines, one => one.StartsWithG("warn ALiYunLog Seq#0 PutLogs错误, 1个日志会延迟重试。System.Exception: kupziyb"));
    });

    private sealed class CloudSettings : IALiCloudBasicSettings
    {
        public string? EndPoint => "log.example";
        public string? AccesskeyId => "id";
        public string? AccessKey => "key";
        public string Project => "p";
        public string LogStore => "s";
    }

    /// <summary>
    /// DispatchProxy derives a class from this one at run time, so it can't be sealed and needs a
    /// constructor without parameters.
    /// </summary>
    public class FolderMaker : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? asked, object?[]? args)
        {
            // Members that return a value type give its zero value. String members, the log folder
            // among them, give the folder of DamagedConfig.
            if (asked!.ReturnType != typeof(string))
                return Activator.CreateInstance(asked.ReturnType);
            if (asked.Name == "get_XmlLogFolder")
            {
                // Join keeps the caller inside the getter until the other thread has logged, which
                // is the situation the test needs.
                var maker = new Thread(static () => KXLogManager.GetLogger("Maker").Info("made"));
                maker.Start();
                maker.Join();
            }
            return Path.GetDirectoryName(DamagedConfig);
        }
    }

    /// <summary>
    /// Built from the process number, so code outside and inside FreshBase.Run arrives at the same
    /// path without passing it on.
    /// </summary>
    private static string DamagedConfig => Path.Combine(Path.GetTempPath(), $"base-tests-{Environment.ProcessId}", "damaged.xml");
}
