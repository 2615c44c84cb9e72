namespace Merrow.Test;

public static class TCPServerTest
{
    /// <summary>Serves clients of this machine until the program ends.</summary>
    public static async Task Do(int port)
    {
        using var server = new TCPServer(port);
        await server.Run().ConfigureAwait(false);
    }
}
