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
