using System.Buffers;
using System.Buffers.Binary;
using System.Net;

namespace KXFrameWork.Net;

/// <summary>
/// The bytes of room links around their segments. A datagram starts with version, random byte, check byte and number;
/// from the type on it is checked, and from the check byte on each byte is mixed with the one before.
/// </summary>
public static partial class DataPackUtils
{
    /// <summary>Where the segments begin.</summary>
    public const int KCPDOWN_DATA_OFFSET = 11;

    private const byte CURRENT_KCP_VERSION = 1;
    private const int TRANSKEY_OFFSET = 1;
    private const int CRC_OFFSET = 2;
    private const int UDP_SEND_SEQ_OFFSET = 3;
    private const int DATA_TYPE_OFFSET = 7;
    private const int UDP_PAYLOAD_OFFSET = 8;
    private const int REMOTE_SESSION_OFFSET = 8;
    private const int LOCAL_SESSION_OFFSET = 10;

    /// <param name="remoteSessionID">The server's number of the link.</param>
    /// <param name="localSessionID">The client's number of the link.</param>
    /// <returns>The caller's to dispose.</returns>
    public static SmartBufferEx<UDPDataTypeTag> PackKCPDownData2UDPData(
        Random random, ushort remoteSessionID, byte localSessionID, ReadOnlySpan<byte> segments, uint sendSN)
    {
        var packed = Rent(KCPDOWN_DATA_OFFSET + segments.Length, UDPDataTypeTag.KCP);
        var data = packed.Data!;
        BinaryPrimitives.WriteUInt16LittleEndian(data.AsSpan(REMOTE_SESSION_OFFSET), remoteSessionID);
        data[LOCAL_SESSION_OFFSET] = localSessionID;
        segments.CopyTo(data.AsSpan(KCPDOWN_DATA_OFFSET));
        Encrypt(random, data, packed.Size, UDPDataTypeTag.KCP, sendSN);
        return packed;
    }

    /// <param name="endpoint">Who gets the answer.</param>
    /// <param name="size">Of the whole datagram.</param>
    /// <returns>The caller's to dispose.</returns>
    public static SmartBufferEx<UDPDataTypeTag> PackUDPPing(Random random, IPEndPoint endpoint, int size)
    {
        var packed = Rent(size, UDPDataTypeTag.PING);
        var filler = UDP_PAYLOAD_OFFSET + BinOp.EncodeIPEndPoint(endpoint, packed.Data!, UDP_PAYLOAD_OFFSET);
        packed.Data.AsSpan(filler, size - filler).Clear();
        Encrypt(random, packed.Data!, size, UDPDataTypeTag.PING, 0);
        return packed;
    }

    /// <summary>Makes the answer of a ping that was unpacked before.</summary>
    /// <returns>Who gets it; null when the ping doesn't tell.</returns>
    public static IPEndPoint? ConvertDecrypedPingUDP2Pong(byte[] data, int size, Random random)
    {
        var text = data.AsSpan(0, size)[UDP_PAYLOAD_OFFSET..];
        if (text.Length < sizeof(int)
            || BinaryPrimitives.ReadInt32BigEndian(text) is var length && (length < 0 || length > text.Length - sizeof(int)))
            return null;
        var replyTo = BinOp.DecodeIPEndPoint(data, UDP_PAYLOAD_OFFSET, noThrow: true);
        if (replyTo is not null)
            Encrypt(random, data, size, UDPDataTypeTag.PONG, 0);
        return replyTo;
    }

    /// <summary>Checks a datagram and makes its bytes readable, in place.</summary>
    /// <returns>False when it isn't one of a room link; it can't be used after that.</returns>
    public static bool UnPackUDPData(byte[] data, int size, out UDPDataTypeTag udpDataType)
    {
        udpDataType = UDPDataTypeTag.NONE;
        if (size <= UDP_PAYLOAD_OFFSET || data[0] != CURRENT_KCP_VERSION)
            return false;
        if (KCPGlobalOptions.EnableKCPEncrypt)
            for (var i = size - 1; i >= CRC_OFFSET; i--)
                data[i] ^= data[i - 1];
        if (GCRC8.Calc(data, DATA_TYPE_OFFSET, size - DATA_TYPE_OFFSET) != data[CRC_OFFSET])
            return false;
        udpDataType = (UDPDataTypeTag)data[DATA_TYPE_OFFSET];
        return true;
    }

    /// <summary>The sessions of a datagram that was unpacked before. Its segments start at <see cref="KCPDOWN_DATA_OFFSET"/>.</summary>
    public static bool UnPackDecryptedUDPData2KCPDownData(
        ReadOnlySpan<byte> data, out ushort remoteSessionID, out byte localSessionID)
    {
        (remoteSessionID, localSessionID) = (ushort.MaxValue, byte.MaxValue);
        if (data.Length <= KCPDOWN_DATA_OFFSET || data[DATA_TYPE_OFFSET] != (byte)UDPDataTypeTag.KCP)
            return false;
        remoteSessionID = BinaryPrimitives.ReadUInt16LittleEndian(data[REMOTE_SESSION_OFFSET..]);
        localSessionID = data[LOCAL_SESSION_OFFSET];
        return true;
    }

    /// <summary>That the sender gave to a datagram that was unpacked before.</summary>
    public static uint NumberOf(ReadOnlySpan<byte> datagram) => BinaryPrimitives.ReadUInt32BigEndian(datagram[UDP_SEND_SEQ_OFFSET..]);

    private static void Encrypt(Random random, byte[] data, int size, UDPDataTypeTag type, uint number)
    {
        data[DATA_TYPE_OFFSET] = (byte)type;
        data[0] = CURRENT_KCP_VERSION;
        data[TRANSKEY_OFFSET] = (byte)random.Next();
        BinaryPrimitives.WriteUInt32BigEndian(data.AsSpan(UDP_SEND_SEQ_OFFSET), number);
        data[CRC_OFFSET] = GCRC8.Calc(data, DATA_TYPE_OFFSET, size - DATA_TYPE_OFFSET);
        if (KCPGlobalOptions.EnableKCPEncrypt)
            for (var i = CRC_OFFSET; i < size; i++)
                data[i] ^= data[i - 1];
    }

    private static SmartBufferEx<T> Rent<T>(int size, T state) => new(ArrayPool<byte>.Shared, size, state);
}
