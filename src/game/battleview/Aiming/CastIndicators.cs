namespace K7.BattleGUI;

public sealed partial class BattleController
{
    /// <summary>What the player has to choose.</summary>
    public enum CastIndicator
    {
        Disable,
        SelectSelf,
        SelectFriend,
        SelectEnemy,
        SelectPoint,
        SelectMultiFriend,
        SelectMultiEnemy,
        SelectLine,
    }

    /// <summary>Whom a card reaches from its target.</summary>
    public enum CoverIndicator
    {
        Disable,
        Circle,
        ScreenFriend,
        ScreenEnemy,
        AllFriend,
        AllEnemy,
        Cross,
        Line,
    }
}
