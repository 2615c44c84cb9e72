using System.Buffers.Binary;
using System.IO.Compression;
using System.Net;
using System.Text;
using System.Text.Json;

namespace KXFrameWork.Net;

/// <summary>
/// The bytes of room links around their segments. A datagram starts with version, random byte, check byte and number;
/// from the type on it is checked, and from the check byte on each byte is mixed with the one before.
/// </summary>
public static class DataPackUtils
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

    /// <summary>What the first handshake holds besides two texts.</summary>
    private const int HandShake1FixedSize = 25;

    /// <summary>What stands before a message's data.</summary>
    public const int KCPUPDATA_PACK_ADDED_SIZE = 3;

    public const int APP_DATA_SEQ_OFFSET = 1;
    public const int APP_DATA_OFFSET = 3;

    /// <summary>A message without data is none.</summary>
    public const int APPDATA_MIN_SIZE = 1;

    private const int ZIPPED_OFFSET = APP_DATA_OFFSET + sizeof(ushort);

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

    /// <summary>The length of the end point has its least significant byte first, all other numbers their most significant.</summary>
    public static byte[] PackHandShakeData(HandShake1Data handShake)
    {
        var endPoint = handShake.ServerEndPoint.Length;
        var data = new byte[HandShake1FixedSize + endPoint + handShake.AppData.Length];
        BinaryPrimitives.WriteInt32LittleEndian(data, endPoint);
        Encoding.ASCII.GetBytes(handShake.ServerEndPoint, data.AsSpan(sizeof(int)));

        var rest = data.AsSpan(sizeof(int) + endPoint);
        BinaryPrimitives.WriteUInt32BigEndian(rest, handShake.DisplayName);
        BinaryPrimitives.WriteInt32BigEndian(rest[4..], handShake.SendlogMaxSize);
        BinaryPrimitives.WriteInt32BigEndian(rest[8..], handShake.UdpRecvRecordLength);
        rest[12] = handShake.TraceMe ? (byte)1 : (byte)0;
        BinaryPrimitives.WriteInt64BigEndian(rest[13..], handShake.ClockBase.Ticks);
        handShake.AppData.Span.CopyTo(rest[21..]);
        return data;
    }

    /// <summary>Null when the bytes are no handshake.</summary>
    public static HandShake1Data? TryUnpackHandShakeData(ReadOnlyMemory<byte> from)
    {
        var data = from.Span;
        if (data.Length < HandShake1FixedSize)
            return null;
        var endPoint = BinaryPrimitives.ReadUInt32LittleEndian(data);
        if (endPoint > data.Length - HandShake1FixedSize)
            return null;
        var rest = data[(sizeof(int) + (int)endPoint)..];
        var ticks = BinaryPrimitives.ReadInt64BigEndian(rest[13..]);
        if (ticks < 0 || ticks > DateTime.MaxValue.Ticks)
            return null;
        return new(
            Encoding.ASCII.GetString(data.Slice(sizeof(int), (int)endPoint)),
            BinaryPrimitives.ReadUInt32BigEndian(rest),
            rest[12] == 1,
            BinaryPrimitives.ReadInt32BigEndian(rest[4..]),
            BinaryPrimitives.ReadInt32BigEndian(rest[8..]),
            new(ticks, DateTimeKind.Utc),
            from[(HandShake1FixedSize + (int)endPoint)..]);
    }

    /// <summary>
    /// The segments of a datagram are a client's greeting, whole, and nothing else. Its data start at <see cref="APP_DATA_OFFSET"/> behind
    /// the header.
    /// </summary>
    /// <param name="ts">When it left, for <see cref="KCPPackUtils.CreateHandShake1ACK"/>.</param>
    public static bool IsHandShake1Data(IKXLogger logger, ReadOnlySpan<byte> segments, out uint ts)
    {
        if (!KCPPackUtils.IsFirstAppData(segments, out ts))
            return false;
        if (TryUnPackKCPUpData2AppData(segments[KCPLib.IKCP_OVERHEAD..], out var type) && type == KCPUpDataTypeTag.HANDSHAKE1)
            return true;
        logger.Error("MerrowKCP实现错误：第一个数据包不是有效的握手数据。");
        return false;
    }

    /// <summary>The message that tells the server about the link's use.</summary>
    public static SmartBufferEx<KCPSBState> GetHandShakeData3(IHasUsageInfo hasUsageInfo, ushort seq)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(hasUsageInfo.RemoteURI ?? "");
        writer.Write(hasUsageInfo.UserName ?? "");
        writer.Write(hasUsageInfo.UsageDesc ?? "");
        writer.Write(hasUsageInfo.KCPSumUploadHost ?? "");
        if (hasUsageInfo.KVDict.Count > 0 && !KCPGlobalOptions.DisableKVDictFromClient)
            writer.Write(JsonSerializer.Serialize(hasUsageInfo.KVDict));
        return ConvertAppData2KCPUpData(
            KCPUpDataTypeTag.HANDSHAKE3, stream.GetBuffer().AsSpan(0, (int)stream.Length), tryZip: false, seq);
    }

    /// <summary>False when the bytes are no such message.</summary>
    public static bool TryUnpackHandShake3Data(byte[] data, int offset, int size, IHasUsageInfo hasUsageInfo)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(data, offset, size));
            hasUsageInfo.RemoteURI = reader.ReadString();
            hasUsageInfo.UserName = reader.ReadString();
            hasUsageInfo.UsageDesc = reader.ReadString();
            hasUsageInfo.KCPSumUploadHost = reader.ReadString();
            if (reader.BaseStream.Position < size)
                foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, string>>(reader.ReadString()) ?? [])
                    hasUsageInfo.KVDict[key] = value;
            return true;
        }
        catch (Exception e) when (e is IOException or FormatException or JsonException)
        {
            return false;
        }
    }

    // A message: its type, its number, then its data. Compressed data have their full size before them.

    /// <summary>All that a link's last message has to say.</summary>
    public static ReadOnlySpan<byte> DummyBuff => [0xFF];

    /// <param name="tryZip">Application data are compressed when that makes them smaller.</param>
    /// <param name="zipLog">Notes each try.</param>
    /// <returns>For <see cref="KCPSBPools.SmartReturn"/>.</returns>
    public static SmartBufferEx<KCPSBState> ConvertAppData2KCPUpData(
        KCPUpDataTypeTag dataType, ReadOnlySpan<byte> data, bool tryZip, ushort seq, ZipLog? zipLog = null, AllocateMode allocateMode = AllocateMode.NOPOOL)
    {
        if (data.Length > KCPGlobalOptions.MaxAppSendSize)
            throw new Exception("KCP底层不建议发送超大数据: [{0}]>[{1}]".f0(data.Length, KCPGlobalOptions.MaxAppSendSize));
        var message = tryZip && dataType == KCPUpDataTypeTag.APP ? TryZip(data, zipLog, allocateMode) : null;
        if (message is not null)
            dataType = KCPUpDataTypeTag.APPZIPPED;
        else
        {
            message = KCPSBPools.CreateFromPool(KCPUPDATA_PACK_ADDED_SIZE + data.Length, KCPDataDirection.SEND, allocateMode);
            data.CopyTo(message.Data.AsSpan(APP_DATA_OFFSET));
        }
        message.Data![0] = (byte)dataType;
        BinaryPrimitives.WriteUInt16BigEndian(message.Data.AsSpan(APP_DATA_SEQ_OFFSET), seq);
        return message;
    }

    /// <summary>The last message of a link.</summary>
    public static SmartBufferEx<KCPSBState> GetCloseSB(ushort seq, AllocateMode mode = AllocateMode.NOPOOL) =>
        ConvertAppData2KCPUpData(KCPUpDataTypeTag.CLOSE, DummyBuff, tryZip: false, seq, allocateMode: mode);

    /// <summary>The type of a message; its data start at <see cref="APP_DATA_OFFSET"/>. False when it isn't one.</summary>
    public static bool TryUnPackKCPUpData2AppData(ReadOnlySpan<byte> message, out KCPUpDataTypeTag kcpUpDataType)
    {
        kcpUpDataType = message.Length >= KCPUPDATA_PACK_ADDED_SIZE + APPDATA_MIN_SIZE ? (KCPUpDataTypeTag)message[0] : KCPUpDataTypeTag.NONE;
        return kcpUpDataType is > KCPUpDataTypeTag.NONE and < KCPUpDataTypeTag.MAX;
    }

    public static ushort SequenceOf(ReadOnlySpan<byte> message) =>
        BinaryPrimitives.ReadUInt16BigEndian(message[APP_DATA_SEQ_OFFSET..]);

    /// <param name="zippedSize">With the full size that stands before the compressed bytes.</param>
    /// <returns>The caller's to dispose; null when the data are damaged.</returns>
    public static SmartBuffer? UnzipAppData(byte[] buf, int offset, int zippedSize)
    {
        if (zippedSize <= sizeof(ushort))
            return null;
        var data = KCPLibEx.SharedBytePool.CreateSB(BinaryPrimitives.ReadUInt16BigEndian(buf.AsSpan(offset)));
        try
        {
            using var stream = new ZLibStream(
                new MemoryStream(buf, offset + sizeof(ushort), zippedSize - sizeof(ushort)), CompressionMode.Decompress);
            data.Size = stream.ReadAtLeast(data.Data, data.Data!.Length, throwOnEndOfStream: false);
            if (stream.ReadByte() < 0)
                return data;
        }
        // The second says that they can't be read without something that nobody has.
        catch (Exception e) when (e is InvalidDataException or IOException) { }
        data.Dispose();
        return null;
    }

    /// <summary>Null when the data don't become smaller, or when their size can't be written before them.</summary>
    private static SmartBufferEx<KCPSBState>? TryZip(ReadOnlySpan<byte> data, ZipLog? log, AllocateMode mode)
    {
        if (data.Length > ushort.MaxValue)
            return null;
        // Room for the worst case: what doesn't compress grows a little.
        var message = KCPSBPools.CreateFromPool(ZIPPED_OFFSET + data.Length + data.Length / 256 + 64, KCPDataDirection.SEND, mode);
        var zipped = new MemoryStream(message.Data!, ZIPPED_OFFSET, message.Size - ZIPPED_OFFSET);
        using (var stream = new ZLibStream(zipped, CompressionLevel.SmallestSize, leaveOpen: true))
            stream.Write(data);
        log?.Add(new((ushort)data.Length, (ushort)Math.Min(zipped.Position, ushort.MaxValue)));
        if (zipped.Position >= data.Length)
        {
            KCPSBPools.SmartReturn(message);
            return null;
        }
        BinaryPrimitives.WriteUInt16BigEndian(message.Data.AsSpan(APP_DATA_OFFSET), (ushort)data.Length);
        message.Size = ZIPPED_OFFSET + (int)zipped.Position;
        return message;
    }
}

