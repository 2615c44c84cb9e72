namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_PushDown
{
    public PushMsgType Type { get; set; }
    public string? Msg { get; set; }
}
