/*
 * Plays the server side of the action protocol on a loopback port. Each accepted connection gets
 * its own loop, which reads a four-byte little-endian length, then that many bytes, and parses the
 * unpacked text into a Request. Action id 1 is counted as a heartbeat and answered at once; other
 * requests go to the Answer callback, and if that is unset or returns null, into a queue where a
 * test picks them up with Next and answers by hand. Reply, Push, Object and Text build the bytes
 * that go back. Answer and Crypter are read anew for each frame, so set them before the client
 * sends.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Collections.Specialized;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Web;
using KXFrameWork.Scut.Inner;
using KXProtoBuf;

namespace Links.Tests;

/// <summary>An action server that tests tell what to say.</summary>
internal sealed class ActionServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port; Port tells which one it was, once the listener has
    /// started.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentBag<TcpClient> clients = [];
    private readonly BlockingCollection<Request> requests = [];

    public ActionServer()
    {
        listener.Start();
        // Not awaited: the loop runs until Dispose stops the listener, and Listen swallows the
        // exception that this causes.
        _ = Listen();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;
    public string Url => $"127.0.0.1:{Port}";

    /// <summary>Answers at once; what it returns null for waits in <see cref="Next"/>.</summary>
    public Func<Request, byte[]?>? Answer { get; set; }

    public TDES? Crypter { get; set; }
    public int Heartbeats { get; private set; }

    /// <summary>
    /// Throws after 20 seconds instead of returning null, so a request that never comes fails the
    /// test here.
    /// </summary>
    public Request Next() => requests.TryTake(out var one, TimeSpan.FromSeconds(20)) ? one : throw new TimeoutException("Nobody asks");

    /// <summary>A reply, with everything around it.</summary>
    public static byte[] Reply(int msgId, int actionId, byte[]? body = null, int error = 0, string description = "")
    {
        // Integers take four bytes, low byte first, and the texts carry their own length. The body
        // goes last with no length, so it reaches to the end of the frame.
        var all = new MemoryStream();
        var writer = new BinaryWriter(all);
        writer.Write(0);
        writer.Write(error);
        writer.Write(msgId);
        Text(writer, description);
        writer.Write(actionId);
        Text(writer, "1.5");
        writer.Write(body ?? []);
        return NetPacker.ZipCryptAddLength(false, all.ToArray(), false, null, false, null, out _, out _);
    }

    /// <summary>An object behind its length, as calls and pushes have it.</summary>
    public static byte[] Object(object value)
    {
        var bytes = DirectProtoBufTools.Serialize(value);
        return [.. BitConverter.GetBytes(bytes.Length), .. bytes];
    }

    /// <summary>
    /// A reply to message id 0 under action id 7. Its body is the flag as a four-byte 1 or 0, then
    /// the full type name, then the object, the last two behind their lengths.
    /// </summary>
    public static byte[] Push(bool sys, object value) =>
        Reply(0, 7, [.. BitConverter.GetBytes(sys ? 1 : 0), .. Text(value.GetType().FullName!), .. Object(value)]);

    public static byte[] Text(string text)
    {
        // The length counts bytes, not characters: "剑" is one character but three bytes, so it
        // gives 03 00 00 00 E5 89 91.
        var bytes = Encoding.UTF8.GetBytes(text);
        return [.. BitConverter.GetBytes(bytes.Length), .. bytes];
    }

    public void Dispose()
    {
        // Stops accepting first, then closes the clients, which breaks the reads that Serve waits
        // in. The queue goes last; a late Add to it throws ObjectDisposedException, which Serve
        // catches.
        listener.Dispose();
        foreach (var client in clients)
            client.Dispose();
        requests.Dispose();
    }

    private static void Text(BinaryWriter writer, string text) => writer.Write(Text(text));

    private async Task Listen()
    {
        try
        {
            while (true)
            {
                var client = await listener.AcceptTcpClientAsync();
                // Small writes leave at once, which matters to tests that send a reply in pieces
                // and wait for each piece.
                client.NoDelay = true;
                clients.Add(client);
                // Not awaited, so that several connections can be served at the same time.
                _ = Serve(client.GetStream());
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
    }

    private async Task Serve(NetworkStream stream)
    {
        try
        {
            var head = new byte[4];
            while (true)
            {
                // When the client hangs up this throws EndOfStreamException, an IOException, and
                // the catch below ends the loop quietly.
                await stream.ReadExactlyAsync(head);
                var frame = new byte[BinaryPrimitives.ReadInt32LittleEndian(head)];
                await stream.ReadExactlyAsync(frame);
                // Frame gets its length back in front, so tests can compare all that came over the
                // wire, while Open gets the payload alone.
                var request = new Request(stream, [.. head, .. frame], Open(frame));
                // Heartbeats are dealt with before the callback, so they reach neither Answer nor
                // the queue.
                if (request.ActionId == 1)
                {
                    Heartbeats++;
                    request.Answer();
                }
                else if (Answer?.Invoke(request) is { } reply)
                    await stream.WriteAsync(reply);
                else
                    requests.Add(request);
            }
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException) { }
    }

    private byte[] Open(byte[] frame)
    {
        // The packer reports where the content begins; what lies before that offset is cut off.
        // Without a Crypter it gets no decrypting delegate.
        var data = NetPacker.DecrypeDezipWithoutLength(
            false, null, frame, KXPackToolRaw.DeSysZipRAW, Crypter is null ? null : Crypter.DecryptFirst,
            out var offset, out _, out _, out _, out _, out _, false);
        return data[offset..];
    }

    /// <param name="Frame">As it came.</param>
    internal sealed record Request(NetworkStream Stream, byte[] Frame, byte[] Data)
    {
        private static readonly byte[] border = "\r\n\r\n"u8.ToArray();

        private readonly NameValueCollection values = Read(Data);

        public string? this[string name] => values[name];
        public int MsgId => int.Parse(this["MsgId"]!, System.Globalization.CultureInfo.InvariantCulture);
        public int ActionId => int.Parse(this["actionId"]!, System.Globalization.CultureInfo.InvariantCulture);
        /// <summary>
        /// Everything behind the first blank line, or nothing when there is none. With "?d=x", the
        /// four border bytes and then 1 2, Border is 4 and the body starts at 8.
        /// </summary>
        public byte[] Body => Border is >= 0 and var at ? Data[(at + border.Length)..] : [];

        private int Border => Data.AsSpan().IndexOf(border);

        /// <summary>
        /// Echoes the request's own MsgId, by which the client finds the waiting action. Another
        /// actionId can be given to answer with the wrong one.
        /// </summary>
        public void Answer(byte[]? body = null, int error = 0, string description = "", int? actionId = null) =>
            Stream.Write(Reply(MsgId, actionId ?? ActionId, body, error, description));

        private static NameValueCollection Read(byte[] data)
        {
            // Values are encoded twice, so they are decoded twice: "a%2bb%2526c%2525" becomes
            // "a+b%26c%25" here, and ParseQueryString makes it "a b&c%". Splitting between the two
            // steps keeps an & inside a value from ending it.
            var start = data.AsSpan().IndexOf("?d="u8) + 3;
            var end = data.AsSpan().IndexOf(border);
            return HttpUtility.ParseQueryString(HttpUtility.UrlDecode(Encoding.ASCII.GetString(data[start..(end < 0 ? data.Length : end)])));
        }
    }
}
