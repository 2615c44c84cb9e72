using System.Buffers.Binary;

namespace KXFrameWork.RoomService;

/// <summary>What a client says first to a room server: the room's key, high byte first, then whatever the room wants to know.</summary>
public static class RoomClientHandShakeData
{
    public static byte[] GetBytes(uint roomKey, byte[]? data)
    {
        var all = new byte[sizeof(uint) + data.SafeLength()];
        BinaryPrimitives.WriteUInt32BigEndian(all, roomKey);
        data?.CopyTo(all, sizeof(uint));
        return all;
    }
}
