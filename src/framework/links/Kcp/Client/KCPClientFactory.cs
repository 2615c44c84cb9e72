namespace KXFrameWork.Net;

/// <summary>Makes links to room servers. Each link connects once.</summary>
public static class KCPClientFactory
{
    /// <summary>Which links are traced, see <see cref="KCPClientLoggers"/>. Any thread may ask.</summary>
    public static Func<IPlayerLink, bool>? NeedTraceFunc { get; set; }

    /// <summary>A link with a thread of its own.</summary>
    /// <param name="displayName">Names the link in logs, here and on the server.</param>
    /// <param name="state">The caller's, see <see cref="IPlayerLink.State"/>.</param>
    public static IPlayerLinkClientSync CreateSync(uint displayName, object? state, RecvDataHandler? recvData) =>
        CreateSync(displayName, traceMe: false, 0, 0, 0, state, recvData);

    /// <inheritdoc cref="CreateSync(uint, object?, RecvDataHandler?)"/>
    /// <param name="traceMe">Traces this link, here and on the server.</param>
    /// <param name="appSRLogMaxSize">Notes so many messages, or what all links note at least; see <see cref="LinkLogs"/>.</param>
    /// <param name="segLogMaxSize">The same for segments, in bytes.</param>
    /// <param name="udpRecvRecordMemSize">The same for datagrams, in bytes.</param>
    public static IPlayerLinkClientSync CreateSync(
        uint displayName, bool traceMe, int appSRLogMaxSize, int segLogMaxSize, int udpRecvRecordMemSize, object? state, RecvDataHandler? recvData) =>
        new KCPClientSyncImpl(displayName, traceMe, LinkLogs.Default(appSRLogMaxSize, segLogMaxSize, udpRecvRecordMemSize), state, recvData);

    /// <summary>A link that runs as a task, and takes no thread while it waits.</summary>
    /// <inheritdoc cref="CreateSync(uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(uint displayName, object? state, RecvDataHandler? recvData) =>
        CreateASync(wrapper: false, displayName, state, recvData);

    /// <inheritdoc cref="CreateASync(uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(
        uint displayName, bool traceMe, int appSRLogMaxSize, int segLogMaxSize, int udpRecvRecordMemSize, object? state, RecvDataHandler? recvData) =>
        CreateASync(wrapper: false, displayName, traceMe, appSRLogMaxSize, segLogMaxSize, udpRecvRecordMemSize, state, recvData);

    /// <param name="wrapper">It has a thread of its own all the same.</param>
    /// <inheritdoc cref="CreateASync(uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(bool wrapper, uint displayName, object? state, RecvDataHandler? recvData) =>
        CreateASync(wrapper, displayName, traceMe: false, 0, 0, 0, state, recvData);

    /// <inheritdoc cref="CreateASync(bool, uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(
        bool wrapper, uint displayName, bool traceMe, int appSRLogMaxSize, int segLogMaxSize, int udpRecvRecordMemSize, object? state,
        RecvDataHandler? recvData)
    {
        var logs = LinkLogs.Default(appSRLogMaxSize, segLogMaxSize, udpRecvRecordMemSize);
        return wrapper
            ? new KCPClientASyncWrapper(displayName, traceMe, logs, state, recvData)
            : new KCPClientASyncImpl(displayName, traceMe, logs, state, recvData);
    }
}
