namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_Chat
{
    public ChatMsgType Type { get; set; }
    public string? Msg { get; set; }
}
