/*
 * Numbers the ranked messages; the values travel as stateCode, so existing ones must keep theirs.
 */
namespace KXFrameWork.DTO.PBTest;

public enum RankV2MessageCode
{
    Heart = 0,
    BanHero = 1,
    PickHero = 2,
    GiveUp = 3,
    SubmitTeam = 4,
    Sync = 5,
    Compute = 6,
    Finish = 7,
    TimeOut = 8,
    Close = 9,
    RankInfo = 10,
    Other = 11,
}
