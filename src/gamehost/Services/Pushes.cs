namespace GameHost.Services;

/// <summary>What the host tells clients unasked. Who is gone by now misses it.</summary>
internal static class Pushes
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Pushes");

    public static void Send<T>(RpcServerSession? connection, string method, T message) =>
        Send(connection, method, to => to.NotifyAsync(method, message));

    public static void Send<T0, T1>(RpcServerSession? connection, string method, T0 first, T1 second) =>
        Send(connection, method, to => to.NotifyAsync2(method, first, second));

    private static void Send(RpcServerSession? connection, string method, Func<RpcServerSession, Task> send)
    {
        if (connection is { Disconnected: false })
            _ = SendSafely(connection, method, send);
    }

    public static void SendTo<T>(int uid, string method, T message) => Send(Host.Current.Sessions.ConnectionOf(uid), method, message);

    public static void SendToAll<T>(string method, T message)
    {
        foreach (var connection in Host.Current.Sessions.Connections)
            Send(connection, method, message);
    }

    private static async Task SendSafely(RpcServerSession connection, string method, Func<RpcServerSession, Task> send)
    {
        try
        {
            await send(connection).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            logger.Warn(e, method);
        }
    }
}
