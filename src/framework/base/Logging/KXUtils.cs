namespace MLib;

/// <summary>
/// What tools and checks report with: lines go to the bound <see cref="IKXUtilsLog"/>, and errors are counted, so that a
/// test can expect one or stop at the first that nobody expected.
/// </summary>
public static class KXUtils
{
    private static readonly TextMemory<bool> firstErrors = new();
    private static int errorSeq;
    private static volatile bool errorExpected;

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

    /// <summary>An error that nobody expects fails an assertion.</summary>
    public static bool StopOnUnexpectedError { get; set; }

    /// <summary>How many errors <see cref="LogError"/> wrote.</summary>
    public static int ErrorSeq => Volatile.Read(ref errorSeq);

    /// <summary>The action has to log an error, on whatever thread.</summary>
    public static void ExpectError(string memo, Action action)
    {
        Log("期望发生错误！！！");
        var before = ErrorSeq;
        errorExpected = true;
        try { action(); }
        finally { errorExpected = false; }
        if (ErrorSeq == before)
            Assert(false, "期望发生错误，然而没有发生：" + memo);
    }

    /// <summary>The action has to throw a T.</summary>
    /// <param name="memo">Tells readers what is tried.</param>
    public static void ExceptException<T>(string memo, Action action) where T : Exception
    {
        Log("期望发生异常");
        Exception? caught = null;
        try { action(); }
        catch (Exception e) { caught = e; }
        if (caught is T)
        {
            LogException(caught);
            LogSuccess("异常如期发生，OK；");
        }
        else if (caught is not null)
            Assert(false, "异常类型不对，期望：{0}，获得{1}。", typeof(T), caught.GetType());
        else
            Assert(false, "期望发生异常, 然而没有发生异常");
    }

    /// <summary>Tries out the checks above, with errors in the log that are meant.</summary>
    public static void SelfTest(Action<string> displayAction)
    {
        const string failed = "KXUTils自测没有通过";
        var before = StopOnUnexpectedError;
        StopOnUnexpectedError = true;
        try
        {
            if (!Fails(() => LogError("dddd")))
                throw new Exception(failed);
            displayAction("捕获到不期望的Error");
            if (!Fails(() => ExpectError("", Mini.DummyAction)))
                throw new Exception(failed);
            displayAction("【希望错误，但是没有发生。】也是一种错误。这种错误被成功捕获。");
            ExpectError("", () => LogError("dddd"));
            Log("KXUtils自测通过");
            displayAction("KXUtils自测通过");
        }
        finally
        {
            StopOnUnexpectedError = before;
        }

        static bool Fails(Action action)
        {
            try { action(); }
            catch (Exception) { return true; }
            return false;
        }
    }
}
