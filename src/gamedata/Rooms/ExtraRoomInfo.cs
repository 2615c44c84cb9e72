namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ExtraRoomInfo
{
    public bool IsFairMode { get; set; }
    public int FairLevel { get; set; } = 11;
}
