/*
 * Packs a notification and sends it to the one SignalR client whose connection id the session
 * holds as its protocol state.
 */
using KXFrameWork.Rpc.Impl;
using Microsoft.AspNetCore.SignalR;

namespace KXFrameWork.Rpc.Server;

internal sealed class HubPusher(IHubClients clients) : IRpcPusher
{
    public Task NotifyAsync(object? protocolState, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers)
    {
        using var call = Utils.Serialize(ci, extraMembers.Span);
        return clients.Client((string)protocolState!).SendAsync("Notify", call.ToArray());
    }
}
