using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>The pedlar on a journey.</summary>
public sealed class JourneyShop : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeShopPanel>()!.ShowGoods("all", null);
}
