namespace KXFrameWork.Net;

/// <summary>A link with a thread of its own, for those who want to wait for its end.</summary>
internal sealed class KCPClientASyncWrapper(uint displayName, bool traceMe, LinkLogs logs, object? state, RecvDataHandler? recvData)
    : KCPClientSyncImpl(displayName, traceMe, logs, state, recvData), IKXNetClientASync
{
    private readonly TaskCompletionSource<bool> _MainTCS = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task MainTask => _MainTCS.Task;

    public Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        Connect(serverEndPoint, localSessionId, handShakeData, hv, (_, _) => _MainTCS.SetResult(true));
        return MainTask;
    }
}
