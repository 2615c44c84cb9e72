namespace QinglanValley;

/// <summary>What money buys.</summary>
public sealed class ShopPanel : UIWindow
{
    public override bool IsFullScreen => true;

    public void Show(IReadOnlyList<string> shops) { }
}
