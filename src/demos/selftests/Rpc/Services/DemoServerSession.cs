using System.Collections.Concurrent;

namespace KXFrameWork.Rpc.Sample;

/// <summary>What the demo service keeps of a connection.</summary>
public sealed class DemoServerSession
{
    public bool Authed { get; set; }

    /// <summary>A stream of updates is on its way.</summary>
    public KXInterlockedBool ServerUpdating { get; } = new();

    public ConcurrentDictionary<string, object> Dict { get; } = [];
}
