using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>As many rewards to choose from as there can be: needs <c>--player</c>.</summary>
public sealed class JourneyRewards : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeSelectPanel>()!.Show(3, "common", null);
}
