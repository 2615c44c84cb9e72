/*
 * Feeds broken formats and arguments to the static log methods and to two loggers; there are no
 * asserts, so a case passes when no call throws.
 */
namespace Base.Tests.Logging;

public sealed class LogLineTests
{
    private sealed class Bad
    {
        public override string ToString() => throw new InvalidOperationException("no text");
    }

    /// <summary>
    /// The cases cover an index past the arguments, unclosed braces, a bad date format, an argument
    /// whose ToString throws, an index one above int.MaxValue, braces without a number, and null
    /// formats with and without arguments.
    /// </summary>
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
        var e = new Exception("e");
        Mini.Info(format!, args);
        Mini.Gray(format!, args);
        Mini.Success(format!, args);
        Mini.Warn(e, format!, args);
        Mini.Error(e, format!, args);
        Mini.WriteLineError(e, format!, args);
        AdvBootLogger.Trace(format!, args);
        MLibBasicSupportWin.Instance.Info(format!, args);
        // Both loggers get the same calls, so a format guarded in only one of them still fails the
        // case.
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
