/// <summary>A battle's message of usual size from one engine to the other, and its acknowledgement.</summary>
[MemoryDiagnoser]
public class EngineBenchmarks
{
    private readonly byte[] message = new byte[400];
    private readonly byte[] received = new byte[400];
    private readonly KCPLibEx client, server;
    private uint now = 1;

    public EngineBenchmarks()
    {
        // The lambda reads the server field only when the client sends, so it may still be null
        // here. Neither engine may send before both are assigned.
        client = Engine(clientSide: true, () => server!);
        server = Engine(clientSide: false, () => client);
    }

    [Benchmark]
    public int Message()
    {
        now += 40;
        server.Send(message, 0);
        // Update hands the segments straight to the client's Input, so Recv finds the message
        // without waiting. The client's Update then carries the acknowledgement back.
        server.Update(out _);
        var size = client.Recv(received);
        client.Update(out _);
        return size;
    }

    private KCPLibEx Engine(bool clientSide, Func<KCPLibEx> other)
    {
        var engine = new KCPLibEx(() => now, clientSide, (_, segments) => other().Input(segments));
        engine.NoDelay(true, 0, 8, true);
        return engine;
    }
}
