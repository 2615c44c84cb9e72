/*
 * Answers server calls inside this process: CallEx finds a runner by input type, result type and
 * method name, runs it, and hands over the result before returning. CallExInQueue forwards to it,
 * so nothing waits in a queue.
 */
using K7.ServerAPI;

namespace K7.FakeServer;

/// <summary>Answers with the services of this program, at once.</summary>
public sealed class FakeServerAgent : SingletonI<FakeServerAgent, IServerAgent>, IServerAgent
{
    private const int NoSuchMethod = 1001, Failed = 1003;

    public void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method)
    {
        // The callback runs inside this try as well, so an exception it throws is also reported as
        // Failed.
        try
        {
            if (TolvarCenter.FindRunner(typeof(T), typeof(TR), method) is { } runner)
                callback((TR)runner.ExecStatic(input)!);
            else
                errorCallback?.Invoke(NoSuchMethod, $"找不到 {typeof(TR).GetSourceName()} {method}({typeof(T).GetSourceName()})");
        }
        catch (Exception e)
        {
            errorCallback?.Invoke(Failed, e.Message);
        }
    }

    public void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method) =>
        CallEx(input, callback, errorCallback, method);
}
