namespace QinglanValley;

/// <summary>The main road: a tower without end.</summary>
public sealed class InfiniteTowerPanel : UIWindow
{
    public override bool IsFullScreen => true;
}
