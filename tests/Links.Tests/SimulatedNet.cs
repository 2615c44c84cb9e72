/*
 * Runs a client and a server engine against each other in memory, without sockets or real time.
 * What an engine sends goes into a queue ordered by arrival time, and RunTo delivers what is due,
 * updates both engines and jumps to the next moment at which something happens. Losses, doubles
 * and delays come from one seeded Random, so the same seed and the same calls repeat a run.
 */
namespace KXFrameWork.Net.Tests;

/// <summary>Two engines over a net that loses, doubles and reorders datagrams, on a clock that only this moves.</summary>
internal sealed class SimulatedNet : IDisposable
{
    private readonly Random random;
    private readonly PriorityQueue<(KCPLib To, byte[] Segments), uint> onTheWay = new();
    private readonly int delay, jitter;
    private readonly double loss, doubling;

    public SimulatedNet(int seed, int delay, int jitter, double loss, double doubling)
    {
        random = new(seed);
        (this.delay, this.jitter, this.loss, this.doubling) = (delay, jitter, loss, doubling);
        Client = Engine(clientSide: true);
        Server = Engine(clientSide: false);
    }

    public uint Now { get; private set; } = 1;
    public KCPLib Client { get; }
    public KCPLib Server { get; }
    public int Datagrams { get; private set; }
    public Action<KCPLib, byte[]> Received { get; set; } = (_, _) => { };

    /// <summary>Lets time pass, up to that moment, or until nothing is left to do.</summary>
    public void RunTo(uint end)
    {
        while (true)
        {
            while (onTheWay.TryPeek(out _, out var at) && at <= Now)
            {
                var (to, segments) = onTheWay.Dequeue();
                to.Input(segments);
                // A negative size means that no whole message is waiting, while 0 is an empty
                // message that still has to be taken out.
                while (to.PeekSize() is >= 0 and var size)
                {
                    var message = new byte[size];
                    to.Recv(message);
                    Received(to, message);
                }
            }
            Client.Update(out var next);
            Server.Update(out var other);
            next = Math.Min(next, other);
            if (onTheWay.TryPeek(out _, out var arrival))
                next = Math.Min(next, arrival);
            if (next > end)
                break;
            // An engine may name a moment that has already passed; the clock must not run
            // backwards then.
            Now = Math.Max(Now, next);
        }
        // With Never as the end the clock stays at the last event instead of jumping there.
        if (end != KCPLib.Never)
            Now = end;
    }

    public void Dispose()
    {
        Client.Dispose();
        Server.Dispose();
    }

    private KCPLibEx Engine(bool clientSide)
    {
        // The callback refers to the engine it is passed to, so the variable has to exist before
        // the constructor runs.
        KCPLibEx engine = null!;
        engine = new(() => Now, clientSide, (_, segments) =>
        {
            Assert.InRange(segments.Length, 1, engine.MTU);
            Datagrams++;
            // Each copy draws its own loss and delay. With delay 20 and jitter 10 it arrives 20 to
            // 30 later, so a datagram can overtake an earlier one.
            for (var copies = random.NextDouble() < doubling ? 2 : 1; copies > 0; copies--)
                if (random.NextDouble() >= loss)
                    onTheWay.Enqueue(
                        (engine == Client ? Server : Client, segments.ToArray()),
                        Now + (uint)(delay + random.Next(jitter + 1)));
        });
        engine.NoDelay(true, 0, 8, true);
        engine.WndSize(64, 1024);
        engine.ACKFlushInterval = clientSide ? 5u : 0;
        return engine;
    }
}
