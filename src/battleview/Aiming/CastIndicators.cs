/*
 * Adds to BattleController the kinds of choice a cast can ask for; Disable is the default value.
 */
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
}
