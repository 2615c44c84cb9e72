using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>The end of a journey.</summary>
public sealed class JourneyEnd : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeResultPanel>()!.Show(null, "成功通关");
}
