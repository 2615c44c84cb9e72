namespace RoomPeer;

/// <summary>What happens in a room. The server calls it from its own thread, one call at a time.</summary>
public interface IRoom
{
    /// <summary>Somebody wants to come in.</summary>
    /// <param name="reply">What the client gets to know with the answer.</param>
    bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply);

    void Receive(RoomPlayer player, ReadOnlySpan<byte> message);

    /// <summary>The player left, or wasn't heard any more.</summary>
    void Left(RoomPlayer player);
}
