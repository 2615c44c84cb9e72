namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleRoomBeginMsg : RoomMsgBase
{
    public int TeamId { get; set; }
}
