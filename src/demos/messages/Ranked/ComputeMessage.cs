/*
 * Carries both players' details and the rank details as strings, under the Compute code.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class ComputeMessage : RankV2Message
{
    [ProtoMember(1)] public string? playerAInfo;
    [ProtoMember(2)] public string? playerBInfo;
    [ProtoMember(3)] public string? rankInfo;

    public ComputeMessage() => stateCode = (int)RankV2MessageCode.Compute;
}
