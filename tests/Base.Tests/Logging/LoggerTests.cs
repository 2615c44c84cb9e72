namespace Base.Tests.Logging;

public sealed class LoggerTests
{
    /// <summary>A logging stack whose loggers write to a list, and fail at the word "fail".</summary>
    private sealed class Stack : KXLogManager
    {
        public List<string> Lines { get; } = [];

        protected override IKXLogger GetLoggerInner(string name) => new Inner(name, Lines);

        private sealed class Inner(string name, List<string> lines) : AbstractKXLogger
        {
            public override object Final => this;
            public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }
            public override bool IsEnabled(KXLogLevel level) => level == KXLogLevel.Debug ? throw new TimeoutException() : level == KXLogLevel.Info;
            public override void Enable(KXLogLevel level, bool on) { }

            protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) =>
                lines.Add(message == "fail" ? throw new TimeoutException() : $"{level} {name} {message.f(args)}{e?.Message}");
        }
    }

    [Fact]
    public void A_logger_used_early_finds_the_stack_later() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = KXLogManager.GetLogger("A");
        Assert.Same(FailBackLogger.Instance, KXLogManager.NoTouch(logger));
        logger.Info("early {0}", 1);
        logger.Info("early {0}");
        Assert.Single(host.Lines, one => one.Contains("找不到KXLogManager"));
        Assert.Equal(["info early 1", "info early {0}"], host.Lines.Where(one => one.StartsWithG("info early")));
        Assert.False(KXLogManager.Binded);

        var stack = new Stack();
        Solo<KXLogManager>.Bind(stack);
        logger.Warn(null, "late {0}", 2);
        logger.Fatal(new Exception("!"), "worse");
        Assert.Equal(["Warn A late 2", "Fatal A worse!"], stack.Lines);
        Assert.Same(logger, KXLogManager.NoTouch(logger));
        Assert.Same(stack, KXLoggerHolder.I);
    });

    [Fact]
    public void A_stack_may_wait_for_a_thread_that_logs_while_it_is_made() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = KXLogManager.GetLogger("A");
        Solo<KXLogManager>.Bind(() =>
        {
            logger.Info("from the maker");
            var worker = new Thread(() => logger.Info("from a worker"));
            worker.Start();
            Assert.True(worker.Join(10_000), "hangs");
            return new Stack();
        }, null);
        logger.Info("after");
        Assert.Equal(["info from the maker", "info from a worker"], host.Lines.Where(one => one.StartsWithG("info from")));
        Assert.Equal(["Info A after"], ((Stack)Solo<KXLogManager>.One!).Lines);
    });

    [Fact]
    public void What_the_stack_loses_reaches_the_console() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        Solo<KXLogManager>.Bind(new Stack());
        var logger = KXLogManager.GetLogger("A");
        logger.Warn("fail");
        logger.Debug("fail");
        Assert.False(logger.IsDebugEnabled);
        Assert.True(logger.IsInfoEnabled);
        Assert.Equal(3, KXLogManager.ExcptionCount);
        var lines = host.Lines.ToList();
        Assert.Equal("warn fail", lines[0]);
        Assert.Equal(4, lines.Count);
        Assert.All(lines.Skip(1), one => Assert.StartsWith("error 日志系统内部异常\r\n", one));
    });

    [Fact]
    public void Without_a_stack_on_purpose_all_names_share_the_console() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use("Log_FailBackLoggerDebug");
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        Assert.Same(KXLogManager.GetLogger("A"), KXLogManager.GetLogger("B"));
        KXLogManager.GetLogger("A").Debug("seen");
        Assert.Equal(["success 应用配置[UseDefaultMiniLogManager]", "info seen"], host.Lines);
    });
}
