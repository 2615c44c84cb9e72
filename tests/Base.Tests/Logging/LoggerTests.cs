/*
 * Checks how loggers find the logging stack, what happens to lines when there is none or it fails,
 * and the helpers built on top. A logger handed out early writes to the console through
 * FailBackLogger until a KXLogManager is bound to Solo, then the same object writes to that
 * manager. Lines and exceptions that the stack loses go to the console as well, which FakeHost
 * records. The later classes cover repeat limits, level choices, expected errors and broken
 * formats. Binding and switches are static, so the tests that change them run inside
 * FreshBase.Run.
 */
namespace Base.Tests.Logging;

public sealed class LoggerTests
{
    /// <summary>A logging stack whose loggers write to a list, and fail at the word "fail".</summary>
    private sealed class Stack : KXLogManager
    {
        /// <summary>
        /// Shared by the loggers of this stack, so the order of lines across names can be checked.
        /// </summary>
        public List<string> Lines { get; } = [];

        protected override IKXLogger GetLoggerInner(string name) => new Inner(name, Lines);

        private sealed class Inner(string name, List<string> lines) : AbstractKXLogger
        {
            public override object Final => this;
            public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }
            /// <summary>
            /// Asking about Debug throws, to show that even the question is guarded. Warn and Fatal
            /// get false here, yet their lines are still expected in the stack.
            /// </summary>
            public override bool IsEnabled(KXLogLevel level) => level == KXLogLevel.Debug ? throw new TimeoutException() : level == KXLogLevel.Info;
            public override void Enable(KXLogLevel level, bool on) { }

            /// <summary>
            /// The throw happens while the argument of Add is worked out, so a failing line leaves
            /// no trace in the list. Only the bare message "fail" triggers it.
            /// </summary>
            protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args) =>
                lines.Add(message == "fail" ? throw new TimeoutException() : $"{level} {name} {message.f(args)}{e?.Message}");
        }
    }

    [Fact]
    public void A_logger_used_early_finds_the_stack_later() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = KXLogManager.GetLogger("A");
        // NoTouch shows where the logger leads now without binding a stack: the console before,
        // the logger itself once the stack is there.
        Assert.Same(FailBackLogger.Instance, KXLogManager.NoTouch(logger));
        logger.Info("early {0}", 1);
        logger.Info("early {0}");
        // Two lines were logged, but the missing stack is reported only once.
        Assert.Single(host.Lines, one => one.Contains("找不到KXLogManager"));
        // Without arguments the format is written as it stands, so "{0}" survives.
        Assert.Equal(["info early 1", "info early {0}"], host.Lines.Where(one => one.StartsWithG("info early")));
        // Logging early must not settle the binding, or the stack below would come too late.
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
        // The factory logs on its own thread and then waits for a worker that logs. If a log call
        // waited for the unfinished stack, the worker would wait for the factory and the factory
        // for the worker.
        Solo<KXLogManager>.Bind(() =>
        {
            logger.Info("from the maker");
            var worker = new Thread(() => logger.Info("from a worker"));
            worker.Start();
            // The time limit turns such a deadlock into a failed test instead of a run that never
            // ends.
            Assert.True(worker.Join(10_000), "hangs");
            return new Stack();
        }, null);
        logger.Info("after");
        Assert.Equal(["info from the maker", "info from a worker"], host.Lines.Where(one => one.StartsWithG("info from")));
        // Lines logged during the making went to the console and are not repeated into the new
        // stack.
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
        // The exception from IsEnabled is swallowed and read as false, at the price of one more
        // counted exception.
        Assert.False(logger.IsDebugEnabled);
        Assert.True(logger.IsInfoEnabled);
        // One each for Warn, Debug and IsDebugEnabled; IsInfoEnabled succeeds. With the rescued
        // warning that makes 1 + 3 = 4 console lines.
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
        // The switch given to the host lets Debug through, and the console shows it as info. The
        // first line comes from setting the configuration.
        Assert.Equal(["success 应用配置[UseDefaultMiniLogManager]", "info seen"], host.Lines);
    });
}

