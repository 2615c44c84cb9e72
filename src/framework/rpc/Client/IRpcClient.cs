namespace KXFrameWork.Rpc;

/// <summary>
/// The connection to a server. Applications call its methods with <see cref="RpcClientEx"/>. Of its 8 queues, 0 takes any
/// number of calls at once and the others take one at a time.
/// </summary>
public interface IRpcClient : IDisposable
{
    string Protocol { get; }
    bool Destroyed { get; }
    object SyncObj { get; }
    IRpcClientContext ClientContext { get; }
    string? URL { get; }

    /// <summary>Numbers the clients of the process, from 0.</summary>
    int Seq { get; }

    /// <summary>Numbers the connections of this client, from 0.</summary>
    int ConSeq { get; }

    /// <summary>The number of the newest call. A client that takes the place of another goes on from there: to the server, a number that comes again is the same call.</summary>
    int LastCall { get; set; }

    /// <summary>Stays true when the link breaks by itself: the context learns of that.</summary>
    bool IsConnected { get; }
    RpcClientStatus Status { get; }

    /// <summary>Ends the client for good. Calls that wait for their reply fail.</summary>
    /// <param name="noCallback">Changes nothing: no call is left without an answer.</param>
    void Destroy(string reason, bool noCallback);

    /// <summary>A connection that can't be made is no exception; the status tells.</summary>
    Task<RpcClientStatus> Connect();

    /// <summary>Calls that wait for their reply fail. The client can connect again.</summary>
    void Disconnect();

    /// <summary>Tears the link down as if the network had failed.</summary>
    void AbortFromLowest(string reason);

    /// <summary>
    /// Returns at once. Later either the result goes to the first two callbacks or the record, with what went wrong, to
    /// the last one.
    /// </summary>
    /// <exception cref="AppCodeBugException">Another call is on the queue.</exception>
    void Call<T>(
        CallInfoComplex ci, Action<IRpcClient, T>? callback, Action<T>? callbackB, Action<CallInfo>? errorCallback, bool bShowLoading);

    /// <inheritdoc cref="Call{T}"/>
    void Call(
        CallInfoComplexVoid ci, Action<IRpcClient>? callback, Action? callbackB, Action<CallInfo>? errorCallback, bool bShowLoading);

    /// <summary>The next number of a queue's calls, from 1.</summary>
    int GetQueueSeq(int queueId);

    /// <summary>For applications: keeps a queue for a group of calls, until it is disposed.</summary>
    Task<IDisposable> LockQueueAsync(int queueId);

    /// <summary>Taken by each call for itself.</summary>
    Task<IDisposable> LockQueueAsyncInner(int queueId);

    /// <summary>Counts a call that waits or runs, until it is disposed.</summary>
    IDisposable GetWaitingOrRunningTag(int qid, string method);

    int GetWaiting(int qid);

    /// <summary>The most that ever waited or ran at a time.</summary>
    int GetMax(int qid);

    bool IsQueueIdle(int qid, out CallInfo? ci);
}

public enum RpcClientStatus
{
    Disconnected = 0,
    Connecting = 1,
    Connected = 2,
    /// <summary>For good.</summary>
    Destroyed = 3,
}

/// <summary>A call that failed, with its record.</summary>
public class RpcExceptionClient(CallInfo callInfo) : Exception($"[{callInfo.ErrorCode}] {callInfo.ErrorMsg}")
{
    public CallInfo CallInfo => callInfo;
    public ErrorCode ErrorCode => callInfo.ErrorCode;
    public string? ErrorMsg => callInfo.ErrorMsg;
}

/// <summary>The methods of a service as methods of an object: see <see cref="ServiceStubGen"/>.</summary>
public interface IServiceWrapper
{
    IRpcClient RpcClient { get; set; }
}

public static class ServiceExt
{
    /// <summary>The client as one of the services that it reaches: <c>client.AsApi&lt;RoomApi&gt;().Enter("大厅", 3)</c>.</summary>
    public static T AsApi<T>(this IRpcClient rcRpcClient) where T : IServiceWrapper, new() => new() { RpcClient = rcRpcClient };
}
