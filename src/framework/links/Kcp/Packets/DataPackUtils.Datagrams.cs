using System.Buffers.Binary;
using System.Net;

namespace KXFrameWork.Net;

/// <summary>
/// The bytes of room links around their segments. A datagram starts with version, random byte, check byte and number;
/// from the type on it is checked, and from the check byte on each byte is mixed with the one before.
/// </summary>
public static partial class DataPackUtils
{
    // Places in a datagram.

    public const int VERSION_OFFSET = 0;
    public const int TRANSKEY_OFFSET = 1;
    public const int CRC_OFFSET = 2;
    public const int UDP_SEND_SEQ_OFFSET = 3;

    /// <summary>Here begins what the check byte protects.</summary>
    public const int CRYPTED_DATA_OFFSET = 7;
    public const int DATA_TYPE_OFFSET = 7;

    /// <summary>Where the payload of pings begins.</summary>
    public const int UDP_PAYLOAD_OFFSET = 8;

    public const int REMOTE_SESSION_OFFSET = 8;
    public const int LOCAL_SESSION_OFFSET = 10;

    /// <summary>Where the segments begin.</summary>
    public const int KCPDOWN_DATA_OFFSET = 11;

    public const byte CURRENT_KCP_VERSION = 1;

    /// <param name="remoteSessionID">The server's number of the link.</param>
    /// <param name="localSessionID">The client's number of the link.</param>
    /// <returns>For <see cref="KCPSBPools.SmartReturn"/>.</returns>
    public static SmartBufferEx<KCPSBState> PackKCPDownData2UDPData(
        Random random, ushort remoteSessionID, byte localSessionID, ReadOnlySpan<byte> data, uint sendSN, AllocateMode mode = AllocateMode.NOPOOL)
    {
        var packed = KCPSBPools.CreateFromPool(KCPDOWN_DATA_OFFSET + data.Length, KCPDataDirection.SEND, mode);
        var to = packed.Data.AsSpan(0, packed.Size);
        to[DATA_TYPE_OFFSET] = (byte)UDPDataTypeTag.KCP;
        BinaryPrimitives.WriteUInt16LittleEndian(to[REMOTE_SESSION_OFFSET..], remoteSessionID);
        to[LOCAL_SESSION_OFFSET] = localSessionID;
        data.CopyTo(to[KCPDOWN_DATA_OFFSET..]);
        Encrypt(random, packed.Data!, packed.Size - CRYPTED_DATA_OFFSET, sendSN);
        return packed;
    }

    /// <summary>A datagram without sessions.</summary>
    /// <returns>The caller's to dispose.</returns>
    public static SmartBufferEx<T> PackUDPData<T>(UDPDataTypeTag dataType, Random random, T state, ReadOnlySpan<byte> data, uint sendSeq)
    {
        var packed = KCPLibEx.SharedBytePool.CreateSBEx(UDP_PAYLOAD_OFFSET + data.Length, state);
        packed.Data![DATA_TYPE_OFFSET] = (byte)dataType;
        data.CopyTo(packed.Data.AsSpan(UDP_PAYLOAD_OFFSET));
        Encrypt(random, packed.Data, packed.Size - CRYPTED_DATA_OFFSET, sendSeq);
        return packed;
    }

    /// <param name="endpoint">Who gets the answer.</param>
    /// <param name="data">As long as the payload shall be; the address takes the place of its first bytes.</param>
    /// <returns>The caller's to dispose.</returns>
    public static SmartBufferEx<bool> PackUDPPing(Random random, IPEndPoint? endpoint, byte[] data)
    {
        BinOp.EncodeIPEndPoint(endpoint, data, 0);
        return PackUDPData(UDPDataTypeTag.PING, random, state: true, data, sendSeq: 0);
    }

    /// <summary>Makes the answer of a ping that was unpacked before.</summary>
    /// <returns>Who gets it; null when the ping doesn't tell.</returns>
    public static IPEndPoint? ConvertDecrypedPingUDP2Pong(byte[] data, int size, Random random)
    {
        var text = data.AsSpan(0, size)[UDP_PAYLOAD_OFFSET..];
        if (text.Length < sizeof(int)
            || BinaryPrimitives.ReadInt32BigEndian(text) is var length && (length < 0 || length > text.Length - sizeof(int)))
            return null;
        if (BinOp.DecodeIPEndPoint(data, UDP_PAYLOAD_OFFSET, noThrow: true) is not { } replyTo)
            return null;
        data[DATA_TYPE_OFFSET] = (byte)UDPDataTypeTag.PONG;
        Encrypt(random, data, size - CRYPTED_DATA_OFFSET, sendSeq: 0);
        return replyTo;
    }