public sealed class LoggerHelperTests
{
    [Fact]
    public void A_text_is_written_once_whoever_writes_it() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var (a, b) = (KXLogManager.GetLogger("A"), KXLogManager.GetLogger("B"));
        // Drops the line written when the default manager was chosen, so that only the lines under
        // test are compared.
        host.Lines.Clear();
        Assert.True(a.WarnOnce("x{0}", 1));
        // Repeats are found by level and finished text across loggers: "x{0}" with 1 has already
        // used up the warning "x1", but not the error "x1".
        Assert.False(b.WarnOnce("x1"));
        Assert.True(b.ErrorOnce("x{0}", 1));
        // A disabled Debug call returns true without remembering the text; otherwise "y" would be
        // lost when Debug is turned on.
        Assert.True(a.DebugOnce("y") && a.DebugOnce("y"));
        a.IsDebugEnabled = true;
        Assert.True(a.DebugOnce("y"));
        Assert.False(a.DebugOnce("y"));
        var told = false;
        Assert.True(a.WarnOnce(ref told, "z"));
        Assert.False(a.WarnOnce(ref told, "other"));
        Assert.Equal(["warn x1", "error x1", "info y", "warn z"], host.Lines);
    });

    [Fact]
    public void A_repeated_text_is_counted_in_between() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var logger = KXLogManager.GetLogger("A");
        host.Lines.Clear();
        // Three calls leave one line, ending in the count 1; the repeats add none.
        for (var i = 0; i < 3; i++)
            logger.ErrorByInterval(0, "{0} {1}", "断线", 7);
        logger.WarnByInterval(0, "断线 7");
        // The console has no level of its own for Fatal here and shows error. Text without
        // arguments keeps its braces.
        logger.FatalByInterval(0, "{braces}");
        Assert.Equal(["error 断线 7..ම..共1次ඉ", "warn 断线 7..ම..共1次ඉ", "error {braces}..ම..共1次ඉ"], host.Lines);
    });

    [Fact]
    public void A_counted_text_is_due_again_after_the_interval()
    {
        var text = default(KXLoggerHelper.LastLogInfo);
        int[] seconds = [3, 4, 7, 8, 9, 13];
        // The result is the running total when 5 seconds have passed since the last due call, else
        // 0. From 3 the next due time is 8, with total 4; from 8 it is 13, with total 6.
        Assert.Equal([1, 0, 0, 4, 0, 6], seconds.Select(now => text.Next(now, interval: 5)));
    }

    [Fact]
    public void Marks_and_choices() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = FailBackLogger.Instance;
        logger.Success("a{0}", 1);
        // Without KXLowGreen this is a plain info line; after the switch below it carries the
        // success mark.
        logger.SuccessIf("b{0}");
        Mini.KXLowGreen = true;
        logger.SuccessIf("c");
        logger.WarnOrInfo(false, "silent without Debug lines");
        logger.InfoOrDebug(false, "silent");
        logger.IsDebugEnabled = true;
        logger.WarnOrInfo(false, "d");
        logger.WarnOrError(true, new Exception("e"), "f");
        Assert.Equal(3, 3.InfoToLogger(logger, "{0:00}"));
        Assert.Equal("{0}", "{0}".DebugToLogger(logger));
        Assert.Equal(
            ["info ₪a1", "info b{0}", "info ₪c", "info d", "warn f\r\nSystem.Exception: e", "info 03", "info {0}"],
            host.Lines);
    });

    [Fact]
    public void Errors_can_be_expected() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var told = new List<string>();
        KXUtils.SelfTest(told.Add);
        Assert.Equal("KXUtils自测通过", told.Last());
        // SelfTest raises the error count by two on its way, so this must be read before the calls
        // below log more.
        Assert.Equal(2, KXUtils.ErrorSeq);

        KXUtils.LogError("alone");
        KXUtils.ExceptException<TimeoutException>("", () => throw new TimeoutException());
        Assert.Contains("info ₪异常如期发生，OK；", host.Lines);
        Assert.Equal("期望发生异常, 然而没有发生异常",
            Assert.Throws<Exception>(() => KXUtils.ExceptException<TimeoutException>("", () => { })).Message);
        // An error of another type does not satisfy the expectation and must surface as exactly
        // Exception.
        Assert.Throws<Exception>(() => KXUtils.ExceptException<TimeoutException>("", () => throw new IOException()));

        // Set last, because LogError throws from here on while "alone" above had to pass.
        KXUtils.StopOnUnexpectedError = true;
        Assert.Throws<IOException>(() => KXUtils.ExpectError("", () => throw new IOException()));
        Assert.Equal("发生未期望的错误", Assert.Throws<Exception>(() => KXUtils.LogError("x")).Message);
    });
}

public sealed class LogLineTests
{
    /// <summary>
    /// Fails during formatting itself, after the format string has been accepted.
    /// </summary>
    private sealed class Bad
    {
        public override string ToString() => throw new InvalidOperationException("no text");
    }

    public static TheoryData<string?, object?[]> Formats => new()
    {
        { "{1}", [1] },
        { "{", [1] },
        { "{0", [null] },
        { "{0:Q}", [DateTime.MinValue, 1] },
        { "{0}", [new Bad()] },
        { "{2147483648}", ["x"] },
        { "{} {x}", [] },
        { null, [1] },
        { null, [] },
        { "{0}{0}", [] },
    };

    [Theory]
    [MemberData(nameof(Formats))]
    public void No_line_throws_whatever_its_format(string? format, object?[] args)
    {
        // Passed to the overloads that take an exception, so joining its text to a broken line is
        // covered too.
        var e = new Exception("e");
        Mini.Info(format!, args);
        Mini.Gray(format!, args);
        Mini.Success(format!, args);
        Mini.Warn(e, format!, args);
        Mini.Error(e, format!, args);
        Mini.WriteLineError(e, format!, args);
        AdvBootLogger.Trace(format!, args);
        MLibBasicSupportWin.Instance.Info(format!, args);
        foreach (var logger in new[] { DefaultLogger.Test, FailBackLogger.Instance })
        {
            logger.Trace(format!, args);
            logger.Debug(format!, args);
            logger.Info(format!, args);
            logger.Warn(e, format!, args);
            logger.Error(format!, args);
            logger.Fatal(e, format!, args);
        }
    }
}
