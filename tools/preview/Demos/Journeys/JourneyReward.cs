using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>The reward of an event on a journey.</summary>
public sealed class JourneyReward : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeSelectPanel>()!.Show(3, "skillCards", null);
}
