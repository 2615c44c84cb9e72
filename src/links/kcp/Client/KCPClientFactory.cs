namespace KXFrameWork.Net;

/// <summary>Makes links to room servers. Each link connects once.</summary>
public static class KCPClientFactory
{
    /// <summary>Whose messages and datagrams are traced, see <see cref="KCPClientLoggers"/>. Any thread may ask.</summary>
    public static Func<IPlayerLink, bool>? NeedTraceFunc { get; set; }

    /// <param name="displayName">Names the link in logs, here and on the server.</param>
    /// <param name="state">The caller's, see <see cref="IPlayerLink.State"/>.</param>
    public static IPlayerLinkClientSync CreateSync(uint displayName, object? state, RecvDataHandler? recvData) =>
        new KCPClient(displayName, state, recvData);

    /// <inheritdoc cref="CreateSync"/>
    public static IKXNetClientASync CreateASync(uint displayName, object? state, RecvDataHandler? recvData) =>
        new KCPClient(displayName, state, recvData);
}
