/*
 * Listens on a loopback port and keeps as text whatever arrives there. The constructor starts a
 * background thread that tries to bind until it succeeds or Dispose is called, and then accepts
 * one client after another. Each client is read asynchronously, so several can talk at once, and
 * their words meet in one buffer guarded by a lock on itself. A test waits for HasPort before it
 * looks at Heard, since silence proves nothing earlier.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace QinglanValley.Tests;

/// <summary>Takes a port as soon as it is free, and writes down what is said to it.</summary>
internal sealed class Stranger : IDisposable
{
    private readonly StringBuilder heard = new();
    private readonly TcpListener listener;
    private volatile bool isOver;

    public Stranger(int port)
    {
        listener = new(IPAddress.Loopback, port);
        new Thread(Listen) { IsBackground = true }.Start();
    }

    public bool HasPort { get; private set; }

    public string Heard
    {
        get
        {
            lock (heard)
                return heard.ToString();
        }
    }

    public void Dispose()
    {
        isOver = true;
        listener.Dispose();
    }

    private void Listen()
    {
        while (!HasPort && !isOver)
        {
            try
            {
                listener.Start();
                HasPort = true;
            }
            catch (SocketException)
            {
                // Not yet.
            }
        }
        while (!isOver)
        {
            try
            {
                Read(listener.AcceptTcpClient());
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                return;
            }
        }
    }

    private async void Read(TcpClient client)
    {
        using (client)
        {
            // Latin1 turns each byte into one character, so a read that ends anywhere can't spoil
            // the text.
            var buffer = new byte[4096];
            try
            {
                while (await client.GetStream().ReadAsync(buffer) is > 0 and var read)
                    lock (heard)
                        heard.Append(Encoding.Latin1.GetString(buffer, 0, read));
            }
            catch (IOException)
            {
                // He was left without a word.
            }
        }
    }
}
