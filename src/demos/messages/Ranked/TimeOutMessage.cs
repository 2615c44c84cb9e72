/*
 * Names by userkey the player that a timeout concerns.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class TimeOutMessage : RankV2Message
{
    [ProtoMember(1)] public string? userkey;

    public TimeOutMessage() => stateCode = (int)RankV2MessageCode.TimeOut;
}
