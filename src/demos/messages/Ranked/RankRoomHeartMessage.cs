/*
 * Says all through its code, which is 0, with no fields.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class RankRoomHeartMessage : RankV2Message
{
    public RankRoomHeartMessage() => stateCode = (int)RankV2MessageCode.Heart;
}
