/*
 * Checks that log calls on a null logger go to the host, unformatted and without the exception,
 * that debug lines are dropped, and that trace lines arrive as info once TraceOut is set.
 */
namespace Base.Tests.Platform;

public sealed class EarlyLineTests
{
    [Fact]
    public void Lines_reach_the_host_until_there_are_loggers() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = MLibMin.TryGetLogger("Booter");
        Assert.Null(logger);
        logger.SafeInfo("{0}");
        logger.SafeError(new TimeoutException(), "failed");
        logger.SafeDebug("nobody");
        MLibMin.TraceOut = true;
        logger.SafeTrace("details");
        Assert.Equal(["info {0}", "error failed", "info details"], host.Lines);
    });
}
