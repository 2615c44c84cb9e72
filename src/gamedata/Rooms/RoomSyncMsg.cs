namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomSyncMsg : RoomMsgBase
{
    public RoomInfo? Info { get; set; }
}
