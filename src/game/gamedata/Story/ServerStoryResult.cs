/*
 * Holds a script's outcome for protobuf; Items may be null, while Msg starts out empty.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ServerStoryResult
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int Result { get; set; }
    public Dictionary<string, int>? Items { get; set; }
}
