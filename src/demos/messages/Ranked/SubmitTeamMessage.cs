/*
 * Carries a team as one string, under the SubmitTeam code.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class SubmitTeamMessage : RankV2Message
{
    [ProtoMember(1)] public string? teamInfo;

    public SubmitTeamMessage() => stateCode = (int)RankV2MessageCode.SubmitTeam;
}
