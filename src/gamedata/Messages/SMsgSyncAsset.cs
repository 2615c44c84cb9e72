/*
 * Answers with the amounts of gold and silver; Msg starts empty, while unset amounts read as 0.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgSyncAsset
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int Gold { get; set; }
    public int Silver { get; set; }
}
