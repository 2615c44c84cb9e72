/*
 * Runs the rounds of a link in one asynchronous loop. RunAsync starts RunAsyncInner, which sets
 * the link up and then waits until SendQueue gets something or the time from CalcUpdateTimeout is
 * up, and does one round. The loop ends when the status is no longer alive or an exception comes,
 * and cleaning up and the report follow in both cases.
 */
namespace KXFrameWork.Net;

/// <summary>A link that runs as a task: it takes a thread only while it has something to do.</summary>
internal sealed class KCPClientASyncImpl(uint displayName, bool traceMe, LinkLogs logs, object? state, RecvDataHandler? recvData)
    : KCPClientAbstract(displayName, traceMe, logs, state, recvData, new(16)), IKXNetClientASync
{
    public Task MainTask { get; private set; } = Task.CompletedTask;

    protected override string TypeDisplay => "异步";
    protected override string SilenceMessage => "超时(APP{0:0.000}S)".f(DebugInfo.FromLastAppSend);

    public Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        // Outside the task, so a second use throws at the caller and leaves MainTask as it was.
        ThrowIfConnectedBefore();
        return MainTask = Task.Run(() => RunAsyncInner(serverEndPoint, localSessionId, handShakeData, hv));
    }

    private async Task RunAsyncInner(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        try
        {
            Setup(serverEndPoint, localSessionId, handShakeData, hv);
            Start_MT();
            Task filled = SendQueue.EnqueueEvent!.WaitAsync();
            while (Status.IsDownAlive())
            {
                // SuppressThrowing turns the TimeoutException into a plain return, and IsCompleted
                // then tells which of the two ended the wait. At zero or less the round starts at
                // once.
                if (CalcUpdateTimeout() is > 0 and var wait)
                    await filled.WaitAsync(TimeSpan.FromMilliseconds(wait)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
                var woken = filled.IsCompleted;
                // After a timeout the old wait stays in use, so only one is open at a time. The
                // new one is opened before the round empties the queue, to catch what comes in
                // meanwhile.
                if (woken)
                    filled = SendQueue.EnqueueEvent.WaitAsync();
                Round_MT(woken);
            }
        }
        catch (Exception e)
        {
            ProcessException_MT(e, "KCPClientASyncImpl 出现异常。", "KCPClientASyncImpl 运行出现异常");
        }
        CleanUp();
        this.SafeCreateKCPRunReportAndUpload(KCPSumUploadHost);
    }
}
