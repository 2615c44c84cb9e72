/*
 * Carries the server's order to disconnect, with a reason for the client's log.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public sealed class DisconnectCmd
{
    [ProtoMember(1)] public string Reason { get; set; } = "";
}
