namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleRoomActionMsg : RoomMsgBase
{
    public DataPackage dataPackage { get; set; }
}
