/*
 * Builds and reads the data of two handshakes that a client sends. The first is a fixed layout
 * around two parts of free length, the end point and the room's data, so PackHandShakeData and
 * TryUnpackHandShakeData must change together. The third is a row of length-prefixed strings, made
 * into a whole message by ConvertAppData2KCPUpData and read back by TryUnpackHandShake3Data.
 * IsHandShake1Data lets a receiver recognise the first before unpacking it.
 */
using System.Buffers.Binary;
using System.Text;
using System.Text.Json;

namespace KXFrameWork.Net;

partial class DataPackUtils
{
    /// <summary>What the first handshake holds besides two texts.</summary>
    private const int HandShake1FixedSize = 25;

    /// <summary>The length of the end point has its least significant byte first, all other numbers their most significant.</summary>
    public static byte[] PackHandShakeData(HandShake1Data handShake)
    {
        var endPoint = handShake.ServerEndPoint.Length;
        // The 25 are 4 for the length and 21 behind the end point: 4 + 4 + 4 + 1 + 8. With 14
        // characters and 10 bytes of AppData that makes 49, and AppData begins at 39.
        var data = new byte[HandShake1FixedSize + endPoint + handShake.AppData.Length];
        BinaryPrimitives.WriteInt32LittleEndian(data, endPoint);
        // ASCII writes one byte per character, so the length counted in characters also holds for
        // the bytes.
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
        // Read without a sign, so a negative length shows up as a huge one and is refused by the
        // next test; after that the casts to int can't overflow.
        var endPoint = BinaryPrimitives.ReadUInt32LittleEndian(data);
        if (endPoint > data.Length - HandShake1FixedSize)
            return null;
        var rest = data[(sizeof(int) + (int)endPoint)..];
        var ticks = BinaryPrimitives.ReadInt64BigEndian(rest[13..]);
        // The constructor of DateTime throws outside this range.
        if (ticks < 0 || ticks > DateTime.MaxValue.Ticks)
            return null;
        // TraceMe stands behind both sizes, at 12, but is the third argument. AppData is a slice
        // of the caller's memory, not a copy, so it changes when that buffer is used again.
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
        // A first segment of another kind gets logged as an error; one that isn't the first was
        // refused above without a word.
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
        // Left out altogether when empty or switched off; the reader notices that no bytes follow
        // the fourth text.
        if (hasUsageInfo.KVDict.Count > 0 && !KCPGlobalOptions.DisableKVDictFromClient)
            writer.Write(JsonSerializer.Serialize(hasUsageInfo.KVDict));
        // The stream's buffer may be longer than what was written, so it is cut to Length.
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
            // Texts that were read before the failure stay set in hasUsageInfo.
            return false;
        }
    }
}
