/*
 * Sends the state of both players together, so one message covers the whole room.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class RankRoomSyncMessage : RankV2Message
{
    [ProtoMember(1)] public PlayerInfo? player1;
    [ProtoMember(2)] public PlayerInfo? player2;

    public RankRoomSyncMessage() => stateCode = (int)RankV2MessageCode.Sync;
}
