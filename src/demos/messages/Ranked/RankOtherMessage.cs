/*
 * Carries free text under Other, the last of the codes.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class RankOtherMessage : RankV2Message
{
    [ProtoMember(1)] public string? msg;

    public RankOtherMessage() => stateCode = (int)RankV2MessageCode.Other;
}
