using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>The spoils of an event on a journey.</summary>
public sealed class JourneySpoils : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<SelectBonusPanel>()!.Show(3, "common", null);
}
