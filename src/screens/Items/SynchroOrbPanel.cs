namespace QinglanValley;

/// <summary>The player's orbs.</summary>
public sealed class SynchroOrbPanel : UIWindow
{
    public override bool IsFullScreen => true;
}
