/*
 * Connects a client to a room server over loopback and times a message of 400 bytes until its echo
 * is back. This class is the room as well: Accept admits the player and Receive returns what it
 * gets. The semaphore is released once for the connection and once for each message received, and
 * each release is matched by one wait.
 */
using System.Diagnostics;
using System.Text.Json;
using RoomPeer;

/// <summary>A message to a room on the same machine, and its echo. Players feel the slow ones, so their share is written at the end.</summary>
[MemoryDiagnoser]
public class LinkBenchmarks : IRoom
{
    private readonly byte[] message = new byte[400];
    private readonly SemaphoreSlim ready = new(0);
    /// <summary>
    /// Room for about a million times, so that the list need not grow while echoes are measured.
    /// </summary>
    private readonly List<TimeSpan> times = new(1 << 20);
    private RoomServer server = null!;
    private IPlayerLinkClientSync link = null!;

    [GlobalSetup]
    public void Connect()
    {
        // As battles do.
        KCPGlobalOptions.UDPClientSyncUDPAsync = false;
        server = new(this);
        link = KCPClientFactory.CreateSync(1, null, (_, _, _, _) => ready.Release());
        link.Event += (_, status) =>
        {
            if (status == PlayerLinkStatus.Connected)
                ready.Release();
        };
        link.Connect(
            JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port)), 1, [], null, null);
        // Takes the release made by the connection, so that the first Echo waits for its own
        // answer.
        ready.Wait();
    }

    [GlobalCleanup]
    public void Close()
    {
        link.CloseForcefully("");
        server.Dispose();
        times.Sort();
        Console.WriteLine($"{times.Count} echoes: median {Of(50)} µs, 99 % {Of(99)} µs");

        // Needs the sorted list with at least one entry: of 200 times, 99 percent reads index 198.
        // The runner's warm-up calls are counted, too.
        double Of(int percent) => times[times.Count * percent / 100].TotalMicroseconds;
    }

    [Benchmark]
    public void Echo()
    {
        var started = Stopwatch.GetTimestamp();
        link.Send(message, 0, message.Length, false, false);
        ready.Wait();
        times.Add(Stopwatch.GetElapsedTime(started));
    }

    public bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply)
    {
        reply = [];
        return true;
    }

    public void Receive(RoomPlayer player, ReadOnlySpan<byte> message) => player.Send(message);

    public void Left(RoomPlayer player) { }
}
