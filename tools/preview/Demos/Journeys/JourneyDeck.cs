using QinglanValley;

namespace Preview.Demos;

/// <summary>The formation of a journey.</summary>
public sealed class JourneyDeck : JourneyMap
{
    protected override void Open() => UIManager.Instance.GetWindow<RV58.Roguelike.RoguelikeMainPanel>()!.OnTeamBtnClick();
}
