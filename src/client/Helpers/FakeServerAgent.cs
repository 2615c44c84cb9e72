/*
 * Finds a static service by message type, answer type and operation name, and runs it within the
 * call, so the answer arrives before CallEx returns.
 */
namespace K7.FakeServer;

/// <summary>Answers with the services of this program, at once.</summary>
public sealed class FakeServerAgent : SingletonI<FakeServerAgent, IServerAgent>, IServerAgent
{
    /// <summary>
    /// The first code means that no service matched, the second that an exception was caught.
    /// </summary>
    private const int NoSuchMethod = 1001, Failed = 1003;

    public void CallEx<TIn, TOut>(TIn input, Action<TOut?> callback, Action<int, string> errorCallback, string method)
    {
        try
        {
            // The declared types count here, not the runtime type of the input.
            if (TolvarCenter.FindRunner(typeof(TIn), typeof(TOut), method) is { } runner)
                callback((TOut?)runner.ExecStatic(input));
            else
                errorCallback(NoSuchMethod, $"找不到 {typeof(TOut).GetSourceName()} {method}({typeof(TIn).GetSourceName()})");
        }
        catch (Exception e)
        {
            errorCallback(Failed, e.Message);
        }
    }

    /// <summary>
    /// Needs no queue, since an earlier call has its answer before it returns.
    /// </summary>
    public void CallExInQueue<TIn, TOut>(TIn input, Action<TOut?> callback, Action<int, string> errorCallback, string method) =>
        CallEx(input, callback, errorCallback, method);

    public void SetUrl(string url) { }
}
