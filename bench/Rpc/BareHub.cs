using Microsoft.AspNetCore.SignalR;

namespace Rpc.Bench;

/// <summary>The yardstick: the same bytes without calls packed in them.</summary>
public sealed class BareHub : Hub
{
    public byte[] Echo(byte[] data) => data;
}
