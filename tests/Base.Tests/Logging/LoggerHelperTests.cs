/*
 * Checks the logger extensions that limit repeats, choose a level or mark success, and the KXUtils
 * helpers that expect errors. Most tests install a fake host, log through a console logger and
 * compare the host's lines, where the first word is the level that reached the console. Static
 * switches are changed inside FreshBase.Run.
 */
namespace Base.Tests.Logging;

public sealed class LoggerHelperTests
{
    [Fact]
    public void A_text_is_written_once_whoever_writes_it() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;
        var (a, b) = (KXLogManager.GetLogger("A"), KXLogManager.GetLogger("B"));
        // Choosing the default manager writes a line of its own, which would spoil the exact
        // comparison below.
        host.Lines.Clear();
        Assert.True(a.WarnOnce("x{0}", 1));
        // The finished text counts, not the format or the logger: "x{0}" with 1 and "x1" are the
        // same warning. The error below has the same text but is remembered apart.
        Assert.False(b.WarnOnce("x1"));
        Assert.True(b.ErrorOnce("x{0}", 1));
        // With Debug off nothing is written and the text is not used up, so both calls return true
        // and "y" can still appear once Debug is on.
        Assert.True(a.DebugOnce("y") && a.DebugOnce("y"));
        a.IsDebugEnabled = true;
        Assert.True(a.DebugOnce("y"));
        Assert.False(a.DebugOnce("y"));
        var told = false;
        Assert.True(a.WarnOnce(ref told, "z"));
        // The flag alone decides here, so a different text is held back too.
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
        for (var i = 0; i < 3; i++)
            logger.ErrorByInterval(0, "{0} {1}", "断线", 7);
        // Same finished text as the errors above, but counted apart by level, so it starts again
        // at 1.
        logger.WarnByInterval(0, "断线 7");
        logger.FatalByInterval(0, "{braces}");
        Assert.Equal(["error 断线 7..ම..共1次ඉ", "warn 断线 7..ම..共1次ඉ", "error {braces}..ම..共1次ඉ"], host.Lines);
    });

    [Fact]
    public void A_counted_text_is_due_again_after_the_interval()
    {
        var text = default(KXLoggerHelper.LastLogInfo);
        int[] seconds = [3, 4, 7, 8, 9, 13];
        // A due call returns the calls so far, others 0: the call at 8 comes 5 seconds after 3 and
        // is the fourth, the one at 13 is the sixth.
        Assert.Equal([1, 0, 0, 4, 0, 6], seconds.Select(now => text.Next(now, interval: 5)));
    }

    [Fact]
    public void Marks_and_choices() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = FailBackLogger.Instance;
        logger.Success("a{0}", 1);
        logger.SuccessIf("b{0}");
        Mini.KXLowGreen = true;
        logger.SuccessIf("c");
        // The false choice, Info, is written only while Debug is on, as "d" shows further down.
        logger.WarnOrInfo(false, "silent without Debug lines");
        logger.InfoOrDebug(false, "silent");
        logger.IsDebugEnabled = true;
        logger.WarnOrInfo(false, "d");
        logger.WarnOrError(true, new Exception("e"), "f");
        // The value is returned unchanged, so logging can sit inside an expression.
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
        Assert.Equal(2, KXUtils.ErrorSeq);

        KXUtils.LogError("alone");
        KXUtils.ExceptException<TimeoutException>("", () => throw new TimeoutException());
        Assert.Contains("info ₪异常如期发生，OK；", host.Lines);
        Assert.Equal("期望发生异常, 然而没有发生异常",
            Assert.Throws<Exception>(() => KXUtils.ExceptException<TimeoutException>("", () => { })).Message);
        // Assert.Throws wants the exact type, so the IOException must arrive as a plain Exception.
        Assert.Throws<Exception>(() => KXUtils.ExceptException<TimeoutException>("", () => throw new IOException()));

        KXUtils.StopOnUnexpectedError = true;
        // With the stop switch on, ExpectError lets the original exception through instead of
        // absorbing it.
        Assert.Throws<IOException>(() => KXUtils.ExpectError("", () => throw new IOException()));
        Assert.Equal("发生未期望的错误", Assert.Throws<Exception>(() => KXUtils.LogError("x")).Message);
    });
}
