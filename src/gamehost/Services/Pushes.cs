namespace GameHost.Services;

/// <summary>What the host tells clients unasked. Who is gone by now misses it.</summary>
internal static class Pushes
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Pushes");

    public static void Send<T>(RpcServerSession? connection, string method, T message)
    {
        if (connection is { Disconnected: false })
            _ = SendSafely(connection, method, message);
    }

    public static void SendTo<T>(int uid, string method, T message) => Send(Host.Current.Sessions.ConnectionOf(uid), method, message);

    public static void SendToAll<T>(string method, T message)
    {
        foreach (var connection in Host.Current.Sessions.Connections)
            Send(connection, method, message);
    }

    private static async Task SendSafely<T>(RpcServerSession connection, string method, T message)
    {
        try
        {
            await connection.NotifyAsync(method, message).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            logger.Warn(e, method);
        }
    }
}
