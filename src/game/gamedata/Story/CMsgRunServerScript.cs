/*
 * Names a script and an event for a protobuf message; either may be null.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgRunServerScript : ClientMsgBase
{
    public string? ScriptId { get; set; }
    public string? EventId { get; set; }
}
