using System.Buffers;
using System.Globalization;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;

namespace KXFrameWork.Common;

/// <summary>Sends batches to the cloud log service: signed with the account's key, and only over an encrypted connection.</summary>
/// <param name="handler">The connection, if not the usual one.</param>
public sealed class CloudLogClient(string endPoint, string accessKeyId, string accessKey, HttpMessageHandler? handler = null)
    : ICloudLogClient
{
    private const string ContentType = "application/x-protobuf";

    private readonly HttpClient http = new(handler ?? new SocketsHttpHandler { ConnectTimeout = TimeSpan.FromSeconds(10) })
    {
        Timeout = TimeSpan.FromSeconds(20),
    };

    public async Task PutLogs(PutLogsRequest request)
    {
        using var message = Sign(request, CloudLogWriter.Write(request));
        using var response = await http.SendAsync(message).ConfigureAwait(false);
        if (response.IsSuccessStatusCode)
            return;
        var reason = await response.Content.ReadAsStringAsync().ConfigureAwait(false);
        throw new HttpRequestException($"{(int)response.StatusCode} {reason}", null, response.StatusCode);
    }

    private HttpRequestMessage Sign(PutLogsRequest request, byte[] body)
    {
        var resource = $"/logstores/{Uri.EscapeDataString(request.LogStore)}/shards/lb";
        var date = DateTime.UtcNow.ToString("R", CultureInfo.InvariantCulture);
        var digest = Convert.ToHexString(MD5.HashData(body));
        // In the order of their names, since the signature covers them so.
        (string Name, string Value)[] headers =
        [
            ("x-log-apiversion", "0.6.0"),
            ("x-log-bodyrawsize", body.Length.ToString(CultureInfo.InvariantCulture)),
            ("x-log-signaturemethod", "hmac-sha1"),
        ];
        var signed = string.Join('\n',
            ["POST", digest, ContentType, date, .. headers.Select(static one => $"{one.Name}:{one.Value}"), resource]);
        var signature = HMACSHA1.HashData(Encoding.UTF8.GetBytes(accessKey), Encoding.UTF8.GetBytes(signed));

        var message = new HttpRequestMessage(HttpMethod.Post, $"https://{request.Project}.{endPoint}{resource}")
        {
            Content = new ByteArrayContent(body),
        };
        message.Content.Headers.ContentType = new(ContentType);
        message.Content.Headers.TryAddWithoutValidation("Content-MD5", digest);
        message.Headers.TryAddWithoutValidation("Date", date);
        foreach (var (name, value) in headers)
            message.Headers.Add(name, value);
        message.Headers.Authorization = new AuthenticationHeaderValue("LOG", $"{accessKeyId}:{Convert.ToBase64String(signature)}");
        return message;
    }
}

/// <summary>Records that go to the cloud log together.</summary>
public sealed class PutLogsRequest
{
    public required string Project { get; init; }
    public required string LogStore { get; init; }
    public required string Topic { get; init; }
    public required string Source { get; init; }
    public List<CloudLogRecord> LogItems { get; } = [];
}

/// <param name="Time">Seconds since 1970 (UTC).</param>
/// <param name="Fields">In this order, and a name can occur twice.</param>
public sealed record CloudLogRecord(uint Time, List<(string Key, string Value)> Fields);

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
