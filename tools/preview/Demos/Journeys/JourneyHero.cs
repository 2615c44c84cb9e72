using QinglanValley;

namespace Preview.Demos;

/// <summary>A hero of a journey.</summary>
public sealed class JourneyHero : JourneyMap
{
    protected override void Open() => UITools.ShowRoguelikeRoleInfo("mo_zhezhiPVE");
}
