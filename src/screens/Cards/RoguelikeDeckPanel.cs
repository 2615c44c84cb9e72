namespace QinglanValley;

/// <summary>The formation of a journey.</summary>
public sealed class RoguelikeDeckPanel : UIWindow
{
    public override bool IsFullScreen => true;
}
