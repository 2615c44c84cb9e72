using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The formation of a journey with one place free: needs <c>--player</c>.</summary>
public sealed class JourneyDeck : Demo
{
    public override void Build(World world) => UIManager.Instance.ShowWindow<RoguelikeDeckPanel>()!.ShowTeam(new()
    {
        RoleCards = new() { ["pei_jiujin"] = 9, ["shi_pan"] = 8, ["mo_zhezhi"] = 10, ["wen_sheng"] = 7, ["qi_ye"] = 5, ["lu_xiaoman"] = 3 },
        CurRoleCards = ["pei_jiujin", "shi_pan", "mo_zhezhi", "wen_sheng"],
        SkillCards = new() { ["huichun"] = 6, ["tongchou"] = 4, ["gunshi"] = 5, ["jifeng"] = 5, ["polu"] = 4, ["qingxin"] = 4 },
        CurSkillCards = ["huichun", "tongchou", "gunshi"],
    });
}
