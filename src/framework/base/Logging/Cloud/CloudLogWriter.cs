using System.Buffers;
using System.Text;

namespace KXFrameWork.Common;

/// <summary>
/// Writes a batch as the service reads it, a message of messages in protobuf: the records (1), topic (3) and source (4);
/// in a record its time (1) and its fields (2); in a field its key (1) and its value (2).
/// </summary>
internal static class CloudLogWriter
{
    private const int Varint = 0, Bytes = 2;

    public static byte[] Write(PutLogsRequest request)
    {
        var group = new ArrayBufferWriter<byte>();
        var record = new ArrayBufferWriter<byte>();
        var field = new ArrayBufferWriter<byte>();
        foreach (var (time, fields) in request.LogItems)
        {
            record.ResetWrittenCount();
            Number(record, 1 << 3 | Varint);
            Number(record, time);
            foreach (var (key, value) in fields)
            {
                field.ResetWrittenCount();
                Text(field, 1, key);
                Text(field, 2, value);
                Message(record, 2, field.WrittenSpan);
            }
            Message(group, 1, record.WrittenSpan);
        }
        Text(group, 3, request.Topic);
        Text(group, 4, request.Source);
        return group.WrittenSpan.ToArray();
    }

    private static void Text(ArrayBufferWriter<byte> to, int tag, string text)
    {
        Number(to, (uint)tag << 3 | Bytes);
        Number(to, (uint)Encoding.UTF8.GetByteCount(text));
        Encoding.UTF8.GetBytes(text, to);
    }

    private static void Message(ArrayBufferWriter<byte> to, int tag, ReadOnlySpan<byte> message)
    {
        Number(to, (uint)tag << 3 | Bytes);
        Number(to, (uint)message.Length);
        to.Write(message);
    }

    private static void Number(ArrayBufferWriter<byte> to, uint value)
    {
        var span = to.GetSpan(5);
        var size = 0;
        for (; value > 0x7F; value >>= 7)
            span[size++] = (byte)(value | 0x80);
        span[size++] = (byte)value;
        to.Advance(size);
    }
}
