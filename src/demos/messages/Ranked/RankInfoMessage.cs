/*
 * Carries the rank details as one string, under RankInfo.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class RankInfoMessage : RankV2Message
{
    [ProtoMember(1)] public string? rankInfo;

    public RankInfoMessage() => stateCode = (int)RankV2MessageCode.RankInfo;
}