    /// <summary>Writes what stands before the type, and scrambles the datagram.</summary>
    /// <param name="plainDataSize">From the type on.</param>
    /// <returns>False when there is nothing, or less than that.</returns>
    public static bool Encrypt(Random random, byte[] data, int plainDataSize, uint sendSeq)
    {
        var size = CRYPTED_DATA_OFFSET + plainDataSize;
        if (plainDataSize < 1 || data.Length < size)
            return false;
        data[VERSION_OFFSET] = CURRENT_KCP_VERSION;
        data[TRANSKEY_OFFSET] = (byte)random.Next();
        BinaryPrimitives.WriteUInt32BigEndian(data.AsSpan(UDP_SEND_SEQ_OFFSET), sendSeq);
        data[CRC_OFFSET] = GCRC8.Calc(data, CRYPTED_DATA_OFFSET, plainDataSize);
        if (KCPGlobalOptions.EnableKCPEncrypt)
            for (var i = CRC_OFFSET; i < size; i++)
                data[i] ^= data[i - 1];
        return true;
    }

    /// <summary>Checks a datagram and makes its bytes readable, in place.</summary>
    /// <returns>False when it isn't one of a room link; it can't be used after that.</returns>
    public static bool DecryptHeader(byte[] data, int size)
    {
        if (size <= CRYPTED_DATA_OFFSET || data[VERSION_OFFSET] != CURRENT_KCP_VERSION)
            return false;
        if (KCPGlobalOptions.EnableKCPEncrypt)
            for (var i = size - 1; i >= CRC_OFFSET; i--)
                data[i] ^= data[i - 1];
        return GCRC8.Calc(data, CRYPTED_DATA_OFFSET, size - CRYPTED_DATA_OFFSET) == data[CRC_OFFSET];
    }

    /// <inheritdoc cref="DecryptHeader"/>
    public static bool UnPackUDPData(byte[] data, int size, out UDPDataTypeTag udpDataType)
    {
        var valid = size > UDP_PAYLOAD_OFFSET && DecryptHeader(data, size);
        udpDataType = valid ? (UDPDataTypeTag)data[DATA_TYPE_OFFSET] : UDPDataTypeTag.NONE;
        return valid;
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

    /// <summary>Both in one, for those who take nothing but segments.</summary>
    public static bool UnPackUDPData2KCPDownData(byte[] data, int size, out ushort remoteSessionID, out byte localSessionID)
    {
        (remoteSessionID, localSessionID) = (ushort.MaxValue, byte.MaxValue);
        return UnPackUDPData(data, size, out _) && UnPackDecryptedUDPData2KCPDownData(data.AsSpan(0, size), out remoteSessionID, out localSessionID);
    }

    /// <summary>That the sender gave to a datagram that was unpacked before.</summary>
    public static uint NumberOf(ReadOnlySpan<byte> datagram) => BinaryPrimitives.ReadUInt32BigEndian(datagram[UDP_SEND_SEQ_OFFSET..]);

    /// <summary>For the link's logs. Times are the engine's.</summary>
    /// <param name="ticks">How long it waited since it came, in 100 ns.</param>
    public static UDPRecvRecord UnpackUDPRecvRecord(
        ReadOnlySpan<byte> data, KCPLib kcp, uint ticks, uint udpRawTS, uint sleepTS, uint wakeupTS, int loopNo) =>
        new((ushort)data.Length, NumberOf(data), udpRawTS, sleepTS, wakeupTS, kcp.IClock, ticks, (uint)loopNo);

    /// <summary>A line for the segments of a datagram. What left has its kind in front, what came has it behind the arrow.</summary>
    /// <param name="stage">Where in the link it was seen.</param>
    /// <param name="pre">Goes with the link's name.</param>
    public static void TraceKCPDownBuffer(IKXLogger logger, string dir, ReadOnlySpan<byte> segments, string stage, string pre, uint pk)
    {
        var kind = segments.Length == KCPLib.IKCP_OVERHEAD ? "LIBAK" : KCPPackUtils.ContainsOnlyAppData(segments) ? "LIBAP" : "LIBXX";
        var sent = dir == ">>";
        logger.Trace(
            "{0} {1} {2}{3}{4}[{5:D4}] {6}", sent ? kind : "     ", dir, (sent ? "" : kind + stage).PadRight(7), pre, pk, segments.Length,
            KCPPackUtils.SplitKCPDownBuffer(segments));
    }
}
