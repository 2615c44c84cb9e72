namespace RV58.Server.Shared;

/// <summary>What players and their room server send each other.</summary>
[ProtoContract]
[ProtoInclude(1, typeof(MethodMessage))]
[ProtoInclude(2, typeof(RoomHeartMsg))]
[ProtoInclude(3, typeof(RoomSyncMsg))]
[ProtoInclude(4, typeof(BattleRoomBeginMsg))]
[ProtoInclude(5, typeof(BattleRoomActionMsg))]
public class RoomMsgBase;
