namespace MLib;

public static partial class KXUtils
{
    private static int errorSeq;
    private static volatile bool errorExpected;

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