public enum UDPDataTypeTag : byte
{
    NONE,
    KCP,

    /// <summary>Comes back as <see cref="PONG"/>, of the same size, when datagrams of that size pass.</summary>
    PING,
    PONG,
}

/// <summary>Kinds of messages.</summary>
public enum KCPUpDataTypeTag : byte
{
    NONE,

    /// <summary>The client introduces itself.</summary>
    HANDSHAKE1,

    /// <summary>The server accepts or refuses.</summary>
    HANDSHAKE2,

    /// <summary>The client tells about its use of the link.</summary>
    HANDSHAKE3,
    CLOSE,
    APP,
    APPZIPPED,

    /// <summary>Behind the last; no message has it.</summary>
    MAX,
}

/// <summary>How a client introduces itself.</summary>
/// <param name="ServerEndPoint">As the client addresses it.</param>
/// <param name="DisplayName">A number to know the link by in logs.</param>
/// <param name="TraceMe">Asks the server to log all about this link.</param>
/// <param name="SendlogMaxSize">Bytes that the client keeps of its log of segments.</param>
/// <param name="UdpRecvRecordLength">Bytes that the client keeps of its log of datagrams.</param>
/// <param name="ClockBase">When the link was born, in UTC.</param>
/// <param name="AppData">For the room.</param>
public sealed record HandShake1Data(
    string ServerEndPoint, uint DisplayName, bool TraceMe, int SendlogMaxSize, int UdpRecvRecordLength, DateTime ClockBase,
    ReadOnlyMemory<byte> AppData);
