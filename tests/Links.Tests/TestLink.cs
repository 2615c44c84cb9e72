using RoomPeer;

namespace Links.Tests;

/// <summary>Links of both kinds that tests can wait for.</summary>
internal static class TestLink
{
    /// <param name="threaded">With a thread of its own; else as a task.</param>
    /// <param name="patience">Seconds.</param>
    public static KCPClientAbstract New(bool threaded = true, uint patience = 10, uint name = 7, RecvDataHandler? received = null)
    {
        var link = (KCPClientAbstract)KCPClientFactory.CreateASync(wrapper: threaded, name, "", received);
        link.LazyIntervalSeconds = patience;
        return link;
    }

    public static Task RunAsync(
        this KCPClientAbstract link, string server, byte session = 1, byte[]? handShake = null, Func<byte[], int, int, bool>? validator = null) =>
        ((IKXNetClientASync)link).RunAsync(server, session, handShake ?? [], validator);
}

/// <summary>A room that lets everybody in and sends back what it gets.</summary>
internal sealed class Mirror : IRoom
{
    public RoomPlayer? Player { get; private set; }

    public bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply)
    {
        (Player, reply) = (player, []);
        return true;
    }

    public void Receive(RoomPlayer player, ReadOnlySpan<byte> message) => player.Send(message);
    public void Left(RoomPlayer player) { }
}
