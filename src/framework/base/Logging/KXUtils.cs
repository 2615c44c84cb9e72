namespace MLib;

/// <summary>
/// What tools and checks report with: lines go to the bound <see cref="IKXUtilsLog"/>, and errors are counted, so that a
/// test can expect one or stop at the first that nobody expected.
/// </summary>
public static partial class KXUtils
{
    private static readonly TextMemory<bool> firstErrors = new();

    private static IKXUtilsLog Sink => Solo<IKXUtilsLog>.One ?? KXUtilsKXLogImpl.Instance;

    public static void Log(string format) => Sink.Log(format);
    public static void Log(string format, params object?[] args) => Sink.LogEx(format, args);
    public static void LogSuccess(string format, params object?[] args) => Sink.LogSuccess(format, args);
    public static void LogWarning(string format, params object?[] args) => Sink.LogWarning(format, args);
    public static void LogException(Exception e) => Sink.LogException(e);

    /// <summary>Fails afterwards if <see cref="StopOnUnexpectedError"/> is set and nobody expects an error.</summary>
    public static void LogError(string format, params object?[] args)
    {
        Sink.LogError(format, args);
        Interlocked.Increment(ref errorSeq);
        if (StopOnUnexpectedError && !errorExpected)
            Assert(false, "发生未期望的错误");
    }

    /// <summary>True when the text comes for the first time.</summary>
    public static bool FirstError(string errorMsg) =>
        firstErrors.Update(errorMsg, static (ref bool seen) => !seen && (seen = true));

    public static void LogFirstError(string format, params object?[] args)
    {
        var text = LogText.Format(format, args);
        if (FirstError(text))
            LogError(text);
    }

    public static void Assert(bool condition) => Assert(condition, "");
    public static void Assert(bool condition, string format, params object?[] args) => Sink.Assert(condition, format, args);

    /// <summary>For hot paths: costs nothing as long as it holds.</summary>
    public static void AssertNoGC(bool condition)
    {
        if (!condition)
            throw new Exception("Assert异常");
    }

    // Timers whose lines go where all these lines go, or to a logger.

    public static ExeTimer ExeTimer(string? desc) => MLib.ExeTimer.GetFullIndent(desc, Log);
    public static ExeTimer ExeTimer(string? desc, IKXLogger logger) => MLib.ExeTimer.GetFullIndent(desc, logger);
    public static ExeTimer ExeTimerEnd(string? desc) => MLib.ExeTimer.GetEndIndent(desc, Log);
    public static ExeTimer ExeTimerEnd(string? desc, IKXLogger logger) => MLib.ExeTimer.GetEndIndent(desc, logger);
    public static ExeTimer ExeTimerSilent(string? desc) => MLib.ExeTimer.GetSilent(desc);

    /// <summary>Where a part that is itself this far brings the whole, which it takes from begin to end.</summary>
    public static float CalcProgress(float begin, float end, float me) => begin + (end - begin) * me;
}
