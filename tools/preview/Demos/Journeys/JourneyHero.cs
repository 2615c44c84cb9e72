using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>A hero of a journey.</summary>
public sealed class JourneyHero : JourneyMap
{
    protected override void Open()
    {
        Engine.World.Current.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_cards", "1"));
        UITools.ShowRoguelikeRoleInfo("mo_zhezhiPVE");
    }
}
