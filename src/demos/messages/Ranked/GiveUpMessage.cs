/*
 * Says all through its code, with no fields of its own.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class GiveUpMessage : RankV2Message
{
    public GiveUpMessage() => stateCode = (int)RankV2MessageCode.GiveUp;
}
