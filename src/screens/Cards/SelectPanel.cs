namespace QinglanValley;

/// <summary>Lets the player choose a hero, a piece of equipment or an orb.</summary>
public sealed class SelectPanel : UIWindow
{
}
