using System.Diagnostics;

namespace KXProtoBuf;

/// <summary>Lets nobody pass while the serializer warms up, and remembers who had to wait.</summary>
internal sealed class WarmUpGate
{
    private readonly object syncObj = new();
    private readonly ManualResetEventSlim open = new(true);

    /// <summary>How many came to the closed gate.</summary>
    public int Stalled { get; private set; }

    public Waiter? First { get; private set; }

    public void Pass(Type type)
    {
        if (open.IsSet)
            return;
        lock (syncObj)
        {
            if (open.IsSet)
                return;
            First ??= new(type, SharedG.TS, new StackTrace(fNeedFileInfo: false).ToStringG());
            Stalled++;
        }
        open.Wait();
    }

    public void Close() => Reset(open.Reset);
    public void Open() => Reset(open.Set);

    private void Reset(Action change)
    {
        lock (syncObj)
        {
            (Stalled, First) = (0, null);
            change();
        }
    }

    /// <param name="Since">As <see cref="SharedG.TS"/>.</param>
    public sealed record Waiter(Type Type, long Since, string StackTrace);
}
