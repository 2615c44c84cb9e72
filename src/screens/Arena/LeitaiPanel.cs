namespace QinglanValley;

/// <summary>The arena.</summary>
public sealed class LeitaiPanel : UIWindow
{
    public override bool IsFullScreen => true;
}
