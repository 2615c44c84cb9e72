/*
 * Asks for a new game character; protobuf-net numbers the public properties by name, so action is
 * 1 and vfx 7.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgCreateNewGameData : ClientMsgBase
{
    public int uid { get; set; }
    public string? name { get; set; }
    public int sex { get; set; }
    public string? painting { get; set; }
    public string? model { get; set; }
    public string? action { get; set; }
    public string? vfx { get; set; }
}
