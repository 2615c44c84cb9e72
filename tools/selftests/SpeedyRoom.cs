/*
 * Counts the bytes that come and, if the setup asks for DOWN, sends blocks of zeros. Accept starts
 * the sending; Receive and Left end it through a shared flag.
 */
using KXFrameWork.Net;
using KXFrameWork.RoomService.Test.Speedy;
using RoomPeer;

namespace SelfTests.Runner;

/// <summary>Takes anything, sends nonsense, and says goodbye to who does.</summary>
internal sealed class SpeedyRoom(RandomUDRoomSetup setup) : IRoom
{
    private const int Block = 8192;

    /// <summary>
    /// Volatile, because the Send loop reads it on another thread than the one that sets it.
    /// </summary>
    private volatile bool left;

    /// <summary>Bytes that came.</summary>
    public long Received { get; private set; }

    public bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply)
    {
        reply = [];
        // Task.Run lets Accept return without waiting for the first block.
        if (setup.Direction.HasFlag(SpeedyDirection.DOWN))
            Task.Run(() => Send(player)).CatchAndLog();
        return true;
    }

    public void Receive(RoomPlayer player, ReadOnlySpan<byte> message)
    {
        Received += message.Length;
        // Only a message of exactly one byte, BYE, counts as goodbye.
        if (message is not [RandomUDRoomSetup.BYE])
            return;
        left = true;
        player.Send([RandomUDRoomSetup.BYE]);
    }

    public void Left(RoomPlayer player) => left = true;

    private async Task Send(RoomPlayer player)
    {
        // The pause of 5 ms keeps this to about 200 blocks, or 1.6 MB, a second.
        for (var block = new byte[Block]; !left; await Task.Delay(5))
            player.Send(block);
    }
}
