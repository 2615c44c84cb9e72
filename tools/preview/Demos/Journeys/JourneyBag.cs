using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>All cards of a journey.</summary>
public sealed class JourneyBag : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeBagPanel>();
}
