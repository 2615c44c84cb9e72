namespace QinglanValley;

/// <summary>The player's formations.</summary>
public sealed class DeckPanel : UIWindow
{
    public override bool IsFullScreen => true;
}
