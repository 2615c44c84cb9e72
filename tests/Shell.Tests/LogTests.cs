/*
 * Checks the way of a log line from the console to a remote watcher and into the log file, and how
 * the log configuration is chosen. LogCatcherBooter passes console lines to the bound IRemoteLog,
 * here a Watcher that can be told to fail. KXLogManagerBinder sets up the file log, and
 * XmlLogHelper copies the chosen configuration to the file that the logging reads.
 */
using System.Runtime.ExceptionServices;
using MLib.Files;

namespace Shell.Tests;

public sealed class LogTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Whoever_watches_gets_each_line_and_a_line_of_the_catcher_never_comes_back()
    {
        var watcher = new Watcher();
        Solo<IRemoteLog>.Bind(watcher);
        LogCatcherBooter.Do();
        EngineConsole.Info("a line");
        EngineConsole.Error("an error");
        EngineConsole.Exception(new TimeoutException("late"));
        Assert.Equal(["Info a line", "Error an error", "Fatal TimeoutException: late"], watcher.Lines.Take(3));
        var before = watcher.Lines.Count;
        // The two signs at the beginning mark a line as the catcher's own. Passing it on could
        // make the catcher answer itself without end.
        EngineConsole.Error("⌘⌘ nobody hears this");
        Assert.Equal(before, watcher.Lines.Count);

        // A broken watcher is told of once and then left alone.
        watcher.Fails = true;
        EngineConsole.Info("another");
        Assert.True(LogCatcherBooter.LogCacherError);
        EngineConsole.Info("and another");
        // The first line after the change fails and sets LogCacherError; the second no longer
        // reaches the watcher, so the count stays at 1.
        Assert.Equal(1, watcher.Failures);
    }

    [Fact]
    public void What_ends_a_game_on_any_thread_is_told()
    {
        var lines = new List<string>();
        void Take(LineKind kind, string text, string? stack) => lines.Add(text);
        EngineConsole.Written += Take;
        // This raises the event for unhandled exceptions without ending the process, so the
        // handler can be tested in place.
        ExceptionHandling.RaiseAppDomainUnhandledExceptionEvent(new InvalidOperationException("as expected"));
        EngineConsole.Written -= Take;
        Assert.Contains("InvalidOperationException: as expected", string.Join('\n', lines));
    }

    [Fact]
    public void What_goes_wrong_in_the_engine_is_in_the_log_once()
    {
        KXLogManagerBinder.DoInBootLoader();
        DefaultLogger.One.Info("The log is there");
        EngineConsole.Warn("a loose plank");
        Mini.Error("a broken bridge {0}", 7);
        DefaultLogger.One.Error("a lost boat");
        // Lines may still wait in memory, so they are flushed before the file is read.
        KXLogManager.Flush();
        var log = Directory.GetFiles(XmlLogConfigFile.Folder, "LOG_*").Max()!.ReadAllText();
        // Splitting gives one piece more than there are matches, so 2 means that the text occurs
        // exactly once, whichever of the three ways it took.
        Assert.Equal((2, 2, 2), (log.Split("a loose plank").Length, log.Split("a broken bridge 7").Length, log.Split("a lost boat").Length));
    }

    [Fact]
    public void The_next_start_takes_the_best_log_configuration()
    {
        Dynamic.XmlLog();
        var stack = Solo<IXmlLogConfigFileHelper>.One!;
        XmlLogHelper.AutoRefreshXmlLogConfig();
        // ReadAllText drops a byte order mark, so the built-in text has to lose its own before the
        // two are compared.
        Assert.Equal(stack.DefaultXmlLogConfig.Trim('\uFEFF'), File.ReadAllText(stack.ConfigFile));
        Assert.Contains("程序内置的配置", XmlLogHelper.Status);

        XmlLogHelper.SaveXmlLogConfigLocal("\uFEFF<xmllog own='1' />");
        Assert.Equal("<xmllog own='1' />", File.ReadAllText(stack.ConfigFile));
        XmlLogHelper.DevConfig1.WriteAllText("<xmllog dev='1' />");
        // The developer's file wins over the saved local one, but only once the configuration is
        // refreshed.
        XmlLogHelper.AutoRefreshXmlLogConfig();
        Assert.Equal("<xmllog dev='1' />", File.ReadAllText(stack.ConfigFile));

        File.Delete(XmlLogHelper.DevConfig1);
        // A blank text deletes the local configuration. With the developer's file gone too, the
        // built-in one is back without a separate refresh.
        XmlLogHelper.SaveXmlLogConfigLocal(" ");
        Assert.False(File.Exists(XmlLogHelper.LocalConfig));
        Assert.Contains("程序内置的配置", XmlLogHelper.Status);
    }

    private static class Dynamic
    {
        public static void XmlLog()
        {
            XmlLogALiLogAdapter.Link();
            Solo<IXmlLogCoreContext>.Bind<XmlLogCoreContextImpl>();
        }
    }

    /// <summary>Others may have something to say on their threads.</summary>
    private sealed class Watcher : IRemoteLog
    {
        /// <summary>
        /// The test compares lines exactly, so Wanted accepts only those from the thread that made
        /// the watcher.
        /// </summary>
        private readonly int thread = Environment.CurrentManagedThreadId;

        public List<string> Lines { get; } = [];
        public bool Fails { get; set; }
        public int Failures { get; private set; }
        public bool Wanted => Environment.CurrentManagedThreadId == thread;
        public string Status => "";

        public void TryRemoteLog(KXLogLevel level, string text, string stack)
        {
            if (Fails)
            {
                // Counted before the throw, so the test can tell a watcher that was called from
                // one left alone.
                Failures++;
                throw new TimeoutException();
            }
            Lines.Add($"{level} {text}");
        }
    }
}
