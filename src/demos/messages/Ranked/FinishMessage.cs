/*
 * Reports the end of a match with its rankid and the winner's key.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class FinishMessage : RankV2Message
{
    [ProtoMember(1)] public int rankid;
    [ProtoMember(2)] public string? winUserkey;
    [ProtoMember(3)] public string? rankInfo;

    public FinishMessage() => stateCode = (int)RankV2MessageCode.Finish;
}
