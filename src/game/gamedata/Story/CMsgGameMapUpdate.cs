/*
 * Carries a map's key and content; protobuf-net numbers the members by name, so renaming one can
 * change the format.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgGameMapUpdate : ClientMsgBase
{
    public string? mapKey { get; set; }
    public string? mapContent { get; set; }
}
