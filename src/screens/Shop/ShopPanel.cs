namespace QinglanValley;

/// <summary>What money buys.</summary>
public sealed class ShopPanel : UIWindow
{
    /// <summary>The shop that is always there.</summary>
    public const string MainShop = "基础商店";

    public override bool IsFullScreen => true;

    public void Show(IReadOnlyList<string> shops) { }
}
