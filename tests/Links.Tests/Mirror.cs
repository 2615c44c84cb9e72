using RoomPeer;

namespace KXFrameWork.Net.Tests;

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
